#include "cmpStorePage.h"
#include "portal/cPortalMgr.h"
#include "sceneStore.h"

void cmpStorePage::SetVisible(bool on) {
    visible = on;
    on ? Shown() : Hidden();
}

void cmpStorePage::FadeToBackground(const std::string& imageName) {
    if (auto* store = cSceneMgr::GetInstance().Current<sceneStore>()) store->FadeToBackground(imageName);
}

ui::Ref<cKivoLabel> cmpStorePage::Write(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, const std::string& text, const cKivoOptions& options) {
    return mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(fontSize),
                                    {.text = text, .textAlign = ui::TextStyle::Centre}, options);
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
