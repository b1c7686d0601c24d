#include "cDeckDef.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cServerProcess.h"
#include "cServicesBetween.h"
#include "cUnseenGame.h"
#include "smartfox/clients/cZoneCampaignClient.h"
#include <gtest/gtest.h>

namespace {

using Campaign = cZoneCampaignClient;
constexpr int MAP = 1, FIRST_NODE = 1;

// What a player would miss.
std::string belongings() {
    const cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    std::string all = player.PlayerName() + ", " + std::to_string(player.CurrencyOne()) + " coins, " + std::to_string(player.GetTotalCardsOwned()) + " cards";
    for (const std::string& name : player.GetAllDeckNames()) all += ", " + name + cJson(player.GetDeck(name)->Deck).dump();
    return all;
}

std::string progressOnMap(cUnseenGame& game) {
    Campaign& campaign = cGlobals::ConnectionMgr->ZoneCampaignClient;
    std::string nodes;
    campaign.OnEnterMapCB = [&](const cMapProgress& progress) {
        for (const cMapNodeProgress& node : progress.MapNodeProgress) nodes += node.AsString() + "\n";
    };
    campaign.SendEnterMap(MAP);
    EXPECT_TRUE(game.Until([&] { return !nodes.empty(); }));
    return nodes;
}

void winFirstBattle(cUnseenGame& game) {
    Campaign& campaign = cGlobals::ConnectionMgr->ZoneCampaignClient;
    bool isOver = false;
    campaign.OnStartBattleNodeCB = [&](const Campaign::cStartBattleReply& reply) {
        EXPECT_GT(reply.MobDefId, 0);
        EXPECT_TRUE(game.IsInputOn);
        campaign.SendEndBattleNode(MAP, FIRST_NODE, smartfox::WON, {});
    };
    campaign.OnEndBattleNodeCB = [&](const Campaign::cEndBattleReply& reply) {
        EXPECT_GT(reply.Coins, 0);
        EXPECT_TRUE(reply.JustCompleted);
        cGlobals::PlayerDataMgr->UpdateCurrencyData(reply.Currency);
        cGlobals::PlayerDataMgr->ProcessMailbox(reply.Mailbox, [&] { isOver = true; });
    };
    campaign.SendStartBattleNode(MAP, FIRST_NODE);
    EXPECT_FALSE(game.IsInputOn);
    EXPECT_TRUE(game.Until([&] { return isOver; }));
    EXPECT_TRUE(campaign.MapNodes.GetNodeInst(MAP, FIRST_NODE)->IsCompleted());
}

TEST(GameStart, APlayerFindsEverythingAsItWasLeft) {
    const cServerProcess server;
    std::string left, progress;
    {
        cUnseenGame game(server.Address());
        ASSERT_TRUE(game.Play()) << game.Seen();
        winFirstBattle(game);
        const auto deck = std::make_shared<cDeckDef>("Wolves & \"Zoë\"");
        deck->Deck = {cGlobals::PlayerDataMgr->GetDeckByIndex(0)->Deck.at(0)};
        cGlobals::PlayerDataMgr->SaveDeckByIndex(2, deck);
        bool isSaved = false;
        cGlobals::PlayerDataMgr->SavePlayerData([&] { isSaved = true; });
        ASSERT_TRUE(game.Until([&] { return isSaved; }));
        left = belongings();
        progress = progressOnMap(game);
        EXPECT_EQ(game.Seen(), "");
    }
    cUnseenGame game(server.Address());
    game.HasAccount = true;
    ASSERT_TRUE(game.Play()) << game.Seen();
    EXPECT_EQ(belongings(), left);
    EXPECT_EQ(progressOnMap(game), progress);
    EXPECT_EQ(game.Seen(), "");
}

TEST(GameStart, CountsTheNewsThatThePlayerHasNotSeen) {
    std::string feed = "<?xml version=\"1.0\"?><rss><channel>";
    for (int day = 7; day > 0; --day)
        feed += "<item><pubDate>Tue, 0" + std::to_string(day) + " Dec 2026 " + (day % 2 ? "01:00:00 +0100" : "00:00:00 GMT") +
                "</pubDate><title>Post " + std::to_string(day) +
                "</title><description>A &amp; B</description></item>";
    feed += "</channel></rss>";

    const cServerProcess server;
    cServicesBetween services(server.Address());
    services.Otherwise = [&](const cAmfMessage& call) {
        return call.Target.ends_with(".GetNews") ? cScriptedServices::Result("OK", {{"news", feed}})(call) : services.PassOn(call);
    };
    constexpr double FOURTH_OF_DECEMBER = 1796342400;
    cUnseenGame game(services.Address());
    game.Start.OnRecordSaved = [] { cGlobals::PlayerDataMgr->LastNewsItemSeen(FOURTH_OF_DECEMBER); };
    ASSERT_TRUE(game.Play()) << game.Seen();
    EXPECT_EQ(cGlobals::GameData->NewItemsOfNews, 3);   // those of the 5th to the 7th
    EXPECT_EQ(cGlobals::PlayerDataMgr->LastNewsItemSeen(), FOURTH_OF_DECEMBER + 3 * 24 * 3600);
    const std::string& news = cGlobals::GameData->NewsString;
    EXPECT_TRUE(news.starts_with("Tue, 07 Dec 2026\nPost 7\nA & B\n")) << news;
    EXPECT_EQ(news.find("Post 2"), std::string::npos) << "only five are shown";
}

}
