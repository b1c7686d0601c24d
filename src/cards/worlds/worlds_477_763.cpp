#include "shapes.h"

namespace {

// The healthier hero gives 1 health to the other.
RULE_CLASS(cWorldInst477, cTurnWorld) {
    void Act(eTeam) override {
        const int difference = Battle().Hero(eTeam::T0).Health - Battle().Hero(eTeam::T1).Health;
        if (difference == 0) return;
        const eTeam healthier = difference > 0 ? eTeam::T0 : eTeam::T1;
        HitHero(1, UNAVOIDABLE, healthier);
        HealHero(1, otherTeam(healthier));
    }
};

RULE_CLASS(cWorldInst504, cTurnWorld) {
    void Act(eTeam starting) override {
        Mill(1, starting);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cWorldInst508, cWorldInst) {
    bool Condition_CanHeroHeal(eTeam) const override { return false; }
};

// Each side takes the card that the other discarded last.
RULE_CLASS(cWorldInst531, cTurnWorld) {
    void Act(eTeam starting) override {
        auto& pile = Battle().Player(otherTeam(starting)).DiscardPile;
        if (pile.empty()) return;
        AddToHand(takeFrom(pile, pile.size() - 1), starting);
        NotifyUsedTurnEffect();
    }
};

// Five places that favour one faction over its rival: whoever enters feels it.
struct cRivalryWorld : cWorldInst {
    cRivalryWorld(eQuorvans favoured, eQuorvans rival) : mFavoured(favoured), mRival(rival) {}
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Quorvan == mFavoured) Favour(creature, at);
        else if (creature.Quorvan == mRival) Trouble(creature, at);
        else return;
        NotifyUsedTurnEffect();
    }
    virtual void Favour(cCreatureInst& creature, cSlotPos at) = 0;
    virtual void Trouble(cCreatureInst& creature, cSlotPos at) = 0;

private:
    const eQuorvans mFavoured, mRival;
};
RULE_CLASS(cWorldInst555, cRivalryWorld) {
    cWorldInst555() : cRivalryWorld(ALCHEMY, ANCIENT) {}
    void Favour(cCreatureInst&, cSlotPos at) override { giveRandomKeyword(*this, at); }
    void Trouble(cCreatureInst&, cSlotPos at) override { manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Source = this}); }
};
RULE_CLASS(cWorldInst578, cRivalryWorld) {
    cWorldInst578() : cRivalryWorld(ANCIENT, ALCHEMY) {}
    void Favour(cCreatureInst& creature, cSlotPos at) override { Strike(creature, {otherTeam(at.Team), at.Slot}); }
    void Trouble(cCreatureInst& creature, cSlotPos at) override { Strike(creature, at); }
    static void Strike(const cCreatureInst& striker, cSlotPos at) {
        manager().Execute(cCommandSlotDamageTarget{.Source = &striker, .Amount = 1, .DamageType = PHYSICAL, .Targets = at});
    }
};
RULE_CLASS(cWorldInst624, cRivalryWorld) {
    cWorldInst624() : cRivalryWorld(ELEMENTAL, MYSTICAL) {}
    void Favour(cCreatureInst&, cSlotPos at) override { HitSlots(1, MAGICAL, {RANDOMFROMTEAM, otherTeam(at.Team)}); }
    void Trouble(cCreatureInst&, cSlotPos at) override { AddMana(-1, at.Team); }
};
RULE_CLASS(cWorldInst647, cRivalryWorld) {
    cWorldInst647() : cRivalryWorld(LIGHT, DARK) {}
    void Favour(cCreatureInst&, cSlotPos at) override { HealHero(1, at.Team); }
    void Trouble(cCreatureInst&, cSlotPos at) override { HealHero(1, otherTeam(at.Team)); }
};
RULE_CLASS(cWorldInst670, cRivalryWorld) {
    cWorldInst670() : cRivalryWorld(DARK, LIGHT) {}
    void Favour(cCreatureInst& creature, cSlotPos at) override { manager().Execute(cCommandHeroDamage{&creature, 1, UNAVOIDABLE, otherTeam(at.Team)}); }
    void Trouble(cCreatureInst& creature, cSlotPos at) override { manager().Execute(cCommandHeroDamage{&creature, 1, UNAVOIDABLE, at.Team}); }
};

RULE_CLASS(cWorldInst601, cWorldInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam) const override { return card.Quorvan == MYSTICAL ? -1 : card.Quorvan == ELEMENTAL ? 1 : 0; }
};

// Everybody is stronger among their kin, friend or foe.
RULE_CLASS(cWorldInst675, cWorldInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != ATTACK || creature.Subtypes->empty()) return 0;
        return int(std::ranges::count_if(Battle().CreatureSlotMgr.GetAllSlots(), [&](const cCreatureSlotInst& slot) {
            return slot.HasLiving() && slot.At != creature.Here() && shareSubtype(*slot.Creature()->Subtypes, *creature.Subtypes);
        }));
    }
};

// At the end of its turn, each side plays a creature or gear from its deck for nothing, if that costs no more than the
// turn's number.
RULE_CLASS(cWorldInst676, cWorldInst) {
    void Effect_ThisEndTurn(eTeam team, double turn) override {
        std::vector<eCardType> kinds;
        const bool hasRoom = !EmptySlots(team).empty();
        for (int id : Battle().Player(team).Deck) {
            const cCardDef& card = cardOf(id);
            const bool isWanted = (card.CardType == eCardType::CREATURE && hasRoom) || card.CardType == eCardType::GEAR;
            if (isWanted && card.ManaCost <= turn && std::ranges::find(kinds, card.CardType) == kinds.end()) kinds.push_back(card.CardType);
        }
        const auto kind = PickOne(kinds);
        if (!kind) return;
        if (*kind == eCardType::CREATURE) manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = {team, -1}, .MaxMana = int(turn)});
        else manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = team, .MaxMana = int(turn)});
        NotifyUsedTurnEffect();
    }
};

// Nobody has one of the keywords.
template<eAbilities Missing> struct cWorldWithout : cWorldInst {
    int Modifier_CreatureAbility(const cCreatureInst&, eAbilities name) const override { return name == Missing ? -99 : 0; }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst&, cAbilityBuffInst& buff) override { if (buff.Ability == Missing) buff.Amount = 0; }
};
RULE_CLASS(cWorldInst692, cWorldWithout<HASTE>) {};
RULE_CLASS(cWorldInst694, cWorldWithout<FLYING>) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return creature.IsAlive ? cWorldWithout::Modifier_CreatureAbility(creature, name) : 0; }
};

// Whoever starts a turn with forty discarded cards wins.
RULE_CLASS(cWorldInst763, cTurnWorld) {
    void Act(eTeam starting) override {
        if (Battle().Player(starting).DiscardPile.size() < 40) return;
        manager().Execute(cCommandWinGame{starting});
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(worlds_477_763)
