// Cards on their way between a side's piles, and from its deck straight into play.
#pragma once
#include "commands/slots.h"

struct cCommandPlayerDiscardCard {
    int HandIndex;                                       // -1: a random card; one draw, also from an empty hand
    eTeam Team;
    bool Banish = false;
    int Execute(cCardBattle& battle) const;              // the card's id, or -1
};

struct cCommandPlayerAddCardToHand {
    int DefId;
    eTeam Team;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerDrawCard {
    int NumCards;
    eTeam Team;
    bool FromOpponent = false;                           // from the other side's deck
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerAddCardToDeck {
    int DefId;
    eTeam Team;
    eDeckPosition Position;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerSearchDeckForCard {                 // the lowest match goes to the hand
    eTeam Team;
    cCardSearch Search = {};
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerPlayCreatureFromDeck {              // the highest match; without an empty slot it is lost
    cSlotPos At;                                         // a slot of -1: a random empty one
    cQuorvans Quorvans = ALL_QUORVANS;
    int MinMana = 0, MaxMana = 99, DefId = -1;
    bool RunEnterEffect = true;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerPlayGearFromDeck {                  // the lowest match
    eTeam Team;
    cQuorvans Quorvans = ALL_QUORVANS;
    int MinMana = 0, MaxMana = 99;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerSwitchHands {
    eTeam Target, Source;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerMill {                              // from the top of the deck to the discard pile
    eTeam Team;
    int Amount;
    bool IsCopy = false;                                 // an answer to a mill: nobody hears of it
    std::vector<int> Execute(cCardBattle& battle) const; // their ids, the former top first
};

struct cCommandPlayerRemoveCardsFromDiscardPile {        // to a hand, else to a deck, else to the banish list
    eTeam Team;
    int Amount;
    eTeam ToHandOf = eTeam::None, ToDeckOf = eTeam::None;
    eDeckPosition Position = POSITION_TOP;
    bool Random = false;                                 // else the latest first
    std::vector<int> Execute(cCardBattle& battle) const; // their ids, in the order taken
};

struct cCommandPlayerSearchDiscardForCard {
    eTeam Team;
    cCardTypes Types = ALL_CARD_TYPES;
    cQuorvans Quorvans = ALL_QUORVANS;
    int DefId = -1;                                      // a given id alone decides
    bool Banish = false;                                 // what is found
    int Limit = 99;
    std::vector<int> Execute(cCardBattle& battle) const; // the matching ids, the oldest first
};
