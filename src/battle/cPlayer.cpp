// A side's piles, draws and counters. Selection, casting and the use of abilities are in casting.cpp.
#include "cBattleMgr.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cMersenneTwister.h"
#include "cWorldMapNode.h"

namespace {

constexpr int OPENING_HAND = 3;

std::string lowerCase(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    return text;
}

// The cards that a challenge of the campaign puts into the opponent's opening hand.
const std::vector<int>* enemyOpeningHand(const cBattleData& data) {
    if (data.BattleType != eBattleType::WORLD_MAP) return nullptr;
    const cWorldMapNode* const node = static_cast<const cWorldMapBattleData&>(data).NodeDef;
    const auto* const battle = node ? node->Data<cNodeBattleData>() : nullptr;
    return battle && battle->ChallengeData && battle->ChallengeData->StartingState ? &battle->ChallengeData->StartingState->EnemyOpeningHand : nullptr;
}

} // namespace

cHeroInst& cPlayer::Hero() const { return manager().CurrentBattle().Hero(Team); }

void cPlayer::PreGameSetup(const cBattleData& data) {
    const cCardBattle& battle = manager().CurrentBattle();
    const bool isMine = Team == cBattleMgr::MY_TEAM;
    const bool keepsItsOrder = !isMine && data.BattleType == eBattleType::WORLD_MAP && battle.InTutorial();
    if (isMine && data.TutorialPlayerDeck) {
        Deck = *data.TutorialPlayerDeck;
    } else if (!keepsItsOrder) {
        const auto seed = std::int32_t(std::uint32_t(data.StartSeed) + std::uint32_t(Team));
        Deck = ShuffleArrayWithSeed({Deck.begin(), Deck.end()}, seed);
    }
    if (!isMine)
        if (const auto* const cards = enemyOpeningHand(data)) Deck.insert(Deck.end(), cards->begin(), cards->end());
    Hand.clear();
    for (int i = 0; i < OPENING_HAND; ++i) DrawCard(true);
}

// ------------------------------------------------------------------ hand and piles
void cPlayer::DrawCard(bool silent, bool fromOpponent) {
    cCardBattle& battle = manager().CurrentBattle();
    cList<int>& source = fromOpponent ? battle.Player(otherTeam(Team)).Deck : Deck;
    if (source.empty()) {
        const bool isSpared = battle.BattleType() == eBattleType::WORLD_MAP && battle.InTutorial();
        if (cConstants::FEATURE_ENABLED_DECK_OUT && !silent && !isSpared) mDeckedOut = true;
        return;
    }
    Hand.push_back(source.back());
    source.pop_back();
    if (battle.Stats() && Team == cBattleMgr::MY_TEAM) {
        // The opening hand is drawn before there are heroes.
        const cDeckDef& deck = battle.Data().PlayerDeck;
        battle.Stats()->UpdateHeroStat(deck.HeroId, "CARDS_DRAWN", 1);
        battle.Stats()->AddPlayerStatistic("CARDS_DRAWN", 1);
    }
    if (!silent) manager().Notify_PlayerCardDrawn(Team);
    CheckForFullHand();
    if (!silent) ++StatCardsDrawnThisTurn;
    ++StatDrawnCardsCount;
}

void cPlayer::CheckForFullHand() {
    if (int(Hand.size()) <= cConstants::MAX_HAND_SIZE) return;
    const int oldest = Hand.front();
    DiscardPile.push_back(oldest);
    Hand.erase(Hand.begin());
    manager().Notify_PlayerDiscard(Team, cGlobals::GameData->GetCardDef(oldest));
}

void cPlayer::AddCardBackToHand(int cardId) {
    Hand.push_back(cardId);
    CheckForFullHand();
}

int cPlayer::DiscardCard(int handIndex, bool banish) {
    if (handIndex < 0 || std::size_t(handIndex) >= Hand.size()) return -1;
    DeSelectCardAndAbility();
    const int card = Hand[std::size_t(handIndex)];
    Hand.erase(Hand.begin() + handIndex);                // before anybody hears of it and empties the hand
    (banish ? BanishList : DiscardPile).push_back(card);
    if (!banish) manager().Notify_PlayerDiscard(Team, cGlobals::GameData->GetCardDef(card));
    return card;
}

bool cCardSearch::Matches(const cCardDef& card) const {
    const auto hasSubtype = [&](const std::string& subtype) {
        return std::find(card.Subtypes->begin(), card.Subtypes->end(), lowerCase(subtype)) != card.Subtypes->end();
    };
    return contains(Types, card.CardType) && contains(Quorvans, card.Quorvan) && (DefId == -1 || DefId == card.DefId)
        && (Subtypes.empty() || std::any_of(Subtypes.begin(), Subtypes.end(), hasSubtype)) && (ExcludeDefId == -1 || ExcludeDefId != card.DefId)
        && (SpecificManaCost == -1 || SpecificManaCost == card.ManaCost) && (MinMana == -1 || card.ManaCost >= MinMana)
        && (MaxMana == -1 || card.ManaCost <= MaxMana);
}

void cPlayer::SearchForCard(const cCardSearch& search) {
    const auto found = std::find_if(Deck.begin(), Deck.end(), [&](int id) { return search.Matches(cGlobals::GameData->GetCardDef(id)); });
    if (found == Deck.end()) return;
    Hand.push_back(*found);
    Deck.erase(found);
    manager().Notify_PlayerCardDrawn(Team);
    CheckForFullHand();
}

bool cPlayer::IsDead() const { return !Hero().IsAlive() || mDeckedOut || mLostGame; }

// ------------------------------------------------------------------ counters
void cPlayer::ResetTurnStats() {
    StatCardsCastThisTurn = StatCardsDrawnThisTurn = StatDamageDoneThisTurn = StatCreaturesDiedThisTurn = 0;
    StatTotalCreaturesHealAmountThisTurn = 0;
    CardsPlayedThisTurn.clear();
}

void cPlayer::EndTurn() { StatMaxCreaturesDiedInATurn = std::max(StatMaxCreaturesDiedInATurn, StatCreaturesDiedThisTurn); }

void cPlayer::UpdateArenaQuestMasteryValues() {
    const cDefDataMgr& definitions = *cGlobals::GameData;
    if (StatCardsDrawnThisTurn >= definitions.ArenaQuestDrawMasteryMinValue) ++ArenaQuestDrawMasteryValue;
    if (Hero().StatTurnManaGained >= definitions.ArenaQuestManaMasteryMinValue) ++ArenaQuestManaMasteryValue;
}

void cPlayer::CloneFrom(const cPlayer& from) {
    Team = from.Team;
    Control = from.Control;
    Deck = from.Deck;
    Hand = from.Hand;
    DiscardPile = from.DiscardPile;
    BanishList = from.BanishList;
    CardsPlayedThisTurn = from.CardsPlayedThisTurn;
    SelectedCard = from.SelectedCard;
    SelectedCardHandIndex = from.SelectedCardHandIndex;
    mDeckedOut = from.mDeckedOut;
    mLostGame = from.mLostGame;
}
