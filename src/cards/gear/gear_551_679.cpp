/*
 * Rules for a further range of gear, two families of which share a base class. cDevotionGear
 * watches the cards played and calls Reward at most once a turn, while cWelcomingGear gives a
 * fixed gift to each entering creature that its IsWelcome accepts; the derived classes supply just
 * the numbers and that one method. The remaining gear stands alone, acting each turn in Act or
 * reacting to entries, deaths and targeting. Whatever changes in battle is handed on in
 * CopyOwnState, and a class that adds state to a base with its own must call the base's version as
 * well.
 */
#include "shapes.h"

namespace {

// Constructs may attack at once, and go to pieces a little when the turn ends.
RULE_CLASS(cGearInst551, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team != Own() || !creature.HasSubtype("construct")) return;
        // Keeps the instance id and not a pointer, since the creature may be gone by the end of
        // the turn.
        mHurried.push_back(creature.InstId);
        NotifyUsedTurnEffect();
        Give({{HASTE, 1}}, at);
    }
    void Effect_ThisEndTurn(eTeam team, double) override {
        if (team != Own() || mHurried.empty()) return;
        // The exchange empties mHurried before the first hit, so each construct pays once, and a
        // construct that enters while the hits are being dealt cannot disturb the loop.
        for (int id : std::exchange(mHurried, {})) {
            const int damage{Random(0, 2)};
            // The id finds nobody if the creature has left play, and then the damage already
            // rolled is dropped. A roll of 0 is passed on like the others.
            if (const cCreatureInst* creature = Battle().CreatureSlotMgr.GetCreatureByInstId(id)) HitSlots(damage, PHYSICAL, creature->Here());
        }
        NotifyUsedTurnEffect();
    }
    // The ids must go along, or the constructs in a copied battle would escape their damage at the
    // end of the turn.
    void CopyOwnState(const cBattleObjects& from) override { mHurried = static_cast<const cGearInst551&>(from).mHurried; }
    cList<int> mHurried;                                 // their instance ids
};

// Each alchemical creature of its side may find health or mana, and a dwarf a charge.
RULE_CLASS(cGearInst552, cTurnGear) {
    void Act() override {
        // Both counts are taken before anything is handed out, so the effects below cannot change
        // the number of rolls.
        const int workers = Count(Own(), setOf({ALCHEMY})), dwarves = Count(Own(), "dwarf");
        for (int i = 0; i < workers; ++i) {
            // Two draws for each worker: of the four outcomes one is mana, one is health and two
            // are nothing. With 4 workers that is about 1 mana and 1 health a turn.
            const int isMana{Random(0, 1)};
            const int found{Random(0, 1)};
            if (found && isMana) AddMana(1, Own());
            if (found && !isMana) HealHero(1, Own());
        }
        // Having a dwarf matters, not how many: three dwarves still get one roll for one charge.
        if (dwarves > 0) {
            const int found{Random(0, 1)};
            if (found) AddRandomCharge(1, Own());
        }
        NotifyUsedTurnEffect();
    }
};

// Whoever enters its side gains a random keyword, and an alchemical creature brings a charge.
RULE_CLASS(cGearInst553, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team != Own()) return;
        giveRandomKeyword(*this, at);
        // The keyword goes to whoever entered, but the charge comes on top for ALCHEMY alone.
        if (creature.Quorvan == ALCHEMY) AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Rewards its side once a turn for playing a number of cards of one faction.
struct cDevotionGear : cGearInst {
    // The faction and the number of cards are fixed by the derived class and never change, so only
    // mUsed has to be copied.
    cDevotionGear(eQuorvans quorvan, int cards) : mQuorvan(quorvan), mCards(cards) {}
    void Trigger_PlayerPlayedNumCardsFromQuorvan(eTeam team, int count, const cCardDef& card) override {
        // The count must match exactly, so with mCards at 3 the third card earns the reward, and
        // the fourth comes too late.
        if (team != Own() || count != mCards || card.Quorvan != mQuorvan || mUsed) return;
        // Set before Reward runs, so that nothing the reward sets off can earn it a second time in
        // the same turn.
        mUsed = true;
        Reward(card);
        NotifyUsedTurnEffect();
    }
    // Renews the chance at the start of either side's turn. A derived class that overrides this
    // must call it, or its gear would reward only once in the whole battle.
    void Effect_ThisStartTurn(eTeam, double) override { mUsed = false; }
    void CopyOwnState(const cBattleObjects& from) override { mUsed = static_cast<const cDevotionGear&>(from).mUsed; }
    virtual void Reward(const cCardDef& card) = 0;

private:
    const eQuorvans mQuorvan;
    const int mCards;
    bool mUsed = false;
};
RULE_CLASS(cGearInst554, cDevotionGear) {
    cGearInst554() : cDevotionGear(ALCHEMY, 3) {}
    void Reward(const cCardDef&) override { AddCharges(2, Own()); }
};
RULE_CLASS(cGearInst577, cDevotionGear) {
    cGearInst577() : cDevotionGear(ANCIENT, 2) {}
    void Reward(const cCardDef& card) override {
        // The reward comes while the card that earned it is not yet in play, so the team buff
        // below misses that creature. The flag lets Trigger_CreatureEntered make up for it; for
        // any other card type it stays false.
        mIsStillToEnter = card.CardType == eCardType::CREATURE;
        Give({{ATTACKUP, 1}, {HEALTH, 1}}, {TEAM, Own()});
    }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // The team is tested first, so an enemy creature that enters in between does not use up
        // the flag. The exchange clears it, and only one creature gets the late gift.
        if (creature.Team == Own() && std::exchange(mIsStillToEnter, false)) Give({{ATTACKUP, 1}, {HEALTH, 1}}, at);
    }
    void Effect_ThisStartTurn(eTeam team, double turn) override {
        cDevotionGear::Effect_ThisStartTurn(team, turn);
        // Drops a claim that was never redeemed, so that it does not pass to some creature of a
        // later turn.
        mIsStillToEnter = false;
    }
    void CopyOwnState(const cBattleObjects& from) override {
        cDevotionGear::CopyOwnState(from);
        mIsStillToEnter = static_cast<const cGearInst577&>(from).mIsStillToEnter;
    }
    bool mIsStillToEnter = false;                        // the creature that earned the reward, and shall have it too
};
RULE_CLASS(cGearInst600, cDevotionGear) {
    cGearInst600() : cDevotionGear(MYSTICAL, 5) {}
    // Fills the hand up to 5 cards: with 2 in hand it draws 3.
    void Reward(const cCardDef&) override { Draw(5 - int(Battle().Player(Own()).Hand.size()), Own()); }
};
RULE_CLASS(cGearInst623, cDevotionGear) {
    cGearInst623() : cDevotionGear(ELEMENTAL, 2) {}
    void Reward(const cCardDef&) override { HitSlots(2, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()}); }
};
RULE_CLASS(cGearInst646, cDevotionGear) {
    cGearInst646() : cDevotionGear(LIGHT, 3) {}
    void Reward(const cCardDef&) override { HealHero(5, Own()); }
};
RULE_CLASS(cGearInst669, cDevotionGear) {
    cGearInst669() : cDevotionGear(DARK, 3) {}
    void Reward(const cCardDef&) override { HitHero(3, UNAVOIDABLE, Enemy()); }
};

// Goes off when an ancient creature enters.
RULE_CLASS(cGearInst574, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (creature.Team != Own() || creature.Quorvan != ANCIENT) return;
        // A titan makes it 2 damage instead of 1.
        HitHero(creature.HasSubtype("titan") ? 2 : 1, PHYSICAL, Enemy());
        creature.NotifyUsedTurnEffect();
        NotifyUsedTurnEffect();
        // Goes off only once, and leaves last, after the damage and both notices have been sent.
        DestroyMyself();
    }
};

// Welcome some of the creatures that enter their side.
struct cWelcomingGear : cGearInst {
    // The gift is set at construction and stays constant, so this family needs no CopyOwnState.
    explicit cWelcomingGear(cAbilityBuffInst gift) : mGift(gift) {}
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (creature.Team != Own() || !IsWelcome(creature)) return;
        GiveTo(creature, {mGift});
        NotifyUsedTurnEffect();
    }
    // Asked only about creatures of its own side, as the caller has already checked the team.
    virtual bool IsWelcome(const cCreatureInst& creature) const = 0;

private:
    const cAbilityBuffInst mGift;
};
RULE_CLASS(cGearInst575, cWelcomingGear) {
    cGearInst575() : cWelcomingGear({HEALTH, 2}) {}
    bool IsWelcome(const cCreatureInst& creature) const override { return contains(GOOD_ALLIANCE, creature.Quorvan) && creature.ManaCost >= 5; }
};
RULE_CLASS(cGearInst597, cWelcomingGear) {
    cGearInst597() : cWelcomingGear({DUST, 1}) {}
    // Creatures that already have DUST are turned away, so the gift does not add to the dust they
    // bring.
    bool IsWelcome(const cCreatureInst& creature) const override { return creature.Quorvan == MYSTICAL && creature.AbilityValue(DUST) <= 0; }
};
RULE_CLASS(cGearInst620, cWelcomingGear) {
    cGearInst620() : cWelcomingGear({ATTACKUP, 1}) {}
    bool IsWelcome(const cCreatureInst& creature) const override { return creature.Quorvan == ELEMENTAL; }
};

// Finds a dragon. Whoever is mighty enters with fire.
RULE_CLASS(cGearInst576, cGearInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::CREATURE}), .Subtypes = {"dragon"}}});
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        // A cost of exactly 5 is enough. The fire then reaches all enemy creatures and, by a
        // separate call, their hero.
        if (creature.Team != Own() || creature.ManaCost < 5) return;
        HitSlots(1, MAGICAL, {TEAM, Enemy()});
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst598, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        // Reads DUST from the dying creature, whatever the cause of its death.
        if (at.Team != Own() || creature.AbilityValue(DUST) <= 0) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

// A mana or a card every turn, and both with a dryad.
RULE_CLASS(cGearInst599, cTurnGear) {
    void Act() override {
        const int isCard{Random(0, 1)};
        // A single draw decides between the two: 0 is mana and 1 is a card. With a dryad both
        // conditions below hold, and the draw no longer matters.
        const bool isBoth = Count(Own(), "dryad") > 0;
        if (isBoth || !isCard) AddMana(1, Own());
        if (isBoth || isCard) Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst621, cGearInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return team == Own() && card.CardType == eCardType::CREATURE && card.HasSubtype("elf") ? -1 : 0;
    }
};

// A fire that an elemental creature must keep burning.
RULE_CLASS(cGearInst622, cTurnGear) {
    // Calls Burn and not Act, so the gear may arrive before any elemental creature without going
    // out at once.
    void Effect_ThisEnter() override { Burn(); }
    void Act() override {
        Burn();
        // Checked after burning, so the fire still hits once more in the turn in which it goes
        // out.
        if (Count(Own(), setOf({ELEMENTAL})) == 0) DestroyMyself();
    }
    void Burn() {
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst643, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == ARMOR && creature.Team == Own() && creature.HasSubtype("human") ? 1 : 0; }
};

// A creature of light strikes whoever stands opposite as it enters.
RULE_CLASS(cGearInst644, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team != Own() || creature.Quorvan != LIGHT) return;
        // The blow comes from the creature, not from the gear, and goes to the enemy slot with the
        // same index as the one just entered.
        manager().Execute(cCommandSlotDamageTarget{.Source = &creature, .Amount = 1, .DamageType = PHYSICAL, .Targets = cSlotPos{Enemy(), at.Slot}});
        creature.NotifyUsedTurnEffect();
        NotifyUsedTurnEffect();
    }
};

// Whoever aims at its side's creatures is punished, and an angel heals its hero by it.
RULE_CLASS(cGearInst645, cGearInst) {
    void Trigger_CreatureTargeted(cCreatureInst& creature, const cRuleObject* source) override {
        const eTeam aiming = cBattleMgr::Source_GetTeam(source);
        // The side is that of whoever aims, found from the source, so its own spells and creatures
        // may target freely.
        if (creature.Team != Own() || aiming == Own()) return;
        if (creature.HasSubtype("angel")) HealHero(1, Own());
        HitHero(1, MAGICAL, aiming);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst666, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team != Own() || !creature.HasSubtype("zombie")) return;
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst667, cTurnGear) {
    void Act() override {
        const cCreatureInst* const cursed = PickOne(Living(Enemy(), [](const cCreatureInst& each) { return each.AbilityValue(CURSED) > 0; }));
        // Without a cursed enemy nothing happens, and no notice is sent.
        if (!cursed) return;
        HitSlots(2, UNAVOIDABLE, cursed->Here());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst668, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        // Any dark creature's death starts the search, though what it looks for is a zombie.
        if (at.Team != Own() || creature.Quorvan != DARK) return;
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::CREATURE}), .Subtypes = {"zombie"}}});
        NotifyUsedTurnEffect();
    }
};

// Troubles the enemy every turn, one way or another.
RULE_CLASS(cGearInst674, cTurnGear) {
    void Act() override {
        // One draw picks exactly one of the three troubles: a discard, two separate charge losses,
        // or a mill of 3.
        const int trouble{Random(0, 2)};
        if (trouble == 0) DiscardRandom(Enemy());
        if (trouble == 1)
            for (int i = 0; i < 2; ++i) AddRandomCharge(-1, Enemy());
        if (trouble == 2) Mill(3, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Lures an enemy creature over every turn, at the price of its cost in health.
RULE_CLASS(cGearInst677, cTurnGear) {
    void Act() override {
        const cCreatureInst* const lured = PickOne(Living(Enemy(), [&](const cCreatureInst& each) {
            // The lured creature moves straight across, so the slot opposite must be empty, and
            // the battle's rules must allow the theft.
            return IsEmpty(each.Opposed()) && manager().Condition_CanCreatureBeStolen(Battle().Slot(each.Here()));
        }));
        cCreatureInst* const taken = lured ? takeOver(lured->Here(), Own()) : nullptr;
        // Covers both failures, nobody to lure and a takeover that did not succeed, so its hero
        // pays nothing unless a creature really came over.
        if (!taken) return;
        // A creature that costs 4 takes 4 health, and UNAVOIDABLE keeps the price from being
        // treated as an ordinary physical or magical blow.
        HitHero(taken->ManaCost, UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
        taken->NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst679, cTurnGear) {
    void Act() override {
        // Both ends are included, so exactly one of the four gifts comes each turn.
        const int gift{Random(1, 4)};
        if (gift == 1) HealHero(1, Own());
        if (gift == 2) AddMana(1, Own());
        if (gift == 3) AddRandomCharge(1, Own());
        if (gift == 4) Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(gear_551_679)
