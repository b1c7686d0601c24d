#include "cGuildScreenTest.h"
#include "cKivoTextInput.h"
#include "frame/cPopupMgr.h"
#include "screens/guild/cmpChangeMemberRankPopup.h"
#include "screens/guild/cmpGuildProfilePopup.h"
#include "screens/guild/guildNews.h"
#include "screens/guild/rdrGuildSelector.h"
#include "screens/guild/sceneGuild.h"

class Guilds : public cGuildScreenTest {};

TEST_F(Guilds, PlayersWithoutOneFindFoundAndApply) {
    Open(scenedataGuild::TAB_INDEX_WAR);
    cJson guilds = cJson::array();
    for (int id = 1; id <= 8; ++id) guilds.push_back(guildRow(id, "Guild_" + std::to_string(id)));
    Answer(cSfsObject().PutText("a", guilds.dump()));
    cPlayerSelfStats stats{false, {cGuildInfo(guildRow(2, "Guild_2"))}};
    cGlobals::ConnectionMgr->ZonePlayerClient.OnGetSelfStatsCB(stats);
    Sent.clear();
    std::vector<std::string> shown;
    for (const auto& row : All<rdrGuildSelector>(*app().stage)) shown.push_back(std::dynamic_pointer_cast<rGuildSelectorData>(row->Data())->GuildInfo.GuildName);
    EXPECT_EQ(shown, (std::vector<std::string>{"Guild_1", "Guild_3", "Guild_4", "Guild_5", "Guild_6", "Guild_7"}));
    Pass(.5);
    ExpectPicture("guild-out");

    Tap(Named("Guild_3_button"));
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent.front().Text, "B.b");
    Answer(cSfsObject().PutInt("!", 0x0405));
    EXPECT_TRUE(cPopupMgr::GetInstance().IsShowingPopup()) << "it no longer recruits";
}

TEST_F(Guilds, MembersSeeTheirGuildAndKeepWhatTheyType) {
    Join(0);
    Open();
    AnswerMailbox();
    Answer(cSfsObject().PutText("r", cJson::array({{7, 3, 0, 10, cJson::array()}}).dump()));
    Pass(.5);
    ExpectPicture("guild-main");
    auto& post = *dynamic_cast<cKivoTextInput*>(&Named("guild_post"));
    post.SetText("half a sen");
    cGlobals::ConnectionMgr->GuildClient.OnRoomVariablesUpdatedCB(cSfsRoom());
    EXPECT_EQ(post.Text(), "half a sen");
}

TEST_F(Guilds, NewsNameTheRanksAndLinkTheNames) {
    const cGuildEventLogEntry entry({NOW, 5, {{1, person(4, "A<b>")}, {0, 1}, {0, 2}}});
    const std::string html = newsOf(entry, 7).Html;
    EXPECT_NE(html.find("event:playerProfile,4"), std::string::npos);
    EXPECT_NE(html.find("A&lt;b&gt;"), std::string::npos);
    EXPECT_LT(html.find(guildStatusName(2)), html.find(guildStatusName(1))) << "the old rank first";
    EXPECT_EQ(newsOf(cGuildEventLogEntry({NOW, 99, cJson::array()}), 7).Icon, "icon_news_placeholder");
}

TEST_F(Guilds, MembersCanBeLookedAt) {
    Join(0);
    Open(scenedataGuild::TAB_INDEX_MEMBERS);
    AnswerMailbox();
    ASSERT_GE(Sent.size(), 2u) << "the leader's details, and the stars";
    const cJson periods{{1, 0, 0, 0, 0, 0, 0}, {7, 8, 1, 2, 1, 0, 0}, {30, 8, 1, 2, 1, 0, 0}};
    Answer(cSfsObject().PutInt("a", cGlobals::AuthPlayerId).PutText("j", cJson::array({0, 0, 0, 0, NOW, 0, 1500, 0, 0, 0, periods}).dump()).PutText("p", "null"));
    Answer(cSfsObject().PutText("n", cJson::array({{1, 23, person(901, "BoldHeron", 1)}, {2, 340, person(902, "LuckyWolf", 3)}, {3, 11, person(901, "BoldHeron", 1)}}).dump()));
    Pass(.5);
    ExpectPicture("guild-members");
    Tap(Named("guild_members_change_rank_button"));
    Pass(1);
    EXPECT_TRUE(app().stage->Find("guild_change_rank_popup_okay_button")) << "nobody changes his own rank";
}

TEST_F(Guilds, RanksAreChangedFromAbove) {
    for (const auto& [own, target, mayChange] : {std::tuple{0, 1, true}, {1, 3, true}, {1, 1, false}, {1, 0, false}, {2, 3, false}}) {
        Join(own);
        const cGuildPlayerSlot member{cGuildPlayerSlot::SLOT_TYPE_GUILD_MEMBER, 2, cServerPlayerInfo(person(5, "Somebody", target)), target};
        int chosen = -2;
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpChangeMemberRankPopup>(member, [&chosen](int choice) { chosen = choice; }));
        Pass(1);
        Tap(Named("rank_box_-1"));
        if (own == 0) ExpectPicture("guild-change-rank");
        Tap(Named(mayChange ? "guild_change_rank_popup_save_button" : "guild_change_rank_popup_okay_button"));
        Pass(1);
        EXPECT_EQ(chosen, mayChange ? -1 : -2) << own << " on " << target;
    }
}

TEST_F(Guilds, LeadersRunTheGuild) {
    Join(0);
    Open(scenedataGuild::TAB_INDEX_ADMIN);
    AnswerMailbox();
    Answer(cSfsObject().PutInt("b", 7).PutText("d", cJson::array({"PaperCrowns", cJson::array(), 1260, 4, {"1500", 1400, nullptr}, 1, 3, NOW, 3}).dump()));
    Answer(cSfsObject().PutText("g", cJson::array({{12, 1, {{2, guildRow(7, "PaperCrowns")}, {1, person(55, "CalmBadger")}}}}).dump()));
    Pass(.5);
    ExpectPicture("guild-admin");
    Tap(Named("CalmBadger_button"));
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent.front().Text, "h.f");
    Answer(cSfsObject().PutInt("!", 0x0404));
    ASSERT_EQ(Sent.size(), 1u) << "an application that is gone leaves the list";
    EXPECT_EQ(Sent.front().Text, "h.f");
}

TEST_F(Guilds, ProfilesAreOpenToAll) {
    Join(2);
    cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpGuildProfilePopup>(9));
    Answer(cSfsObject().PutInt("b", 9).PutText("d", cJson::array({"WalnutLodge", {{person(1, "MerryLynx", 0), 0}, {person(2, "SilentStag", 1), 1}, {person(3, "QuickToad", 1), 1}},
        2480, 1, {1500}, 1, 31, NOW, 1}).dump()));
    Pass(1);
    ExpectPicture("guild-profile");
    Tap(Named("guild_profile_members_tab"));
    ExpectPicture("guild-profile-members");
}
