#include "deviceOffers.h"
#include "cDeploymentConfig.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "playerNames.h"
#include "portal/QuorvansExtension.h"

static const std::string IPAD_APP_ID;                   // in the device's shop: none has been issued

static void RatePopupClosedCB(int button) {
    constexpr int NEVER_AGAIN = -1, WINS_UNTIL_REMINDED = 10;
    const bool isReminded = button == QuorvansExtension::BUTTON_INDEX_REMIND, isOver = button == QuorvansExtension::BUTTON_INDEX_RATE || button == QuorvansExtension::BUTTON_INDEX_CANCEL;
    if (button == QuorvansExtension::BUTTON_INDEX_RATE) QuorvansExtension::GoToAppPage(IPAD_APP_ID);
    if (isReminded) player().SetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_TRIGGER_AMOUNT, WINS_UNTIL_REMINDED);
    player().SetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_CURRENT_BATTLE_COUNT, isOver ? NEVER_AGAIN : 0);
    player().SavePlayerData();
}

void askForRating() {
    const int wins = player().GetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_CURRENT_BATTLE_COUNT) + 1;
    if (!cGlobals::IsIpad || !QuorvansExtension::isSupported() || wins == 0) return;
    player().SetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_CURRENT_BATTLE_COUNT, wins);
    if (wins < player().GetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_TRIGGER_AMOUNT)) return;
    QuorvansExtension::ShowRatePopup({L("rate_app_popup_title"), L("rate_app_popup_message"), L("rate_app_popup_rate_button"),
                                      L("rate_app_popup_remind_button"), L("rate_app_popup_cancel_button")}, RatePopupClosedCB);
}

void queueInterstitial() {
    constexpr int IPAD_SHOW_INTERSTITIAL_MAX_COUNT = 2;
    const int shown = player().GetFeatureFlag(eFeatureFlags::SHOW_INTERSTITIAL_COUNT);
    if (!cGlobals::IsIpad || !QuorvansExtension::isSupported() || cGlobals::DeploymentConfig->IsChinese) return;
    if (shown >= IPAD_SHOW_INTERSTITIAL_MAX_COUNT || player().Energy() != 0) return;
    player().SetFeatureFlag(eFeatureFlags::SHOW_INTERSTITIAL_COUNT, shown + 1);
    popups().QueueGenericKivoComponentPopup(ui::New<cmpChartboostShowInterstitial>());
}

cmpChartboostShowInterstitial::cmpChartboostShowInterstitial() {
    ShowPopupCB = [this] {
        QuorvansExtension::ChartBoostShowInterstitial(Bind([] { popups().GoOn(); }));
    };
}
