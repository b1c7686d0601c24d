// What the game does on the operator's tablet, whose device the test plays.
#include "cDeckDef.h"
#include "cShopTest.h"
#include "playerNames.h"
#include "popups/cmpDeckSelectorPopup.h"
#include "popups/cmpOptionsPopup.h"
#include "popups/rdrOption.h"
#include "portal/QuorvansExtension.h"
#include "portal/cPortalMgr.h"
#include "screens/battle/deviceOffers.h"

namespace {

struct cTablet : cPortalInst {
    explicit cTablet(std::string& told) : Told(told) {}
    std::string LocalizePrice(int price) const override { return std::to_string(price); }
    bool CanLogout() const override { return true; }
    void Logout(std::function<void()>) override { Told += "logout "; }
    bool IsGuestAccount() const override { return true; }
    void ShowUpdateGuestAccountPopup() override { Told += "register "; }
    std::string& Told;
};

class Tablet : public cShopTest {
protected:
    Tablet() {
        cGlobals::IsIpad = true;
        QuorvansExtension::Device = [this](std::string_view operation, const cJson&) {
            Told += std::string(operation) + " ";
            return cJson();
        };
        cPortalMgr::GetInstance().Initialize("tablet", std::make_unique<cTablet>(Told));
    }
    ~Tablet() override {
        cGlobals::IsIpad = false;
        QuorvansExtension::Device = nullptr;
        cPortalMgr::End();
    }
    std::string Told;
};

TEST_F(Tablet, AsksForARatingNowAndThen) {
    struct { int Wins, Button, Next; } cases[]{             // the dialog comes with the last of these wins, the next one after so many
        {5, QuorvansExtension::BUTTON_INDEX_REMIND, 10}, {10, 7, 10}, {10, QuorvansExtension::BUTTON_INDEX_RATE, 0}, {30, 0, 0}};
    for (const auto& each : cases) {
        Told.clear();
        for (int win = 1; win < each.Wins; ++win) askForRating();
        EXPECT_EQ(Told, "") << each.Wins;
        askForRating();
        const bool isOver = each.Wins == 30;
        EXPECT_EQ(Told, isOver ? "" : "ShowRatePopup ");
        if (!isOver) QuorvansExtension::StatusEvent("alertButtonClicked", cJson::array({each.Button}));
    }
}

TEST_F(Tablet, ShowsAdvertisementsToWhoHasNoEnergyLeft) {
    queueInterstitial();
    EXPECT_EQ(Popups().QueueLength(), 0);
    SignIn({250, 15, {0, 20, NOW}, 2, 0});
    for (int battle = 0; battle < 3; ++battle) queueInterstitial();
    EXPECT_EQ(Popups().QueueLength(), 2);
    Popups().ShowNextPopup();
    EXPECT_EQ(Told, "ChartBoostShowInterstitial ");
    QuorvansExtension::StatusEvent("chartboostInsterstitialClosed", cJson::array());
    EXPECT_EQ(Popups().QueueLength(), 0);
}

TEST_F(Tablet, LetsAGuestRegisterOrLeave) {
    Show(ui::New<cmpOptionsPopup>());
    Pass(.6);
    ExpectPicture("options_guest");
    for (const auto& row : All<rdrKivoBase>(*app().stage))
        if (const auto* option = dynamic_cast<const rOptionData*>(row->Data().get()); option && option->Name == eOptions::LOGOUT) Tap(*row);
    Press("register_guest");
    EXPECT_EQ(Told, "logout register ");
    EXPECT_EQ(PopupClass(), "");
}

TEST_F(Tablet, TurnsThePagesOfDecks) {
    std::string chosen;
    Show(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{.DeckSelectedCB = [&](const std::string& deck) { chosen = deck; }}));
    Pass(1);
    ExpectPicture("deck_pages");
    Tap(**std::next(All<cmpDeckSelectorPopupItem>(*app().stage).begin()));
    EXPECT_EQ(chosen, player().GetDeckByIndex(1)->DeckName);
}

}
