// The chat of a room: what players type, and what they read.
#include "cGameServerTest.h"
#include "cServerErrors.h"
#include "smartfox/clients/cChatClient.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cZoneAdminClient.h"

namespace {

class cChatTest : public cGameServerTest {
protected:
    static constexpr int ROOM = 3, ME = 12, BERT = 7;
    static constexpr const char* NAME = "Mira";
    cChatTest() {
        cGlobals::AuthPlayerId = ME;
        Connect();
        Enter(ROOM, "Chat1");
        Sent();
        mRead = 0;
    }
    void SignInAs(int flags) { mScene.SignIn(cPlayerData::ConstructInitialPlayer(NAME, {.LoginTime = cPlayerScene::NOW, .PlayerFlags = flags})); }
    static cSfsUser Person(int user, const std::string& name, int id) {
        return {.Id = user, .Name = std::to_string(id), .Variables = cSfsObject().PutText("DisplayName", name).PutInt("ChatIcon", 2).PutInt("PlayerId", id)};
    }
    void Enter(int room, const std::string& name) {
        cSfsArray people;
        for (const cSfsUser& user : {Person(MY_USER_ID, NAME, ME), Person(9, "bert", BERT), Person(8, "Ada", 6)}) people.push_back(user.Encode());
        Receive({cSfsMessage::JOIN_ROOM, cSfsObject().PutArray("r", cSfsRoom{.Id = room, .Name = name, .Group = "Chat"}.Encode()).PutArray("ul", std::move(people))});
    }
    void Hear(int user, const std::string& text) {
        Receive({cSfsMessage::TALK, cSfsObject().PutByte("t", 0).PutInt("r", ROOM).PutInt("u", user).PutText("m", text)});
    }
    void HearPrivately(int user, const std::string& text, const std::string& receiver, int receiverId) {
        Receive({cSfsMessage::TALK, cSfsObject().PutByte("t", 1).PutInt("u", user).PutText("m", text)
            .PutObject("p", cSfsObject().PutText("a", receiver).PutInt("b", receiverId))});
    }
    void Type(const std::string& text) { Chat().SendPublicMessage({2, NAME, ME, text}); }
    std::string New() {                                 // lines since the last look
        std::string lines;
        for (; mRead < Chat().MessageList().size(); ++mRead) {
            const rChatData& line = Chat().MessageList()[mRead];
            lines += (lines.empty() ? "" : " | ") + (line.PlayerName.empty() ? "" : line.PlayerName + ": ") + line.Message;
        }
        return lines;
    }
    std::string TypeAndRead(const std::string& text) {
        Type(text);
        return New();
    }
    std::string Said() {                                // to the server
        std::string said;
        for (const cSentMessage& message : Sent()) {
            said += said.empty() ? "" : " | ";
            if (message.Kind == cSfsMessage::TALK) said += message.Data.GetText("m");
            else if (message.Text == "E.a") said += message.Data.GetText("a") + " < " + message.Data.GetText("c");
            else if (message.Text == "E.b") said += "ban " + message.Data.GetText("d") + " " + std::to_string(message.Data.GetInt("e"));
            else said += std::to_string(message.Kind);
        }
        return said;
    }
    cChatClient& Chat() { return mConnections->GlobalChatClient; }
    std::size_t mRead = 0;
};

TEST_F(cChatTest, CarriesOutWhatIsTypedBehindASlash) {
    EXPECT_EQ(New(), "[chat_welcome_message] | [chat_online_friends_message] | [chat_joined_room]");
    for (const auto& [typed, answer] : std::initializer_list<std::pair<const char*, const char*>>{
             {"/help", "[chat_show_help]"}, {" /? ", "[chat_show_help]"}, {"/Help", "[chat_unknown_command]"}, {"/", "[chat_unknown_command]"},
             {"/users", "[chat_show_users]"}, {"/room", "[chat_current_room]"}, {"/w bert", "[chat_usage_private_message]"}, {"/w  bert x", ""},
             {"/ignore", "[chat_usage_mute]"}, {"/ignore Ada now", "[chat_usage_mute]"}, {"/ignorelsit", "[chat_show_ignored_users]"},
             {"/join", "[chat_usage_join]"}, {"/join Battle1", "[chat_join_room_failed]"}, {"/join Chat1", "[chat_already_in_room]"},
             {"/ban bert 2", "[chat_usage_ban_not_mod]"}})
        EXPECT_EQ(TypeAndRead(typed), answer) << typed;
    EXPECT_EQ(Said(), " < bert x");                     // two blanks have an empty word between them
    EXPECT_EQ(TypeAndRead("/ignore Mira"), "[chat_cant_mute_yourself]");
    Type("/w bert see  you there");
    Type("  hello <b>all</b> ");
    EXPECT_EQ(Said(), "bert < see  you there | hello <b>all</b>");
    EXPECT_EQ(New(), "");                               // both come back from the server

    Type("/clear");
    EXPECT_TRUE(Chat().MessageList().empty());
    mConnections->GuildClient.SendPublicMessage({2, "", ME, "/join Chat2"});
    EXPECT_EQ(mConnections->GuildClient.MessageList().back().Message, "[chat_usage_join_cant_join]");
    mConnections->GuildClient.SendPublicMessage({2, "", ME, "Is this a guild?"});
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(mConnections->GuildClient.MessageList().back().Message, "[chat_not_in_room]");
}

TEST_F(cChatTest, NamesAreNoMarkup) {
    cGlobals::EngLocData["chat_show_users"] = "<b>[roomname]</b>: [count], [userList]";
    Receive({cSfsMessage::USER_ENTERED, cSfsObject().PutInt("r", ROOM).PutArray("u", Person(4, "<i>", 4).Encode())});
    New();
    EXPECT_EQ(TypeAndRead("/ls"), "<b>Chat1</b>: 4, &lt;i&gt;, Ada, bert, Mira");
    cGlobals::EngLocData.erase("chat_show_users");
}

TEST_F(cChatTest, WhispersNameTheOtherOne) {
    New();
    HearPrivately(9, "psst", NAME, ME);
    HearPrivately(MY_USER_ID, "what?", "bert", BERT);
    ASSERT_EQ(New(), "bert: psst | Mira: what?");
    for (const std::size_t back : {1u, 2u}) EXPECT_EQ(Chat().MessageList()[Chat().MessageList().size() - back].PlayerId, BERT);
    EXPECT_EQ(Chat().MessageList().back().PrivateMessagePlayerName, "bert");
    Type("/w nobody psst");
    for (int i = 0; i < 2; ++i) Answer("E.A", cSfsObject().PutText("a", "nobody"));
    EXPECT_EQ(New(), "[chat_server_username]: [chat_user_not_found] | [chat_server_username]: [chat_user_not_found]");

    Type("/ignore BERT");
    New();
    Hear(9, "hello?");
    HearPrivately(9, "hello?", NAME, ME);
    Hear(8, "Poor bert");
    EXPECT_EQ(New(), "Ada: Poor bert");
    Type("/unignore bert");
    New();
    Hear(9, "At last");
    EXPECT_EQ(New(), "bert: At last");
}

TEST_F(cChatTest, FiveLinesInTwoSecondsAreTooMany) {
    const auto type = [this](int lines) {
        while (lines-- > 0) Type("x");
        return std::ranges::count(Said(), 'x');
    };
    New();
    EXPECT_EQ(type(4), 4);
    mApp.time.Advance(2.1);
    EXPECT_EQ(type(4), 4);
    EXPECT_EQ(New(), "");
    EXPECT_EQ(type(3), 1);                              // the fifth still goes out
    EXPECT_EQ(New(), "[chat_server_username]: [chat_flood_ban]");
    EXPECT_EQ(TypeAndRead("/help"), "");
    mApp.time.Advance(119);
    EXPECT_EQ(type(1), 0);
    mApp.time.Advance(2);
    EXPECT_EQ(type(4), 4);
}

TEST_F(cChatTest, KeepsTheLastHundredLines) {
    int heard = 0;
    Chat().OnReceiveMessageCB = [&heard](const rChatData&) { ++heard; };
    for (int line = 0; line < 120; ++line) Hear(9, std::to_string(line));
    EXPECT_EQ(heard, 120);
    EXPECT_EQ(Chat().MessageList().size(), 100u);
    EXPECT_EQ(Chat().MessageList().front().Message, "20");
    EXPECT_EQ(Chat().MessageList().back().MessageIndex, 122);       // after three of the room itself
}

TEST_F(cChatTest, ChangesRooms) {
    New();
    Type("/join Chat2");
    EXPECT_EQ(Sent().at(0).Data.GetInt("rl"), ROOM);
    Receive({cSfsMessage::JOIN_ROOM, cSfsObject().PutShort("ec", 20).Put("ep", std::vector<std::string>{"Chat2"})});
    EXPECT_EQ(New(), "[chat_join_room_failed]");
    Receive(roomLeft(ROOM));
    EXPECT_EQ(New(), "[chat_left_room]");
    Enter(4, "Chat2");                                  // everything before it is gone
    EXPECT_EQ(Chat().MessageList().size(), 1u);
    Type("/leave");
    Receive(roomLeft(4));
    mRead = 0;
    EXPECT_EQ(New(), "[chat_leave_message] | [chat_left_room]");
    EXPECT_EQ(TypeAndRead("/users"), "[chat_leave_message]");
}

TEST_F(cChatTest, ModeratorsBan) {
    using enum cServerErrors::eError;
    SignInAs(ePlayerFlags::CHAT_MODERATOR);
    New();
    for (const auto& [hours, sent] : std::initializer_list<std::pair<const char*, int>>{{"x", 1}, {"0", 1}, {"5", 5}, {"99", 24}}) {
        Type("/ban bert " + std::string(hours));
        EXPECT_EQ(Said(), "ban bert " + std::to_string(sent));
        Answer("E.b");
        EXPECT_EQ(New(), "[chat_player_banned]");
    }
    for (const auto& [why, says] : std::initializer_list<std::pair<int, const char*>>{
             {ERROR_PLAYER_NOT_ONLINE, "[chat_usage_ban_not_online]"}, {ERROR_CAN_NOT_BAN_SELF, "[chat_usage_ban_self]"},
             {ERROR_PLAYER_DOES_NOT_EXIST, "[chat_user_not_found]"}}) {
        Type("/ban bert 1");
        Answer("E.b", cSfsObject().PutShort("!", std::int16_t(why)));
        EXPECT_EQ(New(), says);
    }
    Type("/ban bert 1");
    EXPECT_NE(whatIsThrown([this] { Answer("E.b", cSfsObject().PutShort("!", ERROR_NOT_A_MODERATOR)); }), "");
}

TEST_F(cChatTest, AdministratorsCommandsReachTheGame) {
    EXPECT_NE(whatIsThrown([this] { mConnections->ZoneAdminClient.SendADMIN_AddHonour(BERT, 5); }), "");
    EXPECT_TRUE(Sent().empty());
    SignInAs(ePlayerFlags::ADMIN);
    cZoneAdminClient::cPlayerFacts facts;
    mConnections->ZoneAdminClient.SetCallback(cZoneAdminClient::GET_PLAYER_DATA, [&facts](const auto& answer) { facts = answer; });
    mConnections->ZoneAdminClient.SendADMIN_GetSmartfoxPlayerData(BERT);
    EXPECT_EQ(Sent().at(0).Data.GetInt("a"), BERT);
    Answer("K.f", cSfsObject().PutText("g", "[[[1,4]],[],2,3]").PutInt("i", 8));
    EXPECT_EQ(facts.Crafting.Stones.at(1) * 10 + facts.Honour, 48);
    Answer("K.g");                                      // nobody waits for this one

    cGlobals::PlayerDataMgr->UnlockFogOfWarRegion(2);
    Answer("K.1", cSfsObject().PutText("d", "a"));
    EXPECT_FALSE(cGlobals::PlayerDataMgr->IsFogOfWarRegionUnlocked(2));
    New();
    Answer("K.2", cSfsObject().PutText("p", "Lamps out"));
    EXPECT_EQ(New(), "[chat_server_username]: Lamps out");
    EXPECT_TRUE(mShown.ends_with("flash admin: Lamps out ")) << mShown;
    EXPECT_NE(whatIsThrown([this] { Answer("K.l"); }), "");
}

}
