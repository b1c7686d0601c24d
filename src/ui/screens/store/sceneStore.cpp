#include "sceneStore.h"
#include "cBundleDef.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cExpansionDef.h"
#include "cPackDef.h"
#include "cPerformanceConfig.h"
#include "cPlayerDataMgr.h"
#include "cStarterPackDef.h"
#include "cTimeMgr.h"
#include "cardface/cSwfCache.h"
#include "cmpExpansionHype.h"
#include "cmpPreSale.h"
#include "cmpPurchaseGemsPopup.h"
#include "cmpRedeemPromoCode.h"
#include "cmpStarterPacks.h"
#include "cmpStoreArsenalBundle.h"
#include "cmpStoreCardsTab.h"
#include "cmpStoreFeaturedTab.h"
#include "cmpStoreHeroes.h"
#include "frame/cArrowMgr.h"
#include "frame/cTutorialMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;
using Data = scenedataStore;

// ---- what is for sale only for a while

static bool isIn(std::int64_t start, std::int64_t end) {            // a date that there is not stands for 0
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    return start > 0 && end > 0 && start <= now && now < end;
}
static bool isHyped(const cExpansionDef& set) { return isIn(set.HypeStartDateUtc, set.PresaleDateUtc); }
static bool isInPresale(const cExpansionDef& set) { return set.PresaleBundle && isIn(set.PresaleDateUtc, set.LaunchDateUtc); }

static const cExpansionDef* findSet(bool (*isIt)(const cExpansionDef&)) {
    for (const auto& [id, set] : game().ExpansionDefs())
        if (isIt(*set)) return set.get();
    return nullptr;
}
static const cBundleDef* findOnSale(const std::vector<cBundleDef>& bundles) {
    const auto bundle = std::ranges::find_if(bundles, &cBundleDef::IsCurrentlyForSale);
    return bundle == bundles.end() ? nullptr : &*bundle;
}

// ---- the scene

sceneStore::sceneStore(std::shared_ptr<scenedataStore> data) : sceneBase(data), mStoreData(std::move(data)) {
    constexpr double BAR_HEIGHT = 52, EDGE = 4;
    const double width = Scale(cConstants::GAME_WIDTH), height = Scale(cConstants::GAME_HEIGHT);
    mUiFactory.CreateRectangle(0, 0, width, height, {.fillColor = Look::BACKGROUND_COLOR_CARD_SHOP, .outlineThickness = 0});
    mFadeBackgroundImage = mUiFactory.AddComponent(0, 0, ui::New<cmpFadeImage>("brick_bg"));
    mTabs = mUiFactory.AddComponent(0, 0, ui::New<cmpStoreTabs>(Tabs(), "tab_",
        cKivoOptions{.bottom = Scale(EDGE), .hAlign = eKivoHAlign::LEFT, .left = Scale(EDGE), .vAlign = eKivoVAlign::BOTTOM},
        [this](int index) { return CreatePage(index); }, [this](int index) { SelectTab(index); }));
    mTabs->Add(mUiFactory.CreateRectangle(0, height - Scale(BAR_HEIGHT), width, Scale(BAR_HEIGHT),
        {.fillAlpha = .62, .fillColor = 0x0E0A18, .outlineThickness = 0}), 1);              // over the pages, below the buttons
    if (cGlobals::PerformanceConfig->StoreGemSparkleSwfEnabled) ShowSparkle();
    if (cGlobals::DeploymentConfig->StorePromoCodesEnabled)
        mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_110, [](cComponentData&) { popups().ShowGenericKivoComponentPopup(ui::New<cmpRedeemPromoCode>()); },
            L("store_redeem_button"), {.fontSizeOverride = Scale(24)},
            {.bottom = Scale(EDGE), .hAlign = eKivoHAlign::RIGHT, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
             .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "redeem", .right = Scale(EDGE), .vAlign = eKivoVAlign::BOTTOM});
    Listen(ui::On::Added, this, [this](ui::Event&) { ShowFirstTab(); });        // pages ask the current scene for their background
}

std::vector<cmpStoreTabs::cTab> sceneStore::Tabs() const {
    std::vector<cmpStoreTabs::cTab> tabs{{Data::TAB_INDEX_FEATURED, L("store_tab_featured")}, {Data::TAB_INDEX_CARDS, L("store_tab_cards")},
                                         {Data::TAB_INDEX_HEROES, L("store_tab_heroes")}};
    if (cGlobals::DeploymentConfig->StoreStarterPacksEnabled && std::ranges::any_of(game().StarterPacks(), &cStarterPackDef::Enabled))
        tabs.push_back({Data::TAB_INDEX_STARTER, L("store_tab_starter"), Look::BUTTON_SIZE_44_146_GREEN});
    tabs.push_back({Data::TAB_INDEX_GEMS, L("store_tab_gems"), Look::BUTTON_SIZE_44_146_PURPLE});
    const bool isSetComing = findSet(isHyped) || findSet(isInPresale);
    if (isSetComing || findOnSale(game().SpecialBundleDefs()))
        tabs.insert(tabs.begin(), {Data::TAB_INDEX_PRESALE, L(isSetComing ? "store_cards_tab_presale" : "store_cards_tab_bundle"), Look::BUTTON_SIZE_44_146_GREEN});
    return tabs;
}

void sceneStore::ShowSparkle() {
    ui::Node* gems = mTabs->Buttons()->Find("tab_" + std::to_string(Data::TAB_INDEX_GEMS));
    const auto play = Bind([](cKivoSwf& sparkle) { sparkle.Play(); });
    mGemSparkle = gems->Add(cGlobals::SwfCache->GetSwf("assets/swf/gems_button_sparkle", play));
    mGemSparkle->pointer = mGemSparkle->pointerChildren = false;
    if (mGemSparkle->HasClip()) mGemSparkle->Play();
}

void sceneStore::CleanUp() {
    SafeCleanUpSwf(mGemSparkle);
    sceneBase::CleanUp();
}

// ---- tabs

void sceneStore::ShowFirstTab() {
    constexpr int PACKS_OF_A_NEW_PLAYER = 10;
    const bool isNewPlayer = player().GetPlayerStatistic(ePlayerStatistics::PACKS_OPENED) < PACKS_OF_A_NEW_PLAYER;
    SelectTab(mStoreData->SelectedTabIndex != -1 ? mStoreData->SelectedTabIndex : isNewPlayer ? Data::TAB_INDEX_CARDS : Data::TAB_INDEX_FEATURED);
    if (cTutorialMgr::IsBuyingPacks()) mTabs->Buttons()->pointerChildren = false;
    if (mStoreData->TutorialMode) cGlobals::TutorialSequenceMgr->ActionComplete();
}

void sceneStore::SelectTab(int tabIndex) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (tabIndex == Data::TAB_INDEX_GEMS) return popups().ShowGenericKivoComponentPopup(ui::New<cmpPurchaseGemsPopup>());
    mTabs->Select(tabIndex);
    if (tabIndex == Data::TAB_INDEX_PRESALE && !mTabs->Page(tabIndex)) SelectTab(Data::TAB_INDEX_FEATURED);     // all sales have ended
    if (tabIndex != Data::TAB_INDEX_HEROES || mStoreData->ReturnToHeroDefId == 0) return;
    auto& heroes = dynamic_cast<cmpStoreHeroes&>(*mTabs->Page(tabIndex));
    heroes.SetHero(mStoreData->ReturnToHeroDefId);
    heroes.Update();
}

void sceneStore::ShowHero(int heroDefId) {
    mStoreData->ReturnToHeroDefId = heroDefId;
    SelectTab(Data::TAB_INDEX_HEROES);
}

ui::Ref<cmpStorePage> sceneStore::CreatePage(int tabIndex) {
    switch (tabIndex) {
    case Data::TAB_INDEX_FEATURED: return ui::New<cmpStoreFeaturedTab>();
    case Data::TAB_INDEX_CARDS: return ui::New<cmpStoreCardsTab>(mStoreData->CardTabIndex);
    case Data::TAB_INDEX_HEROES: return ui::New<cmpStoreHeroes>(mStoreData->HeroDefId);
    case Data::TAB_INDEX_STARTER: return ui::New<cmpStarterPacks>();
    case Data::TAB_INDEX_PRESALE: return CreatePresalePage();
    default: return nullptr;
    }
}

// A set that is to come goes before bundles, whatever the tab is called.
ui::Ref<cmpStorePage> sceneStore::CreatePresalePage() {
    if (const cExpansionDef* set = findSet(isHyped)) return ui::New<cmpExpansionHype>(*set);
    if (const cExpansionDef* set = findSet(isInPresale)) return ui::New<cmpPreSale>(*set);
    if (const cBundleDef* bundle = findOnSale(game().BundleDefs())) return ui::New<cmpPreSale>(*bundle);
    const cBundleDef* bundle = findOnSale(game().SpecialBundleDefs());
    if (!bundle) return nullptr;
    if (bundle->Identifier.find("bundle_arsenal") != std::string::npos) return ui::New<cmpStoreArsenalBundle>(*bundle);
    return ui::New<cmpPreSale>(*bundle);
}

cmpStoreCardsTab* sceneStore::GetCardStoreTab() const { return dynamic_cast<cmpStoreCardsTab*>(mTabs->Page(Data::TAB_INDEX_CARDS)); }

// ---- lessons

void sceneStore::PerformTutorialSequence(const std::string& name, const cJson& parameters) {
    const auto id = [&parameters](const char* key) { return asInt(member(parameters, key)); };
    constexpr double FROM_LEFT = 180;
    if (name == "PurchaseSilverPack") {
        cGlobals::Header->SetTutorialMode(cmpHeader::MODE_DISABLED);
        mTabs->Disable();
        if (auto* redeem = dynamic_cast<cKivoComponent*>(Find("redeem"))) redeem->SetEnabled(false);
        if (CurrentTab() != Data::TAB_INDEX_CARDS) throw cGameError("PurchaseSilverPack tutorial sequence in sceneStore is not on cards tab");
        GetCardStoreTab()->StartPurchaseSilverPackSequence({id("ExpansionDefId"), id("PackDefId"), id("TutorialPackDefId")});
        timer().After(this, 0, [this, name = "buy_coins_" + std::to_string(id("PackDefId"))] {     // then all is in its place
            if (const ui::Node* free = Find(name)) cGlobals::ArrowMgr->PointAt(*free, {0, free->Height() / 2}, FROM_LEFT);
        });
    } else if (name == "GiveTutorialPack") {
        const cPackDef& pack = game().GetPackDef(id("TutorialPackDefId"));
        player().GrantCardArray(pack.PredefinedCards);
        cGlobals::Header->Update();
        player().UpdateCardsCollectedStat(pack.ExpansionId);
    } else if (name != "ClickEditDeck") throw cGameError("Unknown tutorial sequence on sceneStore: " + name);
}
