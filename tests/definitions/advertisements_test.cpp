#include "cAdDef.h"
#include "cPortalOffer.h"
#include "cRecordTest.h"

namespace {

// Writes down where an advertisement leads.
struct cTrail : iAdActions {
    std::string Steps;
    void PlayClickSound() override { Steps += "click "; }
    void OpenUrl(const std::string& address) override { Steps += address; }
    void GoToScene(eScene scene) override { Steps += "scene " + std::to_string(int(scene)); }
    void GoToStoreSection(eStoreSection section, int hero) override {
        Steps += "store " + std::to_string(int(section)) + " " + std::to_string(hero);
    }
    void ShowInvitePopup() override { Steps += "invite"; }
};

class cAdvertisements : public cRecordTest {
protected:
    static cAdDef Ad(const char* visible, const char* click, cJson more = cJson::object()) {
        cJson object{{"DefId", 1}, {"Image", "a"}, {"NewFlag", false}, {"VisibleFunction", visible}, {"ClickFunction", click}};
        object.update(more);
        return cAdDef(object);
    }
};

TEST_F(cAdvertisements, ShowWhenTheirConditionHolds) {
    SetTime("2014-02-01 12:00");
    Game.Player.Purchases = {"bundle_bard", "bundle_old"};
    SwitchOff("StoreStarterPacksEnabled");
    for (const auto& [condition, visible] : std::initializer_list<std::pair<const char*, bool>>{
             {"", true},
             {"HasNotPurchasedItemWithIdentifier( bundle_old )", false},
             {"HasNotPurchasedItemWithIdentifier(bundle_new)", true},
             {"IsOnPortal(IPAD)", true},
             {"IsOnPortal(steam)", false},
             {"ShowAfterTime(2014-02-01 12:00)", true},
             {"ShowAfterTime(2014-02-01 12:01)", false},
             {"ShowBetweenTimes(2014-02-01 12:00, 2014-02-01 12:00)", true},
             {"ShowBetweenTimes(2014-01-01 00:00, 2014-02-01 11:59)", false},
             {"HasNoGemPurchases()", true},
             {"CanShowDragonBundle()", true},
             {"StarterPacksEnabled()", false},
             {"HasNotPurchasedAnyStarterPacks()", false}})
        EXPECT_EQ(Ad(condition, "").IsVisible(), visible) << condition;
    EXPECT_EQ(errorOf([] { Ad(" IsOnPortal(ipad)", "").IsVisible(); }), "Ad Visibility function not defined! ' IsOnPortal'");
    EXPECT_EQ(errorOf([] { Ad("IsSpecialBundleAvailable()", "", {{"PurchaseIdentifier", "bundle_x"}}).IsVisible(); }),
              R"(Missing special bundle def | {"identifier":"bundle_x","functionName":"cDefDataMgr.GetSpecialBundleDef"})");
}

TEST_F(cAdvertisements, LeadWhereTheirClickFunctionSays) {
    Game.AddHero({{"DefId", 12}});
    SwitchOff("StoreSinglesEnabled");
    for (const auto& [function, steps] : std::initializer_list<std::pair<const char*, const char*>>{
             {"", ""},
             {"OpenURL(https://example.org/a)", "click https://example.org/a"},
             {"GoToScene(ARENA)", "click scene 2"},
             {"GoToStoreSection(HEROES, 12)", "click store 2 12"},
             {"GoToStoreSection(SINGLES)", "click "},
             {"GoToStoreSection(GEMS)", "click store 4 -1"},
             {"ShowInvitePopup()", "click invite"}}) {
        cTrail trail;
        Ad("", function).AdClicked(trail);
        EXPECT_EQ(trail.Steps, steps) << function;
    }
    for (const auto& [function, message] : std::initializer_list<std::pair<const char*, const char*>>{
             {"OpenURL(file:///etc/passwd)", "An advertisement leads to an address that is no web address: file:///etc/passwd"},
             {"GoToScene(Arena)", "Error, scene name 'Arena' not defined click function GoToScene()"},
             {"GoToStoreSection(X)", "Store section X is not defined for click function GoToStoreSection()"},
             {"GoToStoreSection(HEROES, 13)", R"(Missing hero def | {"defId":13,"functionName":"cDefDataMgr.GetHeroDef"})"},
             {"Fly()", "Ad Click function not defined! 'Fly'"}}) {
        cTrail trail;
        EXPECT_EQ(errorOf([&, text = function] { Ad("", text).AdClicked(trail); }), message);
        EXPECT_EQ(trail.Steps.find("http"), std::string::npos);
    }
}

TEST_F(cAdvertisements, PurchaseTypeWinsOverFeaturedBundle) {
    EXPECT_EQ(Ad("", "", {{"FeaturedBundle", true}}).PurchaseType, "special_bundle");
    EXPECT_EQ(Ad("", "", {{"FeaturedBundle", true}, {"PurchaseType", "Bundle"}}).PurchaseType, "bundle");
    EXPECT_EQ(errorOf([] { Ad("", "", {{"PurchaseType", "gems"}}); }), R"(Invalid PurchaseType on adDef. | {"purchaseType":"gems"})");
}

} // namespace
