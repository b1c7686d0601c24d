#include "cmpStoreCardsTab.h"
#include "buying.h"
#include "cDeploymentConfig.h"
#include "cGameError.h"
#include "cmpGuildStore.h"
#include "cmpPromoCardTab.h"
#include "cmpStorePacksTab.h"
#include "cmpStoreSinglesTab.h"
#include "scenedataStore.h"

using Data = scenedataStore;

namespace {
struct cQuickLayout {                                   // a page finds its places once, when it is added
    cQuickLayout() { cKivoComponent::RecursiveUpdateCalls = false; }
    ~cQuickLayout() { cKivoComponent::RecursiveUpdateCalls = true; }
};
}

cmpStoreCardsTab::cmpStoreCardsTab(int firstTab) : mFirstTab(firstTab == -1 ? Data::CARD_TAB_INDEX_PACKS : firstTab) {
    constexpr double RIGHT = 213, BOTTOM = 55, SMALLER = 22;
    constexpr const char* GREEN = cQuorvansUiConstants::BUTTON_SIZE_44_146_GREEN;
    const cDeploymentConfig& config = *cGlobals::DeploymentConfig;
    std::vector<cmpStoreTabs::cTab> tabs{{Data::CARD_TAB_INDEX_PACKS, L("store_cards_tab_packs"), GREEN}};
    if (config.StoreDynamicMarketEnabled) tabs.push_back({Data::CARD_TAB_INDEX_MARKET, L("store_cards_tab_market"), GREEN});
    if (config.StoreSinglesEnabled) tabs.push_back({Data::CARD_TAB_INDEX_SINGLES, L("store_cards_tab_singles"), GREEN});
    tabs.push_back({Data::CARD_TAB_INDEX_REWARDS, L("store_cards_tab_rewards"), GREEN});
    tabs.push_back({Data::CARD_TAB_INDEX_GUILD, L("store_cards_tab_guild"), GREEN, SMALLER});
    mTabs = mUiFactory.AddComponent(0, 0, ui::New<cmpStoreTabs>(tabs, "subtab_",
        cKivoOptions{.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM},
        CreatePage, [this](int index) { SelectTab(index); }));
}

void cmpStoreCardsTab::Shown() {
    if (CurrentTabIndex() == -1) return SelectTab(mFirstTab);
    if (cmpStorePage* page = mTabs->Page(CurrentTabIndex())) page->SetVisible(true);
}

void cmpStoreCardsTab::SelectTab(int tabIndex) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (tabIndex == Data::CARD_TAB_INDEX_MARKET)
        return goToMarket();
    mTabs->Select(tabIndex);
}

ui::Ref<cmpStorePage> cmpStoreCardsTab::CreatePage(int tabIndex) {
    const cQuickLayout quick;
    switch (tabIndex) {
    case Data::CARD_TAB_INDEX_PACKS: return ui::New<cmpStorePacksTab>();
    case Data::CARD_TAB_INDEX_SINGLES: return ui::New<cmpStoreSinglesTab>();
    case Data::CARD_TAB_INDEX_REWARDS: return ui::New<cmpPromoCardTab>();
    case Data::CARD_TAB_INDEX_GUILD: return ui::New<cmpGuildStore>();
    default: return nullptr;
    }
}

cmpStorePage* cmpStoreCardsTab::GetGuildCardTab() const { return mTabs->Page(Data::CARD_TAB_INDEX_GUILD); }

void cmpStoreCardsTab::StartPurchaseSilverPackSequence(const cTutorialPack& pack) {
    mTabs->Disable();
    if (CurrentTabIndex() != Data::CARD_TAB_INDEX_PACKS)
        throw cGameError("PurchaseSilverPack tutorial sequence in sceneStore->cmpStoreCardsTab is not on packs tab");
    dynamic_cast<cmpStorePacksTab&>(*mTabs->Page(CurrentTabIndex())).StartPurchaseSilverPackSequence(pack);
}
