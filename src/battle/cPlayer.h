// One side of a battle: its cards, what it has selected, and how it casts cards and uses its hero's abilities.
#pragma once
#include "cBattleMemory.h"
#include "cCardDef.h"
#include "iPlayerAI.h"
#include <memory>

class cCreatureSlotInst;
struct cBattleData;
struct cGearInst;
struct cHeroAbility;
struct cHeroInst;
struct cSpellInst;

enum class eControl : std::uint8_t { NO_INTERACTION, FULL_AI_CONTROL, REMOTE_CONTROL };     // the local player, the computer, a peer

enum class eDeckPosition : std::uint8_t { POSITION_BOTTOM, POSITION_TOP, POSITION_RANDOM };
using enum eDeckPosition;

// What a deck is searched for; the defaults accept every card.
struct cCardSearch {
    cCardTypes Types = ALL_CARD_TYPES;
    cQuorvans Quorvans = ALL_QUORVANS;
    std::vector<std::string> Subtypes = {};              // any of them, in any case
    int DefId = -1, ExcludeDefId = -1;
    int SpecificManaCost = -1, MinMana = -1, MaxMana = -1;      // printed costs, both ends included
    bool Matches(const cCardDef& card) const;
};

class cPlayer {
public:
    eTeam Team = eTeam::None;
    eControl Control = eControl::NO_INTERACTION;
    bool IsOriginal = false;                             // without it there are no sounds, tips and statistics
    cHeroInst& Hero() const;

    // ---- the piles, lists of card ids; cards may read and change them as they are
    cList<int> Deck;                                     // the last one is the top
    cList<int> Hand;                                     // the oldest first; at most five
    cList<int> DiscardPile, BanishList;                  // the oldest first
    cList<const cCardDef*> CardsPlayedThisTurn;

    void PreGameSetup(const cBattleData& data);          // shuffles, and draws the opening hand
    void DrawCard(bool silent = false, bool fromOpponent = false);      // an empty deck loses the game unless silent
    void AddCardBackToHand(int cardId);                  // as every new card in hand: the oldest of six is discarded
    int DiscardCard(int handIndex, bool banish = false); // its id, or -1 for an index outside the hand
    void SearchForCard(const cCardSearch& search);       // the lowest match of the deck goes to the hand
    int CardsLeftInDeck() const { return int(Deck.size()); }

    bool IsDead() const;
    bool DeckedOut() const { return mDeckedOut; }
    void SetLostGame() { mLostGame = true; }

    // ---- selection. An action selects its card or ability first, and clears the selection afterwards.
    const cCardDef* SelectedCard = nullptr;
    int SelectedCardHandIndex = -1, SelectedHeroAbility = -1;
    cSpellInst* SelectedSpellInst = nullptr;             // answers where the selected spell may be aimed
    void SelectCard(const cCardDef& card, int handIndex);
    void SelectHeroAbility(int index);
    void DeSelectCard();
    void DeSelectCardAndAbility();
    bool IsInCastMode() const { return mIsInCastMode || IsAIControlled(); }     // the screen takes targets only then
    void SetCastMode(bool on) { mIsInCastMode = on; }

    // ---- casting. Each tests everything itself; false changes nothing.
    bool CanCastSelectedCard() const;
    bool CastCreatureCard(cCreatureSlotInst& slot, bool checkOnly = false);
    bool CastGearCard();
    bool CastWorldCard();
    bool CastNoTargetSpellCard();
    bool CastCorpseTargetSpell(cCreatureSlotInst& slot);
    bool CastCreatureTargetSpell(cCreatureSlotInst& slot);
    bool CastCreatureSlotTargetSpell(cCreatureSlotInst& slot);
    bool CastAOESlotTargetSpell(cCreatureSlotInst& slot);
    bool CastGearTargetSpell(cGearInst& gear);
    bool CastHeroTargetSpell(eTeam team);
    bool CastHeroAbilityTargetSpell(cHeroAbility& target);

    // ---- hero abilities, of the selected one; each tests everything itself too
    bool UseNoTargetHeroAbility(int index);
    bool UseCreatureSlotTargetHeroAbility(cCreatureSlotInst& slot);
    bool UseCreatureTargetHeroAbility(cCreatureSlotInst& slot);
    bool UseCorpseTargetHeroAbility(cCreatureSlotInst& slot);
    bool UseHeroTargetHeroAbility(eTeam team);
    bool UseGearTargetHeroAbility(cGearInst& gear);
    bool UseHeroAbilityTargetHeroAbility(cHeroAbility& target);

    // ---- the computer opponent; null for everybody else and on clones
    std::unique_ptr<iPlayerAI> AI;
    bool IsAIControlled() const { return Control == eControl::FULL_AI_CONTROL; }

    // ---- counters
    int StatCardsCastThisTurn = 0, StatCardsDrawnThisTurn = 0, StatDamageDoneThisTurn = 0, StatCreaturesDiedThisTurn = 0;
    int StatTotalCreaturesHealAmountThisTurn = 0;
    int StatDrawnCardsCount = 0, StatTotalCreaturesDied = 0, StatMaxCreaturesDiedInATurn = 0, StatTotalCreaturesHealAmount = 0;
    int StatTotalCorpsesRemoved = 0, StatHeroAbilitiesUsed = 0, ArenaQuestDrawMasteryValue = 0, ArenaQuestManaMasteryValue = 0;
    std::vector<int> StatPlayedCards;                    // ids, in casting order
    void ResetTurnStats();
    void EndTurn();
    void UpdateArenaQuestMasteryValues();

    void CloneFrom(const cPlayer& from);                 // counters start anew

private:
    void CheckForFullHand();
    void PayAndRemoveSelectedCard();
    template<class Test, class Act> bool CastSpell(Test&& mayBeCast, Act&& act);
    template<class Test, class Act> bool UseSelectedAbility(Test&& mayBeUsed, Act&& act);
    void UseHeroAbility(cHeroAbility& ability);
    bool mDeckedOut = false, mLostGame = false, mIsInCastMode = false;
};
