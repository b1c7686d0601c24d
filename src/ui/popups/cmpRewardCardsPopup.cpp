#include "cmpRewardCardsPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "deckLook.h"
#include "frame/cArrowMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"
#include "screens/deckmanager/scenedataDeckManager.h"

using Look = cQuorvansUiConstants;

static const std::string& either(const std::string& override, const std::string& text) { return override.empty() ? text : override; }

cmpRewardCardsPopup::cmpRewardCardsPopup(cRewardCardsPopupData data) : mData(std::move(data)) {
    constexpr double AREA_WIDTH = 722, AREA_HEIGHT = 456, AREA_TOP = 75, TITLE_MIDDLE = 37, TITLE_WIDTH = 360;
    constexpr double MESSAGE_WIDTH = 560, MESSAGE_HEIGHT = 60;          // down to the cards
    mPanel = mUiFactory.CreateImage(0, 0, "campaign_popup_small", {}, {.hAlign = eKivoHAlign::CENTER});
    mPanel->y = mMainContainer->Height();
    if (mData.ShowCloseButton)
        mPanel->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { SlideAway(false); },
            {.hAlign = eKivoHAlign::RIGHT, .right = Scale(30), .top = Scale(10), .vAlign = eKivoVAlign::TOP}));
    auto title = mPanel->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = either(mData.TitleTextOverride, L("reward_cards_popup_title"))}, {.hAlign = eKivoHAlign::CENTER}));
    cQuorvansKivoFactory::FitLabel(*title, Scale(TITLE_WIDTH));
    title->y = Scale(TITLE_MIDDLE) - title->Height() / 2;

    mCardArea = mPanel->AddChildComponent(ui::New<cKivoContainer>(Scale(AREA_WIDTH), Scale(AREA_HEIGHT)));
    mCardArea->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(AREA_TOP), .vAlign = eKivoVAlign::TOP});
    const std::string suffix = mData.CardDefIds.size() > 1 ? "s" : "";
    auto message = mCardArea->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(30),
        {.maxTextWidth = int(Scale(MESSAGE_WIDTH)), .text = either(mData.MessageTextOverride, replaceFirst(L("reward_cards_popup_you_won_text"), "[PluralSuffix]", suffix)),
         .textAlign = ui::TextStyle::Centre}, {.hAlign = eKivoHAlign::CENTER, .top = Scale(10), .vAlign = eKivoVAlign::TOP}));
    fitInto(*message, Scale(MESSAGE_WIDTH), Scale(MESSAGE_HEIGHT));
    AddButtons();
    ShowPopupCB = [this] { Show(); };
}

void cmpRewardCardsPopup::AddButtons() {
    cKivoGroup::cElements buttons;
    const auto add = [&](bool isShown, const char* image, const std::string& text, double fontSize, cKivoCB clickCB) {
        if (isShown) buttons.push_back(mUiFactory.CreateQuorvansButton(0, 0, image, std::move(clickCB), text, {.fontSizeOverride = fontSize},
                                                                       {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER}));
    };
    add(mData.ShowOkayButton, Look::BUTTON_SIZE_60_150, L("reward_cards_popup_okay_button"), Scale(30), [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        SlideAway(true);
    });
    add(mData.ShowEditDeckButton, Look::BUTTON_SIZE_60_150_GREEN, L("reward_cards_popup_edit_deck_button"), Scale(26),
        [this](cComponentData&) { EditDeck(); });
    mCardArea->AddChildComponent(mUiFactory.CreateHGroup(0, 0, std::move(buttons), Scale(5)))
        ->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(280), .vAlign = eKivoVAlign::TOP});
}

void cmpRewardCardsPopup::Show() {
    constexpr double DELAY = .2;
    discard(mColumn);                                   // it comes back after a tournament's battle
    mCards.clear();
    cKivoGroup::cElements column;
    for (const int id : mData.CardDefIds) {
        auto card = ui::New<cmpStaticCard>(id, eCardScale::CARD_SIZE_HAND);
        explainCard(*card, id);
        card->filters = {Look::DropShadow};
        mCards.push_back(card);
    }
    column.push_back(ui::New<cKivoHGroup>(cKivoGroup::cElements(mCards.begin(), mCards.end()), Scale(13)));
    if (cmpSocialCheckBoxPostToWall::IsOffered()) {
        const std::string& name = game().GetCardDef(mData.CardDefIds.back()).CardNameLocalized();
        mPostToWall = ui::New<cmpSocialCheckBoxPostToWall>("card_reward", cmpSocialCheckBoxPostToWall::cReplacements{{"[cardName]", name}});
        column.push_back(mPostToWall);
    }
    for (auto& row : column) row->SetHorizontalAlignment(eKivoHAlign::CENTER);
    mColumn = mCardArea->AddChildComponent(ui::New<cKivoVGroup>(std::move(column), Scale(10)));
    mColumn->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(-60)});
    SlideIn(*mPanel, Look::POPUP_SLIDE_UP_SPEED, DELAY);
    timer().After(this, DELAY + Look::POPUP_SLIDE_UP_SPEED, [this] { Arrived(); });
}

void cmpRewardCardsPopup::Arrived() {
    constexpr double LEFT_OF_BUTTON = 437, MIDDLE_OF_BUTTON = 545;
    for (auto& card : mCards) card->ShowShimmer(eRarities::RARE);       // it lasts for a second only
    const bool hasOneWayOn = mData.ShowEditDeckButton && !mData.ShowOkayButton;
    if (!mData.TutorialWaitForPopupClosed || !hasOneWayOn) return;
    cGlobals::ArrowMgr->CodeShowArrow({Scale(LEFT_OF_BUTTON), Scale(MIDDLE_OF_BUTTON)}, 180, true);
}

void cmpRewardCardsPopup::SlideAway(bool posts) {
    SlideOut(*mPanel, [this, posts] {
        const bool tutorialWaits = mData.TutorialWaitForPopupClosed;    // closing ends this popup
        if (posts && mPostToWall) mPostToWall->PostToWall();
        popups().GoOn();
        if (tutorialWaits) cGlobals::TutorialSequenceMgr->ActionComplete();
    });
}

void cmpRewardCardsPopup::EditDeck() {
    const bool tutorialWaits = mData.TutorialWaitForPopupClosed;
    const int deckIndex = mData.DeckIndex;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    popups().CloseGenericKivoComponentPopup();
    if (tutorialWaits) {
        cGlobals::ArrowMgr->RemoveArrows();
        return cGlobals::TutorialSequenceMgr->ActionComplete();
    }
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_DECK_MANAGER,
        scenedataDeckManager::CreateGenericDeckManager(player().GetDeckByIndex(deckIndex)));
}
