// The deck editor in the tutorials, and its one tip.
#include "cDeckRules.h"
#include "frame/cArrowMgr.h"
#include "frame/cTutorialMgr.h"
#include "frame/cmpDialogPopup.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "messages.h"
#include "sceneDeckManager.h"

static constexpr double FROM_ABOVE = -90, FROM_LEFT = 180, FROM_RIGHT = 0;
static void point(const ui::Node& at, double x, double y, double degrees) {
    cGlobals::ArrowMgr->PointAt(at, {x, y}, degrees);
}

bool sceneDeckManager::IsInLesson() const { return mData->TutorialMode && cTutorialSequenceMgr::IsRunning(); }

// ---- a lesson lets the player touch only what it is about

void sceneDeckManager::SetUIEnabled(bool enabled) {
    cmpHeader& header = *cGlobals::Header;
    header.SetBackButtonEnabled(enabled);
    header.SetStoreButtonEnabled(enabled);
    header.SetOptionsButtonEnabled(enabled);
    header.SetEditorDeckNameEnabled(enabled);
    mHeroPanel->SetChangeEnabled(enabled);
    mHeroPanel->SetAbilitiesEnabled(enabled);
    for (const auto& button : {mVersusButton, mClearButton, mSaveButton, mSideboardButton}) button->SetEnabled(enabled);
    SetRulesEnabled(enabled);
    if (mRulesDropDown) mRulesDropDown->SetEnabled(enabled);
    mCardBrowser->SetFiltersEnabled(enabled);
    mCardBrowser->SetCardsEnabled(enabled);
    SetListEnabled(enabled, enabled);
}

void sceneDeckManager::SetRulesEnabled(bool enabled) {
    for (const auto& button : {mRulesButton, mRedRulesButton}) button->SetEnabled(enabled);
}

void sceneDeckManager::SetListEnabled(bool enabled, bool hearsTaps) {
    mDeckCards->SetEnabled(enabled);
    mDeckCards->pointerChildren = hearsTaps;
}

void sceneDeckManager::AllowBuilding() {
    SetUIEnabled(false);
    SetRulesEnabled(true);
    SetListEnabled(true, true);
    mCardBrowser->SetCardsEnabled(true);
}

void sceneDeckManager::PerformTutorialSequence(const std::string& name, const cJson& parameters) {
    using Editor = sceneDeckManager;
    static const std::map<std::string, void (*)(Editor&, const cJson&)> STEPS{
        {"AddCards", [](Editor& editor, const cJson& with) { editor.AskForCards(asInts(member(with, "Cards"))); }},
        {"SaveDeck", [](Editor& editor, const cJson&) {
             editor.SetUIEnabled(false);
             editor.SetListEnabled(true, false);
             editor.SetSaveEnabled(true);
             point(*editor.mSaveButton, 0, editor.mSaveButton->Height() / 2, FROM_LEFT);
         }},
        {"ClickBack", [](Editor& editor, const cJson&) {
             editor.SetUIEnabled(false);
             editor.SetListEnabled(true, false);
             cGlobals::Header->SetBackButtonEnabled(true);
             if (const ui::Node* back = cGlobals::Header->Find("back_button")) point(*back, back->Width(), back->Height() / 2, FROM_RIGHT);
         }},
        {"RemoveCard", [](Editor& editor, const cJson& with) { editor.AskForRemoval(asInt(member(with, "CardDefId"))); }},
        {"BuildBeginnerLadderDeck", [](Editor& editor, const cJson&) {
             editor.AllowBuilding();
             editor.mTutorialCheckForValidDeck = true;
             editor.BeginnerLadderTutorialCheckForValidDeck();
         }},
        {"WaitForSaveBeginnerLadderDeck", [](Editor& editor, const cJson&) { editor.AllowBuilding(); }},
        {"DisableUIForRuleHighlight", [](Editor& editor, const cJson&) {
             editor.SetUIEnabled(false);
             editor.SetRulesEnabled(true);
         }},
        {"ShowCardTypes", [](Editor& editor, const cJson& with) { editor.ShowCardLesson(asInts(member(with, "CardIds")), false); }},
        {"ShowCardRarities", [](Editor& editor, const cJson& with) { editor.ShowCardLesson(asInts(member(with, "CardIds")), true); }},
        {"HideCardTypes", [](Editor& editor, const cJson&) { editor.HideCardLesson(); }},
        {"BeginGlowCard", [](Editor& editor, const cJson& with) {
             if (editor.mTutorialCardsOverlay) editor.mTutorialCardsOverlay->BeginGlowCard(asInt(member(with, "CardId")));
         }},
        {"EndGlowCard", [](Editor& editor, const cJson& with) {
             if (editor.mTutorialCardsOverlay) editor.mTutorialCardsOverlay->EndGlowCard(asInt(member(with, "CardId")));
         }}};
    const auto step = STEPS.find(name);
    if (step == STEPS.end()) throw cGameError("Unknown tutorial sequence on sceneDeckManager: " + name);
    step->second(*this, parameters);
}

// ---- cards to add, cards to remove

void sceneDeckManager::AskForCards(std::vector<int> cards) {
    SetUIEnabled(false);
    SetListEnabled(true, false);
    mCardBrowser->SetCardsEnabled(true);
    mCardBrowser->ShowPageOf(cards);
    mTutorialCardsToSelect = std::move(cards);
    if (PointToCardsToSelect()) return;
    timer().After(this, 0, [] {         // there is none to add, and the lesson must go on
        if (cTutorialSequenceMgr::IsRunning()) cGlobals::TutorialSequenceMgr->ActionComplete();
    });
}

// Whether there are any on the page.
bool sceneDeckManager::PointToCardsToSelect() {
    const auto& grid = mCardBrowser->AvailableCardsGrid();
    for (const auto& button : {grid->PreviousPageButton(), grid->NextPageButton()}) button->SetEnabled(false);
    if (cGlobals::ArrowMgr) cGlobals::ArrowMgr->RemoveArrows();
    bool isAny = false;
    for (const auto& tile : grid->VisibleRenderers()) {
        const auto* card = dynamic_cast<const rOwnedCardData*>(tile->Data().get());
        const bool isWanted = card && std::ranges::count(*mTutorialCardsToSelect, card->CardDefId) > 0;
        tile->SetEnabled(isWanted);
        tile->pointerChildren = isWanted;
        isAny |= isWanted;
        if (isWanted) point(*tile, tile->Width() / 2, 0, FROM_ABOVE);
    }
    return isAny;
}

void sceneDeckManager::CardPickedInLesson() {
    if (!mTutorialCardsToSelect) return;
    const bool isDone = !PointToCardsToSelect();
    if (isDone && cGlobals::TutorialSequenceMgr->SequenceName() == cTutorialSequenceMgr::TUTORIAL_NEW_PLAYER) cGlobals::TutorialSequenceMgr->ActionComplete();
}

void sceneDeckManager::AskForRemoval(int card) {
    SetUIEnabled(false);
    SetListEnabled(true, true);
    for (const auto& tile : mDeckCards->Tiles()) {
        const bool isWanted = tile->CardDef->DefId == card;
        tile->SetEnabled(isWanted);
        if (isWanted) point(*tile, tile->Width() / 2, 0, FROM_ABOVE);
    }
}

// Without rules any deck will do.
void sceneDeckManager::BeginnerLadderTutorialCheckForValidDeck() {
    const bool isValid = !mDeckRules || mDeckRules->IsDeckValid(*mCurrentDeck).IsValid();
    cGlobals::ArrowMgr->RemoveArrows();
    if (isValid) point(*mSaveButton, 0, mSaveButton->Height() / 2, FROM_LEFT);
    SetSaveEnabled(isValid);
}

// ---- lessons on cards

void sceneDeckManager::ShowCardLesson(const std::vector<int>& cards, bool isOnRarities) {
    HideCardLesson();
    cGlobals::Header->SetTutorialDisabledOverlayVisible(true);
    mTutorialCardsOverlay = mMainContainer->Add(ui::New<cmpTutorialCardsOverlay>());
    if (isOnRarities) mTutorialCardsOverlay->ShowCardRarities(cards);
    else mTutorialCardsOverlay->ShowCardTypes(cards);
}

void sceneDeckManager::HideCardLesson() {
    discard(mTutorialCardsOverlay);
    cGlobals::Header->SetTutorialDisabledOverlayVisible(false);
}

// ---- from the server's own tutorial

void sceneDeckManager::ShowBuyingPacksDialog() {
    cDialogPopupData dialog(cConstants::DIALOG_BUYING_PACKS_TUTORIAL_PART_3);
    dialog.ClosedCB = [] {
        cGlobals::TutorialMgr->UpdateTutorialProgress([] {              // the store has made the header deaf
            if (cGlobals::Header) cGlobals::Header->pointer = cGlobals::Header->pointerChildren = true;
        });
    };
    popups().ShowGenericKivoComponentPopup(ui::New<cmpDialogPopup>(dialog));
}

void sceneDeckManager::TipClickedCB() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    cGlobals::Header->HideEditorTip();
    if (!std::exchange(mShowLegendaryTip, false)) return;
    player().MarkGameTipAsSeen(LEGENDARY_TIP);
    player().SavePlayerData();
    popups().ShowTipPopup(LEGENDARY_TIP);
}
