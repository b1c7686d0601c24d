#include "cmpHeader.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cPlayerDataMgr.h"
#include "cPlayerIconDef.h"
#include "cResourceMgr.h"
#include "cSceneMgr.h"
#include "cTimeMgr.h"
#include "cTutorialSequenceMgr.h"
#include "cmpCraftingBar.h"
#include "popups/cmpDeckSelectorPopup.h"
#include "popups/cmpOptionsPopup.h"
#include "popups/cmpOutOfEnergyPopup.h"
#include "popups/playerProfile.h"
#include "screens/battle/cmpTipIcon.h"
#include "screens/collection/scenedataCollection.h"
#include "screens/deckmanager/scenedataDeckManager.h"
#include "screens/heroes/scenedataHeroes.h"
#include "screens/store/cmpPurchaseGemsPopup.h"
#include "screens/tournament/cmpPurchaseTournamentCreditsPopup.h"
#include "shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

static constexpr double HEIGHT = 68, BUTTON = 60, ICON_SCALE = .5, COIN_SCALE = .825;

cmpHeader::cmpHeader() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(HEIGHT)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "header_frame");
    mBackButton = mUiFactory.CreateImageButton(Scale(3), 0, "button_backsmall", {.clickCB = [this](cComponentData&) { BackClicked(); }},
        {.filters = {{Look::DropShadow}}, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "back_button"});
    CreateProfileArea();
    CreatePlayerInfo();
    CreateEnergySection();
    CreateRightButtons();
    CreateCraftingBar();
    CreateCollectionParts();
    for (cNote* note : {&mStoreRefresh, &mSeason, &mUnlockedCards}) *note = CreateNote();
    mUnlockedCards.Time->visible = false;
    mUnlockedCards.Caption->SetAlignmentProperties({.vAlign = eKivoVAlign::CENTER});
    CreateTournamentCountdown();
    SetBackButtonVisible(true);
    SetTexts();
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassedCB(); }));
    Update();
}

cmpHeader::~cmpHeader() = default;

void cmpHeader::CleanUp() {
    BackClickedCB = nullptr;
    StoreClickedCB = nullptr;
    HideUnownedCardsChangedCB = nullptr;
    AccountHealthChangedCB = nullptr;
    cKivoContainer::CleanUp();
}

// ---- parts, from left to right

void cmpHeader::CreateProfileArea() {
    mProfileArea = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(Scale(64), Scale(BUTTON)),
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "profile"});
    mPlayerIcon = mProfileArea->AddChildComponent(ui::New<cKivoImage>(nullptr));
    mPlayerIcon->x = Scale(2);
    mPlayerIcon->clip = {Scale(3), Scale(3), Scale(54), Scale(53)};             // its corners lie behind the frame
    mProfileArea->AddChildComponent(mUiFactory.CreateImage(0, 0, "playericon_frame"));
    mProfileArea->SetIsButton(true);
    mProfileArea->SetCustomClickCB([](cComponentData&) { showPlayerProfile(cGlobals::AuthPlayerId); });
    if (!cGlobals::DeploymentConfig || !cGlobals::DeploymentConfig->AntiAddictionEnabled) return;
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    mPlayTimeNotifier = mProfileArea->AddChildComponent(mUiFactory.CreateImage(0, 0, "notification", {}, centred));
    mPlayTimeNotifier->filters = {Look::DropShadow};
    mPlayTimeNotifier->visible = false;
    mPlayTimeNotifier->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {.text = "!"}, centred));
}

cmpHeader::cCount cmpHeader::CreateCount(const std::string& imageName, double scale, cKivoCB clickCB) {
    constexpr double GAP = 4, ICON_TOP = 3;             // to the middle of the numbers
    const cKivoOptions place{.mouseOverSound = clickCB ? cKivoSounds::MOUSE_DEFAULT_MOUSEOVER : cKivoSounds::NONE, .name = imageName,
                             .top = Scale(ICON_TOP), .vAlign = eKivoVAlign::TOP};
    auto icon = clickCB ? mUiFactory.CreateImageButton(0, 0, imageName, {.bitmapDataScale = scale, .clickCB = clickCB}, place)
                        : mUiFactory.CreateImage(0, 0, imageName, {.bitmapDataScale = scale}, place);
    auto amount = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {.text = "0"});
    return {icon, amount, ui::New<cKivoHGroup>(cKivoGroup::cElements{icon, amount}, Scale(GAP))};
}

void cmpHeader::CreatePlayerInfo() {
    mPlayerName = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24));
    mCoins = CreateCount("store_coin", COIN_SCALE, nullptr);
    mGems = CreateCount("store_gem", .8125, [this](cComponentData&) { GemsClicked(); });
    mGems.Icon->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    mGems.Amount->SetCustomClickCB([this](cComponentData&) { GemsClicked(); });
    mTournamentCredits = CreateCount("tournament_credit", .65, [this](cComponentData&) { TournamentCreditsClicked(); });
    mTournamentCredits.Pair->visible = false;
    auto currencies = ui::New<cKivoHGroup>(cKivoGroup::cElements{mCoins.Pair, mGems.Pair, mTournamentCredits.Pair}, Scale(5));
    mPlayerInfo = mUiFactory.CreateVGroup(0, 0, {mPlayerName, currencies}, Scale(-2));
}

void cmpHeader::CreateEnergySection() {
    mEnergySection = mUiFactory.AddComponent(Scale(440), Scale(6), ui::New<cKivoContainer>(Scale(118), Scale(48)), {.visible = false});
    mEnergySection->AddChildComponent(mUiFactory.CreateImage(0, 0, "scroll_2digit"));
    mEnergyIcon = mEnergySection->AddChildComponent(mUiFactory.CreateImageButton(Scale(12), Scale(6), "header_energy",
        {.clickCB = [](cComponentData&) { popups().ShowGenericKivoComponentPopup(ui::New<cmpOutOfEnergyPopup>()); }},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "energy",
         .tooltipFunction = [this] { UpdateEnergyTooltip(); }}));
    mEnergy = mEnergySection->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {},
        {.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(17), .mouseEnabled = false, .vAlign = eKivoVAlign::CENTER}));
}

Ref<cKivoImage> cmpHeader::CreateRightButton(const std::string& imageName, const std::string& iconName, std::function<void()> clickCB) {
    auto button = mUiFactory.CreateQuorvansButton(0, 0, imageName, [this, clickCB = std::move(clickCB)](cComponentData&) { LeaveScene(clickCB); },
        "", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = imageName});
    if (!iconName.empty()) {
        button->name = iconName;
        button->AddChildComponent(mUiFactory.CreateImage(0, 0, iconName, {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    }
    return button;
}

void cmpHeader::CreateRightButtons() {
    mShopButton = CreateRightButton("60x92_shop", "", [this] { StoreClicked(); });
    mDecksButton = CreateRightButton("60x60_decks", "", [this] { DecksClicked(); });
    mHeroesButton = CreateRightButton("60x60_heroes", "", [] { cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_HEROES, std::make_shared<scenedataHeroes>()); });
    mCollectionButton = CreateRightButton(Look::BUTTON_SIZE_60_60, "collection", [] {
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_COLLECTION, std::make_shared<scenedataCollection>());
    });
    mOptionsButton = CreateRightButton(Look::BUTTON_SIZE_60_60, "battle_options", [] {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpOptionsPopup>());
    });
    mUiFactory.CreateHGroup(0, 0, {mShopButton, mDecksButton, mHeroesButton, mCollectionButton, mOptionsButton}, 0,
        {.hAlign = eKivoHAlign::RIGHT, .name = "center_buttons", .right = Scale(cGlobals::UseChatSlideout ? 56 : 6)});
}

void cmpHeader::FitShopLabel() {
    constexpr double FONT_SIZE = 30, SIDES = 10;
    auto& label = *dynamic_cast<cKivoLabel*>(mShopButton->Find("label"));
    cQuorvansKivoFactory::SetFittingText(label, L("header_shop"), Scale(FONT_SIZE), mShopButton->Width() - Scale(SIDES));
}

void cmpHeader::SetTexts() {
    const std::pair<cKivoComponent*, const char*> texts[]{
        {mBackButton, "header_back_button_tooltip"}, {mShopButton, "header_shop_button_tooltip"},
        {mDecksButton, "header_deck_editor_button_tooltip"}, {mHeroesButton, "header_hero_manager_button_tooltip"},
        {mCollectionButton, "collections_header_collection"}, {mOptionsButton, "header_options_button_tooltip"}};
    for (const auto& [button, key] : texts) button->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(L(key)));
    mStoreRefresh.Caption->SetText(L("collections_store_refresh_in"));
    mSeason.Caption->SetText(L("season_ends_in_text"));
    dynamic_cast<cKivoLabel&>(*mHideUnowned->Label()).SetText(L("header_hide_unowned_text"));
    FitShopLabel();
}

// ---- what it shows

void cmpHeader::SetBackButtonVisible(bool visible) {
    mBackButton->visible = visible;
    mProfileArea->x = Scale(visible ? 65 : 5);
    mPlayerInfo->x = Scale(visible ? 130 : 70);
}

int cmpHeader::DisplayedEnergy() const {
    if (!cSceneMgr::GetInstance().IsShowing(SCENE_TYPE_WORLD_MAP)) return player().Energy();
    return std::min(DisplayEnergyInWorldMap - DisplayOffsetEnergy, player().MaxEnergy());
}

void cmpHeader::Update() {
    if (!cGlobals::PlayerDataMgr || !cGlobals::GameData) return;
    constexpr std::uint32_t COLOUR_OF_FULL_ENERGY = 0xDDDDFF;
    constexpr double NAME_SIZE = 24, NAME_WIDTH = 256;  // up to the middle of the bar
    if (const cPlayerIconDef* icon = game().GetPlayerIconDef(player().PlayerIconDefId()))
        mPlayerIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(icon->ImageName, ICON_SCALE, ICON_SCALE));
    cQuorvansKivoFactory::SetFittingText(*mPlayerName, player().PlayerName(), Scale(NAME_SIZE), Scale(NAME_WIDTH));
    mCoins.Amount->SetText(std::to_string(player().CurrencyOne() - DisplayOffsetCurrencyOne));
    mGems.Amount->SetText(std::to_string(player().CurrencyTwo() - DisplayOffsetCurrencyTwo));
    mTournamentCredits.Amount->SetText(std::to_string(player().TournamentCredits()));
    for (const cCount* count : {&mCoins, &mGems, &mTournamentCredits}) count->Pair->UpdatePosition();
    mPlayerInfo->UpdatePosition();
    mEnergy->SetText(std::to_string(DisplayedEnergy()));
    mEnergy->SetColour(player().Energy() < player().MaxEnergy() ? Look::COLOR_WHITE : COLOUR_OF_FULL_ENERGY);
    if (cGlobals::ConnectionMgr) UpdateCraftingLevel();
}

void cmpHeader::StartAnew() {
    DisplayOffsetCurrencyOne = DisplayOffsetCurrencyTwo = DisplayOffsetEnergy = 0;      // what was in flight will not arrive
    mLastAccountHealth = ePlayerAccountHealth::Normal;
    SetTutorialMode(MODE_DEFAULT);
    Update();
}

// Chinese and Japanese have fonts of their own, which labels look up when they are given one.
static void renewFonts(const ui::Node& node) {
    for (const auto& child : std::vector(node.Children())) {
        if (auto* label = dynamic_cast<cKivoLabel*>(child.get())) label->SetFont("KelmScot");
        else renewFonts(*child);
    }
}

void cmpHeader::LocalizationsChanged() {
    mCoins.Icon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled("store_coin", COIN_SCALE, COIN_SCALE));
    mEnergyIcon->SetTooltip(nullptr);                   // the next one has the new language's fonts and size
    renewFonts(*this);
    SetTexts();
    Update();
}

// ---- what its buttons do

void cmpHeader::LeaveScene(const std::function<void()>& goOn) {
    const auto scene = cSceneMgr::GetInstance().CurrentScene();
    if (!scene || !scene->AreThereUnsavedChanges(goOn)) goOn();
}

void cmpHeader::BackClicked() {
    const auto goBack = std::exchange(BackClickedCB, nullptr);
    if (!goBack) return;
    if (mTutorialMode == MODE_GO_BACK) SetTutorialMode(MODE_DEFAULT);
    goBack();
}

static bool isInTournament() { return server().TournamentClient.CurrentTournamentId != -1; }

ui::Point cmpHeader::PlaceOfCounter(int cmpHeader::*heldBack) const {
    const auto& icon = heldBack == &cmpHeader::DisplayOffsetCurrencyOne ? mCoins.Icon
                     : heldBack == &cmpHeader::DisplayOffsetCurrencyTwo ? mGems.Icon : mEnergyIcon;
    return icon->ToStage() * ui::Point{};
}

void cmpHeader::GemsClicked() {
    if (!cTutorialSequenceMgr::IsRunning() && !isInTournament())
        popups().ShowGenericKivoComponentPopup(ui::New<cmpPurchaseGemsPopup>());
}

void cmpHeader::TournamentCreditsClicked() {
    if (isInTournament()) return;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    popups().ShowGenericKivoComponentPopup(ui::New<cmpPurchaseTournamentCreditsPopup>());
}

void cmpHeader::StoreClicked() {
    const auto goToStore = std::exchange(StoreClickedCB, nullptr);
    if (!goToStore) return;
    const bool isInTutorial = mTutorialMode == MODE_GO_TO_STORE;
    if (isInTutorial) SetTutorialMode(MODE_DEFAULT);
    goToStore(isInTutorial);
}

void cmpHeader::DecksClicked() {
    popups().ShowGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{
        .DeckSelectedCB = [](const std::string& name) {
            auto data = scenedataDeckManager::CreateGenericDeckManager(player().GetDeckByIndex(player().GetDeckIndex(name)));
            cSceneMgr& scenes = cSceneMgr::GetInstance();
            if (scenes.IsShowing(SCENE_TYPE_DECK_MANAGER)) scenes.SwapCurrentScene(SCENE_TYPE_DECK_MANAGER, std::move(data));
            else scenes.ShowScene(SCENE_TYPE_DECK_MANAGER, std::move(data));
        }}));
}
