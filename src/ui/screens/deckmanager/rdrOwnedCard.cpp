#include "rdrOwnedCard.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cLadderRules.h"
#include "cardface/cDynamicCardCache.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

// ---- what the deck says to it

int rOwnedCardData::Spare() const {
    return player().NumberOfCardOwnedUnused(CardDefId, *CurrentDeck, TournamentCardData.get());
}

// Both pictures of a card count as the same card here.
static std::ptrdiff_t copiesIn(const std::vector<int>& cards, int id) {
    constexpr int SECOND_PICTURE = 5000;
    return std::ranges::count_if(cards, [id](int card) { return card == id || std::abs(card - id) == SECOND_PICTURE; });
}

std::string rOwnedCardData::ReasonAgainst() const {
    const cCardDef& card = game().GetCardDef(CardDefId);
    const cDeckDef& deck = *CurrentDeck;
    if (card.Quorvan == opposingQuorvan(game().GetHeroDef(deck.HeroId).Quorvan)) return "deck_manager_card_disabled_opposing_quorvan";
    const bool isThere = std::ranges::count(deck.Deck, CardDefId) + std::ranges::count(deck.Sideboard, CardDefId) > 0;
    if (card.Rarity == eRarities::LEGENDARY && isThere && !player().IsAdmin())
        return "deck_manager_card_disabled_duplicate_legendary";
    if (deck.EnrolledLadderId != -1) {
        const cDeckRules& rules = cLadderRules::GetLadderRules(deck.EnrolledLadderId).DeckRules;
        return rules.IsCardValid(CardDefId, deck.Deck, deck.HeroId, true).IsValid() ? "" : "deck_manager_card_disabled_ladder_rules";
    }
    const int most = DeckRules ? DeckRules->MaxCopiesOfSingleCard : -1;
    const bool isFull = most != -1 && copiesIn(deck.Deck, CardDefId) + copiesIn(deck.Sideboard, CardDefId) >= most;
    return isFull ? "deck_manager_card_disabled_too_many" : "";
}

// ---- the tile

rdrOwnedCard::rdrOwnedCard(cRendererArgs args) : rdrCard(std::move(args)) {
    constexpr double TOOLTIP_TOP = 100;
    SetCustomClickCB(nullptr);                          // the card's area hears the pointer, not what lies around it
    SetCustomMouseOverCB(nullptr);
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    mBack = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(RDR_WIDTH, RDR_HEIGHT), {.mouseChildren = false, .mouseEnabled = false});
    mCardArea = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(RDR_WIDTH, RDR_HEIGHT), {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mCardArea->SetIsButton(true);
    mCardArea->SetCustomClickCB([this](cComponentData&) { CardClickedCB(); });
    mCardArea->SetCustomMouseOverCB([this](cComponentData&) { MouseOverComponentCB(); });
    mCardArea->SetCustomMouseOutCB([this](cComponentData&) { MouseOutComponentCB(); });
    mCardArea->ForceTooltipPosition(Scale((cConstants::GAME_WIDTH - cmpCardTooltip::WIDTH) / 2.), Scale(TOOLTIP_TOP));
    mCardArea->SetTooltipDelay(Look::TOOLTIP_CARD_DELAY);
    mCard = mCardArea->Add(cGlobals::DynamicCardCache->GetCachedDynamicCard(CARD_SCALE_MEDIUM));
    mCopies = mCardArea->Add(mUiFactory.CreateLabelWithStyle(Scale(8), 0, Look::LabelStyleHeaderKomika, Scale(22)));

    mRefusal = mUiFactory.AddComponent(Scale(8), Scale(65), ui::New<cmpRefusal>());
    Update();
}

void rdrOwnedCard::CleanUp() {
    cGlobals::DynamicCardCache->ReturnDynamicCardToCache(std::exchange(mCard, nullptr));
    rdrCard::CleanUp();
}

void rdrOwnedCard::UpdateData(const cKivoRow& row) {
    rdrCard::UpdateData(row);
    visible = row != nullptr;
    mCardArea->SetTooltip(nullptr);
    CardDef = nullptr;
    Update();
}

void rdrOwnedCard::Redraw() {
    rdrCard::Redraw();
    Update();
}

void rdrOwnedCard::Update() {
    if (!Row() || !mCard) return;
    CardDef = &game().GetCardDef(Row()->CardDefId);
    if (mCard->CardDef() != CardDef) mCard->UpdateCard(*CardDef, {.PlayerData = cGlobals::PlayerDataMgr.get()});
    const int spare = Row()->Spare();
    ShowBadge(spare > 1 ? "x" + std::to_string(spare) : "", COLOUR_OF_COPIES);
    const std::string reason = Row()->ReasonAgainst();
    mCardArea->SetEnabled(reason.empty());
    mRefusal->Show(reason);
}

void rdrOwnedCard::ShowBadge(const std::string& text, std::uint32_t colour) {
    mCopies->visible = !text.empty();
    mCopies->SetText(text);
    mCopies->SetColour(colour);
    mCopies->y = mCard->NameBottom();
}

void rdrOwnedCard::CardClickedCB() {
    const ui::Ref<rdrOwnedCard> hold = this;            // the scene may build the list anew
    if (const auto clicked = mMouseClickRendererCB; clicked && ComponentData) {
        const auto data = ComponentData;
        clicked(*data);
    }
}

void rdrOwnedCard::MouseOverComponentCB() {
    if (mCardArea->Tooltip() || !CardDef) return;
    mCardArea->SetTooltip(ui::New<cmpCardTooltip>(CardDef->DefId, false, eTeam::None, Row()->IsFoil, Row()->IsLimitedEdition));
}
