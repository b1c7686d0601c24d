#include "cmpStorePage.h"
#include "portal/cPortalMgr.h"
#include "sceneStore.h"

void cmpStorePage::SetVisible(bool on) {
    visible = on;
    if (on) Shown();
}

void cmpStorePage::FadeToBackground(const std::string& imageName) {
    if (auto* store = cSceneMgr::GetInstance().Current<sceneStore>()) store->FadeToBackground(imageName);
}

void cmpStorePage::AskForPrices(const std::vector<std::string>& items) {
    if (!mPrices.empty()) return;
    cPortalMgr::GetInstance().Portal().GetPremiumItemsCost(items, Bind([this](const cPortalInst::cPriceList& prices) {
        mPrices = prices;
        PricesReceived();
    }));
}

std::string cmpStorePage::PriceOf(const std::string& item) const {
    const auto price = mPrices.find(item);
    return price == mPrices.end() ? "" : price->second.Display;
}
