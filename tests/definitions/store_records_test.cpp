#include "cBundleDef.h"
#include "cCardStoreDef.h"
#include "cConstants.h"
#include "cExpansionDef.h"
#include "cGemStoreDef.h"
#include "cRecordTest.h"

namespace {

using cStoreRecords = cRecordTest;

// Adds a price of each kind for each portal: 100 for the first portal, 101 for the next.
cJson withPrices(cJson offer, std::initializer_list<std::string> kinds) {
    int price = 100;
    for (const std::string_view portal : cConstants::PORTALS) {
        for (const std::string& kind : kinds) offer[kind + "_portal_" + std::string(portal)] = price;
        ++price;
    }
    return offer;
}

cJson bundle(cJson more = cJson::object()) {
    cJson object = parseJson(R"({"Identifier": "bundle_bard", "DisplayName": "Bard", "GemCount": "0x10", "PurchaseOnlyOnce": true,
        "ExclusiveCardDefId": 7, "CardDefIds": [1, 1], "PackDefIds": [], "LimitedEdition": false})");
    object.update(more);
    return withPrices(object, {"Price", "ValuePrice"});
}

cJson gemPack(int salePercent) {
    return withPrices({{"Enabled", true}, {"SalePercent", salePercent}, {"BaseGemCount", 1000}, {"BonusGemCount", "100"},
                       {"DotcomBonusGemCount", 50}, {"SpecialPack", false}, {"HiddenUntilSpecial", false}, {"GemScale", 1},
                       {"ShowMostPopularFlag", false}},
                      {"Price", "SalePrice", "ValuePrice"});
}

TEST_F(cStoreRecords, SetIsAnnouncedThenInPresaleThenLaunched) {
    struct cCase {
        const char *Presale, *Launch, *Now;
        cExpansionDef::eState State;
    };
    for (const cCase& c : std::initializer_list<cCase>{
             {"2013-05-01 10:00", "2013-06-01 10:00", "2013-05-01 09:59", cExpansionDef::STATE_COMING_SOON},
             {"2013-05-01 10:00", "2013-06-01 10:00", "2013-05-01 10:00", cExpansionDef::STATE_PRESALE},
             {"2013-05-01 10:00", "2013-06-01 10:00", "2013-06-01 10:00", cExpansionDef::STATE_NORMAL},
             {"", "2013-06-01 10:00", "2013-01-01 00:00", cExpansionDef::STATE_PRESALE},
             {"", "", "2013-01-01 00:00", cExpansionDef::STATE_NORMAL}}) {
        cJson object{{"DefId", 3}, {"Name", "Rise"}, {"PresaleDateUtc", c.Presale}, {"LaunchDateUtc", c.Launch}};
        for (const char* flag : {"DisplayNew", "ShowInCollection", "ShowInPackStore", "ShowInSingleStore", "ShowInDeckManager",
                                 "GrantToBetaPlayers", "DynamicallyPriceGems", "ShowInDeckManagerUnowned"})
            object[flag] = true;
        cExpansionDef set(object);
        SetTime(c.Now);
        EXPECT_EQ(set.State(), cExpansionDef::STATE_NORMAL) << "before the time zone is known";
        set.RecalculateTimes();
        EXPECT_EQ(set.State(), c.State) << c.Now << ", presale " << c.Presale;
    }
}

TEST_F(cStoreRecords, BundleIsOnSaleInItsWindows) {
    cBundleDef offer(bundle({{"SaleStartTimes", {"2013-10-25 00:00", "2014-10-25 00:00", "2015-10-25 00:00"}},
                             {"SaleEndTimes", {"2013-11-02 00:00", "2014-11-02 00:00"}}}));
    EXPECT_EQ(offer.GetSaleStartTime(0), -1);
    offer.RecalculateTimes();
    struct cCase {
        const char* Now;
        int Index;
        bool HasBeen;
    };
    for (const cCase& c : std::initializer_list<cCase>{{"2013-10-24 23:59", -1, false}, {"2013-10-25 00:00", 0, true},
                                                       {"2013-11-02 00:00", -1, true}, {"2014-10-25 00:00", 1, true},
                                                       {"2014-11-02 00:00", -1, true}, {"2015-10-26 00:00", -1, true}}) {
        SetTime(c.Now);
        EXPECT_EQ(offer.GetCurrentSaleIndex(), c.Index) << c.Now;
        EXPECT_EQ(offer.IsCurrentlyForSale(), c.Index != -1) << c.Now;
        EXPECT_EQ(offer.HasBeenForSale(), c.HasBeen) << c.Now;
    }
    EXPECT_EQ(offer.GetSaleEndTime(1), cTimeMgr::ParseDate("2014-11-02 00:00"));
    EXPECT_EQ(offer.GetSaleEndTime(2), -1);
    EXPECT_EQ(offer.GetSaleEndTime(-1), -1);
}

TEST_F(cStoreRecords, OffersTellTheRunningPortalItsPrice) {
    struct cCase {
        const char* Portal;
        int SalePercent, Price, Gems;
    };
    for (const cCase& c : std::initializer_list<cCase>{{"armor", 0, 100, 1100}, {"dotcom", 0, 101, 1150}, {"steam", 20, 55, 1100}}) {
        cPortalListings::PortalType = c.Portal;
        cJson object = gemPack(c.SalePercent);
        object["SalePrice_portal_steam"] = 55;
        const cGemStoreDef pack(object);
        EXPECT_EQ(pack.Identifier, "gempack_1100");
        EXPECT_EQ(pack.GemAmount(), c.Gems);
        EXPECT_EQ(cPortalListings::PortalPrices.at("gempack_1100"), c.Price) << c.Portal;
    }
    cJson object = bundle({{"StoreKitId", "kit.bard"}});
    object["Price_portal_steam"] = nullptr;
    const cBundleDef offer(object);
    EXPECT_EQ(offer.GetPortalValuePrice(), 110);
    EXPECT_EQ(errorOf([&] { offer.GetPortalPrice(); }), "Trying to get portal price for nonexistent portal");
    EXPECT_FALSE(cPortalListings::PortalPrices.contains("bundle_bard"));
    EXPECT_EQ(cPortalListings::ProductIdToStoreKitId.at("bundle_bard"), "kit.bard");
    EXPECT_EQ(offer.GemCount, 16);
    cPortalListings::PortalType = "ipad";
}

TEST_F(cStoreRecords, PaymentPageItemsAreCheckedAndNamed) {
    const auto item = [](int sku, int price, const char* name) {
        return cZevuItemDef({{"skuId", sku}, {"skuUnitPrice", price}, {"itemId", 9}, {"name", name}, {"imageUrl", "a.png"}});
    };
    const auto refusal = [&](int sku, int price, const char* name) {
        const std::string error = errorOf([&] { item(sku, price, name); });
        return error.substr(0, error.find(" | "));      // the details repeat the item
    };
    EXPECT_EQ(item(12, 5, "Bard").Name, "吟遊詩人パック");
    EXPECT_EQ(item(30, 5, "Bard").Name, "Bard");
    EXPECT_EQ(refusal(30, 5, "Bard"), "Zevu items must have different SKU ids");
    EXPECT_EQ(refusal(31, 0, "Bard"), "Zevu sku unit prices must be a positive integer");
    EXPECT_EQ(refusal(31, 5, "  "), "Zevu names must be a non-null, non-empty string");
    cZevuItemDef::CleanUp();
    EXPECT_EQ(item(30, 5, "Again").Name, "Again");
}

TEST_F(cStoreRecords, LockedCardsSayWhatUnlocksThem) {
    cGlobals::EngLocData = {{"card_unlock_TotalWins", "Win [amount] battles"},
                           {"card_unlock_CreaturesKilled", "Kill [amount] [quorvan] creatures"},
                           {"card_unlock_HasPurchasedAnyIdentifiers", "Buy [itemName]"},
                           {"card_unlock_NodesCompleted", "Complete [amount] [type] nodes"},
                           {"alliance", "[name] Alliance"}, {"alliance_name_light", "Light"}, {"quorvan_name_dark", "Undead"},
                           {"bundle_b_name", "the Bard"}, {"node_type_search", "Search"}};
    for (const auto& [function, description] : std::initializer_list<std::pair<const char*, const char*>>{
             {"TotalWins(50)", "Win 50 battles"},
             {"CreaturesKilled(10, LIGHT_ALLIANCE)", "Kill 10 Light Alliance creatures"},
             {"CreaturesKilled(10, DARK)", "Kill 10 Undead creatures"},
             {"HasPurchasedAnyIdentifiers(bundle_a, bundle_b)", "Buy the Bard"},
             {"NodesCompleted(3, SEARCH)", "Complete 3 search nodes"},
             {"", ""}}) {
        const cCardStoreDef card({{"CardDefId", 1}, {"Enabled", true}, {"Price1", 0}, {"PriceHonour", "5"}, {"Price2", 0},
                                  {"UnlockFunction", function}});
        EXPECT_EQ(card.GetUnlockDescription(), description);
    }
}

} // namespace
