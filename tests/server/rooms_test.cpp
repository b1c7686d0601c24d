// What players hear of each other, and what the game server does with clients who make no sense.
#include "cGameClient.h"
#include "cServerErrors.h"
#include "cServerProcess.h"
#include "cUtils.h"
#include "texts.h"
#include <csignal>
#include <gtest/gtest.h>
#include <thread>

using enum cSfsMessage::eKind;

namespace {
struct cPerson {
    explicit cPerson(const cServerProcess& server, const std::string& email) : Web(server.Address()), Name(asText(Web.Register(email)["displayName"])) {
        Game.emplace(Web);
        Game->Login();
        UserId = Game->Next(USER_VARIABLES).GetInt("u");
    }
    void Join(const std::string& room) { Game->Send({JOIN_ROOM, cSfsObject().PutText("n", room)}); }
    void Say(int room, const std::string& text) { Game->Send({TALK, cSfsObject().PutByte("t", 0).PutInt("r", room).PutInt("u", 99).PutText("m", text)}); }
    std::string Hears() {                               // of the next message: who, where, what
        const cSfsMessage message = Game->Next();
        const cSfsObject& data = message.Data;
        const auto number = [&data](const char* key) { return data.Has(key) ? " " + std::to_string(data.GetInt(key)) : ""; };
        switch (message.Kind) {
        case JOIN_ROOM: return data.Has("ec") ? "refused" + number("ec") : "in " + cSfsRoom::Read(data.GetArray("r")).Name;
        case USER_ENTERED: return "enters " + cSfsUser::Read(data.GetArray("u")).Variables.GetText("DisplayName");
        case USER_LEFT: return "leaves" + number("u");
        case TALK: return "talk" + number("t") + number("u") + " " + data.GetText("m") + (data.Has("sd") ? " (stranger)" : "");
        case COMMAND: return data.GetText("c");
        default: return std::to_string(message.Kind);
        }
    }
    cWebClient Web;
    std::string Name;
    std::optional<cGameClient> Game;
    int UserId = -1;
};
}

TEST(Rooms, PeopleMeetTalkAndGo) {
    const cServerProcess server;
    cPerson mira(server, "mira@example.org");
    EXPECT_EQ(mira.Hears(), "in Chat1");
    std::optional<cPerson> tavi(std::in_place, server, "tavi@example.org");
    const cSfsObject joined = tavi->Game->Next(JOIN_ROOM);
    const int chat = cSfsRoom::Read(joined.GetArray("r")).Id;
    std::set<std::string> names;
    for (const cSfsValue& user : joined.GetArray("ul")) names.insert(cSfsUser::Read(std::get<cSfsArray>(user)).Variables.GetText("DisplayName"));
    EXPECT_EQ(names, (std::set{mira.Name, tavi->Name}));
    EXPECT_EQ(mira.Hears(), "enters " + tavi->Name);
    const std::string taviId = " " + std::to_string(tavi->UserId);

    tavi->Game->Send(cSfsMessage::Request("Z.z"));      // nobody knows this, and the ping has no answer
    tavi->Game->Send(cSfsMessage::Request("C.p"));
    tavi->Say(chat, "Hello \r\n\u2028 \u202Eé灯");       // what would break the line or turn it round
    EXPECT_EQ(mira.Hears(), "talk 0" + taviId + " Hello é灯");
    EXPECT_EQ(tavi->Hears(), "talk 0" + taviId + " Hello é灯");
    for (const char* room : {"Nowhere", "Chat1"}) tavi->Join(room);
    EXPECT_EQ(tavi->Hears(), "refused 22");
    EXPECT_EQ(tavi->Hears(), "refused 19");

    tavi->Join("Chat2");                                // and out of the last one
    EXPECT_EQ(tavi->Hears(), "leaves" + taviId);
    EXPECT_EQ(tavi->Hears(), "in Chat2");
    EXPECT_EQ(mira.Hears(), "leaves" + taviId);
    tavi->Say(chat, "Does anybody hear me?");
    const auto whisper = [&tavi](const std::string& to) { tavi->Game->Send(cSfsMessage::Request("E.a", cSfsObject().PutText("a", to).PutText("c", "psst"))); };
    whisper(toLower(mira.Name));
    EXPECT_EQ(mira.Hears(), "talk 1" + taviId + " psst (stranger)");
    EXPECT_EQ(tavi->Hears(), "talk 1" + taviId + " psst");
    whisper("nobody");
    EXPECT_EQ(tavi->Hears(), "E.A");

    mira.Game->Send({JOIN_ROOM, cSfsObject().PutText("n", "Chat2").PutInt("rl", -1)});          // in both now
    EXPECT_EQ(mira.Hears(), "in Chat2");
    tavi.reset();
    EXPECT_EQ(mira.Hears(), "leaves" + taviId);
}

TEST(Rooms, WhoWritesTooMuchOrIsBannedIsNotHeard) {
    using enum cServerErrors::eError;
    cServerProcess server;
    cPerson mira(server, "mira@example.org"), tavi(server, "tavi@example.org");
    const int chat = cSfsRoom::Read(tavi.Game->Next(JOIN_ROOM).GetArray("r")).Id;
    mira.Game->Next(USER_ENTERED);
    const auto hearsNext = [&mira](const std::string& text) { return mira.Game->Next(TALK).GetText("m") == text; };
    const auto repeated = [](const std::string& text, int times) {
        std::string all;
        while (times-- > 0) all += text;
        return all;
    };
    tavi.Say(chat, repeated("灯", 201));
    tavi.Say(chat, repeated("灯", 200));
    EXPECT_TRUE(hearsNext(repeated("灯", 200)));
    for (int line = 2; line <= 12; ++line) tavi.Say(chat, std::to_string(line));
    for (int line = 2; line <= 10; ++line) EXPECT_TRUE(hearsNext(std::to_string(line)));

    const auto ban = [](cPerson& moderator, const std::string& name, int hours) {
        return errorIn(moderator.Game->Do("E.b", cSfsObject().PutText("d", name).PutInt("e", hours)));
    };
    cWebClient away(server.Address());
    const std::string absent = asText(away.Register("absent@example.org")["displayName"]);
    EXPECT_EQ(ban(mira, tavi.Name, 1), ERROR_NOT_A_MODERATOR);
    server.SetState(mira.Web.Player, "flags", "1024");
    EXPECT_EQ(ban(mira, mira.Name, 1), ERROR_CAN_NOT_BAN_SELF);
    EXPECT_EQ(ban(mira, "nobody", 1), ERROR_PLAYER_DOES_NOT_EXIST);
    EXPECT_EQ(ban(mira, absent, 1), ERROR_PLAYER_NOT_ONLINE);
    EXPECT_EQ(ban(mira, toLower(tavi.Name), 1), 0);
    const auto flagsToldTo = [](cPerson& person) { return person.Game->Next(COMMAND).GetObject("p").GetInt("f"); };
    EXPECT_EQ(flagsToldTo(tavi), 128);
    std::this_thread::sleep_for(std::chrono::seconds(2));           // what was too much is forgotten
    tavi.Say(chat, "Let me explain");
    tavi.Game->Do("E.b");
    mira.Say(chat, "Quiet here");
    EXPECT_TRUE(hearsNext("Quiet here"));

    server.SetState(tavi.Web.Player, "chatBanEnd", "1000");         // long ago
    EXPECT_EQ(flagsToldTo(tavi), 0);
    tavi.Say(chat, "I am sorry");
    EXPECT_TRUE(hearsNext("I am sorry"));
    tavi.Game->Do("E.b");                               // any command
    server.SetState(tavi.Web.Player, "flags", "128");   // and now without an end
    EXPECT_EQ(ban(mira, tavi.Name, 1), 0);
    EXPECT_EQ(flagsToldTo(tavi), 128);
    tavi.Say(chat, "Again?");
    tavi.Game->Do("E.b");
    mira.Say(chat, "Quiet again");
    EXPECT_TRUE(hearsNext("Quiet again"));
}

TEST(Rooms, ClientsWhoMakeNoSenseHarmNobody) {
    const cServerProcess server;
    cPerson mira(server, "mira@example.org");
    const std::string long_(11'000, 'a'), ping = cSfsMessage{PING}.Encode();
    const std::vector<std::string> nonsense{
        "GET / HTTP/1.1\r\n\r\n", std::string("\x80\0\1\0", 4), std::string("\x88\x7f\xff\xff\xff", 5),
        cSfsMessage{HANDSHAKE}.Encode(), cSfsMessage{LOGIN}.Encode(), cSfsMessage::Request("C.p").Encode(),
        cSfsMessage{PING, cSfsObject().PutText("a", long_)}.Encode(), cSfsMessage{PING, cSfsObject().PutText("a", long_)}.Encode(0)};
    for (const std::string& bytes : nonsense) {
        cGameClient client(mira.Web);
        client.Write(ping + bytes);
        EXPECT_EQ(client.Next().Kind, PING);
        EXPECT_THROW(client.Next(), std::exception) << testing::PrintToString(bytes.substr(0, 30));
    }
    mira.Game->Send({PING});
    mira.Game->Next(PING);
}

namespace {
struct cTunnelClient {                                  // everything in single web requests
    explicit cTunnelClient(const cServerProcess& server) : Web(server.Address()) { Connect(); }
    std::string Ask(const std::string& question) {
        std::string form = "sfsHttp=";
        for (const char c : question) form += c == '|' ? "%7C" : c == '+' ? "%2B" : c == '/' ? "%2F" : c == '=' ? "%3D" : std::string(1, c);
        return Web.Request("POST", "/BlueBox/BlueBox.do", form).Body;
    }
    void Connect() { Session = Ask("null|connect|null").substr(8); }
    cSfsMessage Next() {                                // throws when the server has forgotten him
        for (;;) {
            if (auto message = Receiver.Next()) return std::move(*message);
            const std::string answer = Ask(Session + "|poll|null");
            if (!answer.starts_with("poll|")) throw std::runtime_error(answer);
            if (answer != "poll|null") Receiver.Add(fromBase64(answer.substr(5)));
        }
    }
    void Say(const std::string& bytes) { Ask(Session + "|data|" + toBase64(bytes)); }
    void Login(const cWebClient& account) {
        Say(cSfsMessage{HANDSHAKE, cSfsObject().PutText("api", "1.7.5")}.Encode());
        const std::string token = Next().Data.GetText("tk");
        Say(cSfsMessage{LOGIN, cSfsObject().PutText("zn", "QuorvansZone").PutText("un", std::to_string(account.Player)).PutText("pw", sfsLoginDigest(token, account.Token))
            .PutObject("p", cSfsObject().PutInt("e", 84).PutInt("r", cGameClient::DataVersion()))}.Encode());
        EXPECT_EQ(Next().Kind, LOGIN);
    }
    cWebClient Web;
    std::string Session;
    cSfsReceiver Receiver;
};
}

// A session ends with its last words, not before.
TEST(Tunnel, CarriesASession) {
    const cServerProcess server({}, {"--idle=1"});
    cWebClient account(server.Address());
    account.Register("mira@example.org");
    cTunnelClient tunnel(server);
    tunnel.Login(account);
    while (tunnel.Next().Kind != JOIN_ROOM) {}
    EXPECT_EQ(tunnel.Next().Kind, GOODBYE);             // after a second without a word
    EXPECT_THROW(tunnel.Next(), std::runtime_error);

    for (const char* nonsense : {"bm8gcGFja2V0", "no Base64!"}) {
        tunnel.Connect();
        tunnel.Ask(tunnel.Session + "|data|" + nonsense);
        EXPECT_THROW(tunnel.Next(), std::runtime_error) << nonsense;
    }
    for (const char* question : {"x|poll|null", "null|poll|null", "", "|", "||"}) EXPECT_EQ(tunnel.Ask(question), "err01|null") << question;
}

// All that waits to be heard would lie in the server's memory.
TEST(Tunnel, EndsForWhoeverNeverWaitsUntilHeIsHeard) {
    constexpr int DELIVERIES = 30, PINGS = 200;         // it would take five minutes to hear them out
    cServerProcess server({}, "--pilots=0");
    cWebClient account(server.Address());
    account.Register("mira@example.org");
    cTunnelClient tunnel(server);
    tunnel.Login(account);
    std::string pings;
    for (int times = 0; times < PINGS; ++times) pings += cSfsMessage{PING}.Encode();
    std::vector<std::jthread> deliveries;
    for (int delivery = 0; delivery < DELIVERIES; ++delivery)
        deliveries.emplace_back([&server, &tunnel, &pings] {
            try {
                cTunnelClient line(server);
                line.Session = tunnel.Session;
                line.Say(pings);
            } catch (const std::exception&) {}          // the test is over
        });
    int heard = 0;
    EXPECT_THROW(while (heard < 2 * PINGS) heard += tunnel.Next().Kind == PING, std::runtime_error);
    server.End(SIGKILL);
}
