// What the header turns into on some screens, and what may be tapped on it.
#include "cCraftingLevelDef.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cTimeMgr.h"
#include "cmpCraftingBar.h"
#include "cmpHeader.h"
#include "screens/crafting/cmpCraftingHelpPopup.h"
#include "shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"
#include "smartfox/clients/cZoneGuildClient.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

// ---- crafting

void cmpHeader::CreateCraftingBar() {
    mCraftingBar = mUiFactory.AddComponent(Scale(123), 0, ui::New<cmpCraftingBar>(), {.visible = false});
    mCraftingHelp = mUiFactory.CreateQuorvansButton(Scale(65), 0, Look::BUTTON_SIZE_60_60,
        [](cComponentData&) { popups().ShowGenericKivoComponentPopup(ui::New<cmpCraftingHelpPopup>()); }, "", {},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "help", .visible = false});
    mCraftingHelp->AddChildComponent(mUiFactory.CreateImage(0, 0, "battle_help", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
}

void cmpHeader::UpdateCraftingLevel() {
    const cCraftingInventory& inventory = server().ZoneCraftingClient.CraftingInventory;
    const int level = inventory.GetCraftingLevel(), xp = inventory.GetXpInCurrentLevel();
    const auto& levels = game().CraftingLevelDefs();
    const auto def = levels.find(level);
    if (level <= 0 || def == levels.end()) return;
    const int needed = def->second->XPNeededToLevelUp;
    const bool isHighest = std::ranges::none_of(levels, [level](const auto& other) { return other.second->Level > level; });
    mCraftingBar->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(isHighest ? L("header_crafting_max_level_tooltip") :
        replaceFirst(replaceFirst(L("header_crafting_tooltip"), "[Level]", std::to_string(level)), "[XP]", std::to_string(needed - xp))));
    mCraftingBar->Show(level, xp, needed);
}

void cmpHeader::SetPlayerVisible(bool visible) {
    mProfileArea->visible = mPlayerInfo->visible = visible;
}

void cmpHeader::SetCraftingMode(bool on) {
    mCraftingBar->visible = mCraftingHelp->visible = on;
    SetPlayerVisible(!on);
    SetEnergyVisible(!on);
}

// ---- the collection and its shop

void cmpHeader::CreateCollectionParts() {
    auto label = ui::New<cKivoLabel>(Look::LabelStyleHeaderKelmScot.FontName, Scale(20),
        cKivoLabelOptions{.filters = Look::LabelStyleHeaderKelmScot.Filters, .text = L("header_hide_unowned_text")});
    mHideUnowned = mUiFactory.CreateCheckBox(Scale(70), Scale(11), label, "check", [this](cKivoCheckBox& box) {
        if (const auto changed = HideUnownedCardsChangedCB) changed(box.Selected());
    }, {.boxFillAlpha = .5, .boxOutlineColor = 0xD8A441, .boxOutlineSize = 2, .boxSize = int(Scale(37)), .gap = int(Scale(7)),
        .selected = false},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .visible = false});

    mSetStatistics = mUiFactory.AddComponent(Scale(410), 0, ui::New<cKivoContainer>(Scale(204), Scale(60)), {.visible = false});
    mSetIcon = mSetStatistics->AddChildComponent(mUiFactory.CreateImage(0, 0, "set_icon_alpha", {}, {.vAlign = eKivoVAlign::CENTER}));
    mSetCount = mSetStatistics->AddChildComponent(mUiFactory.CreateLabelWithStyle(Scale(44), 0, Look::LabelStyleHeaderKelmScot, Scale(30),
        {.text = "0/0"}, {.vAlign = eKivoVAlign::CENTER}));
}

void cmpHeader::SetCollectionMode(bool on) {
    mHideUnowned->visible = mSetStatistics->visible = on;
    SetPlayerVisible(!on);
    SetEnergyVisible(!on);
}

bool cmpHeader::IsHidingUnownedCards() const { return mHideUnowned->Selected(); }

void cmpHeader::SetCollectionStoreMode(bool on) {
    mStoreRefresh.Paper->visible = on;
    SetEnergyVisible(!on);
    if (on) SecondPassedCB();                           // which knows how long the offers last
}

void cmpHeader::ShowSet(const std::string& iconName, int owned, int all) {
    mSetIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(iconName));
    mSetCount->SetText(std::to_string(owned) + "/" + std::to_string(all));
}

void cmpHeader::ShowCollection(int expansionId) {
    const cExpansionDef& set = game().GetExpansionDef(expansionId);
    ShowSet("set_icon_" + toLower(set.ExpansionName), player().NumberOfUniqueCardsOwnedFromExpansion(expansionId), set.NumCards);
}

void cmpHeader::ShowCompleteCollection(bool inDynamicMarket) {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    int owned = 0, all = 0;
    for (const auto& [id, set] : game().ExpansionDefs()) {
        const bool isListed = inDynamicMarket ? set->ShowInDynamicMarket : set->HasBeenSoldInBundles();
        const bool isOut = isListed || (set->PresaleDateUtc > 0 && set->PresaleDateUtc < now);
        if (!isOut || (inDynamicMarket && set->LaunchDateUtc > now)) continue;
        owned += player().NumberOfUniqueCardsOwnedFromExpansion(id);
        all += set->NumCards;
    }
    ShowSet("set_icon_campaign", owned, all);
}

// ---- notes in the middle

Ref<cKivoImage> cmpHeader::CreatePaper(ui::Node& parent) {
    constexpr double SCALE = .6;
    return parent.Add(mUiFactory.CreateImage(Scale(394), Scale(5), "bonus_paper", {.bitmapDataScale = SCALE}, {.visible = false}));
}

cmpHeader::cNote cmpHeader::CreateNote() {
    const auto paper = CreatePaper(*this);
    const auto line = [&](const cKivoLabelStyleDef& style, double size, double top, const char* text) {
        return paper->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.text = text},
            {.hAlign = eKivoHAlign::CENTER, .top = Scale(top), .vAlign = eKivoVAlign::TOP}));
    };
    return {paper, line(Look::LabelStyleBodyKelmScot, 19, 3, ""), line(Look::LabelStyleHeaderKelmScot, 20, 24, "??:??:??")};
}

void cmpHeader::SetGuildMode(bool on) {
    mSeason.Paper->visible = on;
    const bool hasButton = cConstants::SHOW_NEXT_DAY_GUILD_SEASON_BUTTON && player().IsAdmin();
    if (on && hasButton && !mNextDayButton) {
        const auto endRound = [](cComponentData&) { server().ZoneGuildClient.SendADMIN_NextDayInSeason(); };
        mNextDayButton = mSeason.Paper->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_110, endRound, "NextDay", {.fontSizeOverride = Scale(16)},
            {.hAlign = eKivoHAlign::CENTER, .name = "next_day", .top = Scale(48), .vAlign = eKivoVAlign::TOP}));
    }
    if (mNextDayButton) mNextDayButton->visible = hasButton;
}

void cmpHeader::SetUnlockedCardsText(const std::string& text) {
    constexpr double FONT_SIZE = 20, WIDTH = 183;
    cQuorvansKivoFactory::SetFittingText(*mUnlockedCards.Caption, text, Scale(FONT_SIZE), Scale(WIDTH));
}

// ---- what may be tapped

void cmpHeader::SetTutorialMode(eTutorialMode mode) {
    mTutorialMode = mode;
    const std::initializer_list<cKivoComponent*> controls{mBackButton, mProfileArea, mGems.Icon, mEnergyIcon, mShopButton, mDecksButton,
                                                          mHeroesButton, mCollectionButton, mOptionsButton};
    for (cKivoComponent* control : controls) control->SetEnabled(mode == MODE_DEFAULT);
    SetEditorDeckNameEnabled(mode == MODE_DEFAULT);
    if (mode == MODE_GO_TO_STORE) mShopButton->SetEnabled(true);
    if (mode == MODE_GO_BACK) mBackButton->SetEnabled(true);
    if (mode == MODE_TUTORIAL_DEFAULT) mOptionsButton->SetEnabled(true);
}

void cmpHeader::SetTournamentMode(bool on) {
    for (const auto& button : {mBackButton, mShopButton, mDecksButton, mHeroesButton, mCollectionButton}) button->SetEnabled(!on);
}

void cmpHeader::SetTutorialDisabledOverlayVisible(bool visible) {
    if (visible == bool(mTutorialOverlay)) return;
    if (visible) {
        mTutorialOverlay = AddChildComponent(ui::New<cKivoRectangle>(Width(), Height(), cKivoRectangleOptions{.fillAlpha = .9, .outlineThickness = 0}));
        return;
    }
    mTutorialOverlay->Remove();
    std::exchange(mTutorialOverlay, nullptr)->CleanUp();
}
