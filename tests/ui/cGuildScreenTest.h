// The guild's screen, with a server that answers when the test says so.
#pragma once
#include "cGameTest.h"
#include "frame/cSceneMgr.h"
#include "portal/cPortalMgr.h"
#include "screens/guild/scenedataGuild.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cZoneGuildClient.h"

class cGuildScreenTest : public cGameTest {
protected:
    cGuildScreenTest() {
        cPortalMgr::GetInstance().Initialize(std::string(cPortalMgr::PORTAL_IPAD));
        cGlobals::AuthPlayerId = 12;
    }
    ~cGuildScreenTest() override {
        cPortalMgr::End();
        cGlobals::AuthPlayerId = -1;
    }
    static cJson person(int id, const std::string& name, int rank = -1) { return {id, name, 1500, 3, 40, 12, rank, 1, 1500, 1500, 0, 0, 0}; }
    static cJson guildRow(int id, const std::string& name) { return {id, name, 100, id, 3, 3, true, 0}; }

    void Open(int tab = -1) {
        player().SetFeatureFlag(eFeatureFlags::VIEWED_GUILD_HELP_POPUP, 1);
        cGlobals::ConnectionMgr->ZoneGuildClient.CurrentSeasonInfo.emplace(cJson::array({NOW - 1000, NOW + 100'000, cJson::array({cJson::array(), cJson::array(), cJson::array()})}));
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_GUILD, std::make_shared<scenedataGuild>(tab));
    }
    // The player is in a guild of three, with the given rank.
    static void Join(int ownRank) {
        cGuild& guild = *(cGlobals::ConnectionMgr->GuildClient.Guild = std::make_shared<cGuild>());
        guild.GuildId = 7, guild.GuildName = "PaperCrowns", guild.Rank = 4, guild.GuildPoints = 1260, guild.RecruitModeEnabled = true;
        guild.SetSlots({{{person(cGlobals::AuthPlayerId, "Rowan", ownRank), ownRank}, {person(901, "BoldHeron", 1), ownRank == 0 ? 1 : 0}, {person(902, "LuckyWolf", 3), 3}},
                        {person(903, "WildFalcon")}});
        guild.MessageBoard = {cGuildMessageBoardMessage({NOW - 60, 1, {{1, person(902, "Lucky<b>Wolf")}, {3, "Hello <u>everybody</u> & all"}}})};
        guild.EventLog = {cGuildEventLogEntry({NOW - 600, 1, {{1, person(901, "BoldHeron")}}}), cGuildEventLogEntry({NOW - 60, 5, {{1, person(902, "LuckyWolf")}, {0, 2}, {0, 3}}})};
    }
    void AnswerMailbox(const std::string& ownDetails = "") {
        for (int waiting = int(Sent.size()); waiting > 0 && Sent.front().Text != "h.n"; --waiting) Sent.pop_front();
        Answer(cSfsObject().PutInt("a", cGlobals::AuthPlayerId).PutText("j", ownDetails).PutText("p", "null"));
        Answer(cSfsObject().PutText("g", "[]"));
    }
    ui::Node& Named(const std::string& name) {
        auto* node = app().stage->Find(name);
        if (!node) throw std::runtime_error("no " + name);
        return *node;
    }
};
