#include "cmpDraftCardPoolPopup.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cTournamentDef.h"
#include "cUtils.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cTournamentClient.h"

using Look = cQuorvansUiConstants;

static constexpr double STRIP_X = 73, STRIP_Y = 562, STRIP_GAP = 10, TIME_SIZE = 32;
static constexpr int STRIP_TILES = 6;

static cTournamentClient& client() { return server().TournamentClient; }

cmpDraftCardPoolPopup::cmpDraftCardPoolPopup(const cOffer& offer)
    : mTournament(*game().GetTournamentDef(client().Tournament.TournamentDefId)), mDeckOfHero(std::make_shared<cDeckDef>("")),
      mNoCards(std::make_shared<const cCardData>()), mOffer(offer) {
    const cTournament& tournament = client().Tournament;
    if (tournament.TournamentDeck) mDeckOfHero->HeroId = tournament.TournamentDeck->HeroId;
    if (tournament.TournamentCardPool)
        for (const auto& [id, owned] : tournament.TournamentCardPool->OwnedCards()) mPickedCards.insert(mPickedCards.end(), std::size_t(std::max(owned.NumOwned, 0)), id);
    CreateFooter();
    Deal(offer);
    mPack->Hide();
    CountDown();
    ShowPopupCB = [this] {
        SlideUp([this] {
            mIsOpen = true;
            if (mPickedCardId == NONE) mPack->Open(true);
        });
    };
}

// ---- parts

void cmpDraftCardPoolPopup::CreateFooter() {
    constexpr double FOOTER_Y = 516, NOTES_Y = 468, STATS_X = 317, STATS_Y = 472;
    mMainContainer->AddChildComponent(mUiFactory.CreateImage(0, Scale(FOOTER_Y), "footer_deck_edit"));
    CreateNotes(8, 826, NOTES_Y);
    mStats = mMainContainer->AddChildComponent(ui::New<cmpDeckStats>());
    mStats->x = Scale(STATS_X), mStats->y = Scale(STATS_Y);
    mWaiting = mMainContainer->AddChildComponent(ui::New<cBoxLabel>(ui::Rect{212, 244, 600, 60}, Look::LabelStyleHeaderKelmScot, 34,
                                                                          cBoxLabelOptions{.text = L("popup_draft_waiting_for_next_pack")}));
    mWaiting->visible = false;

    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const int card : mPickedCards) rows->push_back(RowOf(card));
    mPreviousPage = CreatePageButton("arrow_large_blue_left", 6);
    mNextPage = CreatePageButton("arrow_large_blue_right", 966);
    mStrip = mMainContainer->AddChildComponent(ui::New<cKivoSwapGrid>(RendererClass<rdrOwnedCard>(), rows, 1, STRIP_TILES, cKivoSwapGridOptions{
        .hGap = Scale(STRIP_GAP), .nextPageButton = mNextPage, .previousPageButton = mPreviousPage}));
    mStrip->x = Scale(STRIP_X), mStrip->y = Scale(STRIP_Y);
    ShowStats();
}

ui::Ref<cKivoImage> cmpDraftCardPoolPopup::CreatePageButton(const char* picture, double x) {
    constexpr double TOP = 627;
    return mMainContainer->AddChildComponent(mUiFactory.CreateImageButton(Scale(x), Scale(TOP), picture, {.clickCB = [](cComponentData&) {}},
        {.filters = {{Look::DropShadow}}, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = picture}));
}

cKivoRow cmpDraftCardPoolPopup::RowOf(int card) const {
    return std::make_shared<rOwnedCardData>(&mTournament.DeckRules(), card, false, false, mDeckOfHero, mNoCards);
}

void cmpDraftCardPoolPopup::ShowStats() {
    int all = 0;
    for (const int pack : mTournament.PackRules->PackDefIds) all += game().GetPackDef(pack).NumCards();
    const cDeckRules& rules = mTournament.DeckRules();
    const int count = int(mPickedCards.size());
    mStats->Show(mPickedCards, all, count < rules.MinDeckSize || count > rules.MaxDeckSize);
}

void cmpDraftCardPoolPopup::ShowTimeLeft(std::int64_t seconds) {
    constexpr std::uint32_t LOW_TIME_FONT_COLOUR = 0xFF2020, LOW_TIME_FONT_STROKE = 0x3A0000;
    constexpr int SOON = 10;
    constexpr double POPS_TO = 48, SHRINKS_TO = 30, SECONDS = .25;
    const bool isLow = seconds > 0 && seconds < SOON;
    const std::uint32_t colour = isLow ? LOW_TIME_FONT_COLOUR : Look::GetQuorvanFontColor("MYSTICAL");
    cmpCardPoolPopup::ShowTimeLeft(seconds);
    if (mTimeLabel->Label().Colour() != colour)
        mTimeLabel->SetLook({"KelmScot", colour, {cKivoConstants::GetTextOutlineFilter(isLow ? LOW_TIME_FONT_STROKE : Look::GetQuorvanStrokeColor("MYSTICAL"))}}, TIME_SIZE);
    if (isLow) mTimeLabel->Label().PopText(Scale(POPS_TO), Scale(SHRINKS_TO), SECONDS);
}

// ---- packs

void cmpDraftCardPoolPopup::Deal(const cOffer& offer) {
    mOffer = offer;
    mSelectedIndex = mPickedCardId = NONE;
    mWaiting->visible = false;
    ShowPackNumber("popup_draft_card_pool_popup_packs_text", offer.PackNumber, offer.NumberOfPacks);
    mPack = ui::New<cmpDealtPack>(offer.Cards, offer.PackDefId);
    mMainContainer->Add(mPack, 0);
    for (std::size_t i = 0; i < mPack->Cards().size(); ++i) {
        cmpStaticCard& card = *mPack->Cards()[i];
        card.MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
        card.name = "card_" + std::to_string(i);
        card.SetIsButton(true);
        card.SetCustomClickCB([this, index = int(i)](cComponentData&) { CardClicked(index); });
    }
}

void cmpDraftCardPoolPopup::ShowNewPack(const cOffer& offer) {
    constexpr double FROM_LEFT = 1000, DELAY = .1, SECONDS = .5;
    if (CleanedUp()) return;
    if (mPickedCardId == NONE) mPack->Leave();          // the server has gone on without a word
    Deal(offer);
    CountDown();
    for (const auto& card : mPack->Cards()) card->ShowShimmer(), card->ShowHighlight();
    if (!mIsOpen) return mPack->Hide();
    mPack->x = -Scale(FROM_LEFT);
    timer().Animate(mPack, SECONDS).To<&ui::Node::x>(0).Delay(DELAY);
}

// ---- taking a card

void cmpDraftCardPoolPopup::CardClicked(int index) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (mPickedCardId != NONE) return;
    if (index != mSelectedIndex) return Select(index);
    SendPick(mOffer.Cards[std::size_t(index)]);
    Pick(index);
}

void cmpDraftCardPoolPopup::Select(int index) {
    constexpr double TOP = 65, HEIGHT = 64, FONT_SIZE = 18, PULSE = 1.5;
    mSelectedIndex = index;
    discard(mSelectionOverlay);
    for (std::size_t i = 0; i < mPack->Cards().size(); ++i) {
        cmpStaticCard& card = *mPack->Cards()[i];
        const bool isSelected = int(i) == index;
        card.filters = {Look::DropShadow};
        if (isSelected) card.ShowHighlight();
        else card.HideHighlight(), card.filters.insert(card.filters.begin(), Look::ColorFilterSlightlyDark);
    }
    const auto& card = mPack->Cards()[std::size_t(index)];
    mSelectionOverlay = ui::New<cKivoContainer>(card->Width(), Scale(HEIGHT));
    mSelectionOverlay->y = Scale(TOP);
    mSelectionOverlay->pointer = mSelectionOverlay->pointerChildren = false;
    cQuorvansKivoFactory factory(*mSelectionOverlay);
    factory.CreateContainer(0, 0, card->Width(), Scale(HEIGHT));
    factory.CreateRectangle(0, 0, card->Width(), Scale(HEIGHT), {.fillAlpha = .72, .outlineThickness = 0});
    factory.CreateLabelIn({Scale(2), Scale(2), card->Width() - Scale(4), Scale(HEIGHT - 4)}, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE),
        {.maxTextWidth = int(card->Width() - Scale(4)), .text = ReplaceClickText(L("popup_draft_card_pool_popup_click_to_select_text")),
         .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-3)});
    card->AddCardOverlay(mSelectionOverlay);
    timer().Animate(mSelectionOverlay, PULSE).To<&ui::Node::alpha>(0).Ease(ui::ease::SineInOut).Repeat(-1, true);
}

// Only the next pack goes on with the draft, whatever the answer is. It may come when the draft is over and the popup gone.
void cmpDraftCardPoolPopup::SendPick(int card) {
    client().SendSelectDraftCard(card, mOffer.SelectPhase).Then(nullptr, [](int errorId) { return errorId == cQuorvansExceptionDecoder::ERROR_DRAFT_PHASE_OVER; });
}

void cmpDraftCardPoolPopup::Pick(int index) {
    constexpr double REST_STAYS = .25;
    const ui::Ref<cmpStaticCard> card = mPack->Cards()[std::size_t(index)];
    discard(mSelectionOverlay);
    card->HideHighlight();
    card->filters = {Look::DropShadow};
    mPickedCardId = mOffer.Cards[std::size_t(index)];
    mPickedCards.insert(mPickedCards.begin(), mPickedCardId);
    mWaiting->visible = true;
    timer().After(mPack.get(), REST_STAYS, [pack = mPack.get()] { pack->Leave(); });
    if (mIsOpen) return Fly(card);
    card->visible = false;
    Land();
}

// First sideways, then down to the first place of the strip, where the others make room.
void cmpDraftCardPoolPopup::Fly(const ui::Ref<cmpStaticCard>& card) {
    constexpr double SPEED = 1400, ROOM = .25;
    ++mFlying;
    pointerChildren = false;
    timer().KillTweens(card);                           // it may still be on its way out of the pack
    const double x = card->x + mPack->x;
    mMainContainer->Add(card);
    card->scaleX = card->scaleY = 1;
    card->visible = true;
    card->x = x;
    mStrip->SetCurrentPage(0);
    mPreviousPage->visible = mNextPage->visible = false;
    const double across = std::abs(Scale(STRIP_X) - card->x) / Scale(SPEED), down = std::abs(Scale(STRIP_Y) - card->y) / Scale(SPEED);
    timer().Animate(card, across).To<&ui::Node::x>(Scale(STRIP_X)).Ease(ui::ease::Linear);
    timer().Animate(mStrip, ROOM).To<&ui::Node::x>(Scale(STRIP_X + STRIP_GAP) + rdrOwnedCard::RDR_WIDTH).Delay(across);
    timer().Animate(card, down).To<&ui::Node::y>(Scale(STRIP_Y)).Ease(ui::ease::Linear).Delay(across).Done(Bind([this, flying = card.get()] {
        const ui::Ref<cmpStaticCard> landed = flying;
        --mFlying;
        Land();
        landed->Remove();
        landed->CleanUp();
    }));
}

void cmpDraftCardPoolPopup::Land() {
    const std::vector<cKivoRow>& rows = *mStrip->Data();
    timer().KillTweens(mStrip);
    mStrip->x = Scale(STRIP_X);
    while (rows.size() + std::size_t(mFlying) < mPickedCards.size()) mStrip->AddNewDataToFront(RowOf(mPickedCards[mPickedCards.size() - rows.size() - 1]));
    ShowStats();
    if (mIsOpen && mFlying == 0) pointerChildren = true;
}

void cmpDraftCardPoolPopup::ForceSelectCard(int card) {
    if (CleanedUp()) return;
    if (mPickedCardId != NONE) return Replace(card);
    const auto place = std::ranges::find(mOffer.Cards, card);
    const auto index = std::size_t(place - mOffer.Cards.begin());
    if (index >= mPack->Cards().size()) return;
    if (mIsOpen && int(index) != mSelectedIndex) Select(int(index));
    Pick(int(index));
}

void cmpDraftCardPoolPopup::Replace(int card) {
    if (card == mPickedCardId || !std::ranges::count(mOffer.Cards, card)) return;
    mPickedCardId = mPickedCards.front() = card;
    if (mStrip->Data()->size() < mPickedCards.size()) return;           // it is still on its way there
    mStrip->Data()->front() = RowOf(card);
    mStrip->ApplyFilterAndSortFunctions(true);
    ShowStats();
}
