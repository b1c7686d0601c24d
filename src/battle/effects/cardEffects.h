// What cards and hero abilities leave behind for a while.
#pragma once
#include "effects/cGlobalEffect.h"

// Changes what cards cost its side. A matching card spends a use even when it was too cheap to be reduced.
struct cGlobalEffectCostReducer final : cPlainEffect<cGlobalEffectCostReducer> {
    struct cWhich {
        int Amount;                                      // negative makes cards cheaper
        int Uses = -1;                                   // -1: unlimited
        cQuorvans Quorvans = ALL_QUORVANS;
        cCardTypes Types = ALL_CARD_TYPES;
        int MinManaCost = -1;                            // printed; cheaper cards are not reduced
        int CardId = -1;
    } Which;
    cGlobalEffectCostReducer(int turns, eTeam team, cWhich which) : cPlainEffect(turns, team), Which(which) {}
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override;
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override;
private:
    bool Matches(const cCardDef& card, eTeam team) const;
};

// A pair of companion spells: the one played after the other makes the opponent discard, or draws a card.
struct cGlobalEffectPlayedTreat final : cPlainEffect<cGlobalEffectPlayedTreat> {
    using cPlainEffect::cPlainEffect;
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override;
};
struct cGlobalEffectPlayedTrick final : cPlainEffect<cGlobalEffectPlayedTrick> {
    using cPlainEffect::cPlainEffect;
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override;
};

// Each spell of these factions that its side plays hits the enemy hero.
struct cGlobalEffectShockOnPlay final : cPlainEffect<cGlobalEffectShockOnPlay> {
    int Amount;
    cQuorvans Quorvans;
    cGlobalEffectShockOnPlay(int turns, eTeam team, int amount, cQuorvans quorvans = ALL_QUORVANS)
        : cPlainEffect(turns, team), Amount(amount), Quorvans(quorvans) {}
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override;
};

// The next creature of these factions that enters its side gains an ability for good.
struct cGlobalEffectBuffNextCreature final : cPlainEffect<cGlobalEffectBuffNextCreature> {
    eAbilities Ability;
    int Amount;
    cQuorvans Quorvans;
    bool mUsed = false;
    cGlobalEffectBuffNextCreature(eTeam team, eAbilities ability, int amount, cQuorvans quorvans = ALL_QUORVANS)
        : cPlainEffect(1, team), Ability(ability), Amount(amount), Quorvans(quorvans) {}
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override;
};

// The first spell that its side plays brings a copy of itself from the deck.
struct cGlobalEffectPlayedSpellLink final : cPlainEffect<cGlobalEffectPlayedSpellLink> {
    bool mUsed = false;
    using cPlainEffect::cPlainEffect;
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override;
};

// At the end of each turn, the side whose turn it was switches hands with the target.
struct cGlobalEffectSwitchHandsEOT final : cPlainEffect<cGlobalEffectSwitchHandsEOT> {
    eTeam TargetTeam;
    cGlobalEffectSwitchHandsEOT(int turns, eTeam team, eTeam target) : cPlainEffect(turns, team), TargetTeam(target) {}
    void Effect_ThisEndTurn(eTeam team, double turn) override;
};
