/*
 * Creature rules that act on entering, at the start of a turn, on another's arrival, on a spell or
 * on death, through shared helpers or commands given to the manager. Several first gather
 * candidates and let PickOne choose; an empty choice ends the effect before the board is changed.
 * Where a later step depends on what a hit or a summoning did, the slot is read again instead of
 * trusting what was known before. cCreatureInst231 and cCreatureInst240 carry state from one event
 * to the next, and cCreatureInst240 hands its state on when copied.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst221, cCreatureInst) {
    cCreatureInst221() { AlwaysPlayOpposed = mShouldFavourMiddle = true; }
    void Effect_ThisEnter() override {
        // With no living creature opposite, neither the status nor the notification happens.
        if (!LivingAt(Opposed())) return;
        Give({{TIMID, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst222, cCreatureInst) {
    const int mDamage = Int("Damage");
    void Effect_ThisEnter() override { HitSlots(mDamage, PHYSICAL, {RANDOMFROMTEAM, Enemy()}); }
};

RULE_CLASS(cCreatureInst223, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        // A negative amount takes mana away, here one at the start of each of its side's turns.
        AddMana(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst224, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // The first test keeps a corpse from answering, the second leaves out its own entering and
        // enemy arrivals.
        if (!IsAlive || !AnotherOfMyTeam(creature, at)) return;
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Sends something cheap back to the enemy hand.
RULE_CLASS(cCreatureInst225, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The cost is tested before the draw, so a dear creature never uses up the pick. A cost of
        // 3 qualifies, 4 does not.
        const cCreatureInst* const sent = PickOne(Living(Enemy(), [](const cCreatureInst& creature) { return creature.ManaCost <= 3; }));
        if (!sent) return;
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = sent->Here(), .HandOf = Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst226, cCreatureInst) {
    void Effect_ThisEnter() override {
        // TEAM, unlike RANDOMFROMTEAM, strikes all enemies that pass the predicate, 1 damage to
        // each.
        HitSlots(1, PHYSICAL, {TEAM, Enemy(), ALL_QUORVANS, isGrounded});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst227, cCreatureInst) {
    const int mAttack = Int("Attack");
    void Effect_ThisEnter() override {
        Give({{ATTACKUP, mAttack}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst228, cCreatureInst) {
    const int mGainChance = Int("GainChance");
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        const int roll{Random(1, 100)};
        GiveTo(*this, {{roll <= mGainChance ? WEAKENED : ATTACKUP, 1}});
    }
};

// Brings companions of a kind, and makes that kind stronger.
RULE_CLASS(cCreatureInst229, cCreatureInst) {
    const int mCreatureId = Int("CreatureID");
    void Effect_ThisEnter() override {
        // In slot 0 the two candidates are -1 and 1. The range test drops -1 before IsEmpty is
        // asked, so at the edge of the board at most one companion comes.
        for (int slot : {SlotNum - 1, SlotNum + 1})
            if (slot >= 0 && slot < CREATURE_SLOTS && IsEmpty({Own(), slot})) Summon(mCreatureId, {Own(), slot});
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // There is no IsMe test, so this creature strengthens itself too if it has the subtype.
        const bool isHelped = name == ATTACK && IsAlive && creature.IsAlive && creature.Team == Own() && creature.HasSubtype(Text("Subtype"));
        return isHelped ? Int("AttackModifier") : 0;
    }
};

// Lends its neighbours of the evil alliance an ability.
RULE_CLASS(cCreatureInst230, cCreatureInst) {
    cCreatureInst230() { mShouldFavourMiddle = true; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Adjacency is checked at each question, so a neighbour keeps the ability only while it
        // stands beside this living creature.
        const bool isHelped = IsAlive && IsCreatureAdjacent(creature) && contains(EVIL_ALLIANCE, creature.Quorvan) && name == Name("Ability");
        return isHelped ? Int("Amount") : 0;
    }
};

// Leaves once it is no longer alone. A clone forgets who has come.
RULE_CLASS(cCreatureInst231, cCreatureInst) {
    bool mOtherEntered = false;
    // An arrival on either side sets the flag, and nothing clears it. Creatures already on the
    // board when this one came do not count.
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override { mOtherEntered |= !IsMe(creature); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team) && mOtherEntered) HitSlots(1, DESTROY, Here()); }
};

RULE_CLASS(cCreatureInst232, cCreatureInst) {
    void Effect_ThisEnter() override {
        std::vector<const cCreatureInst*> others;
        // Positions are compared to leave this creature out, so it cannot choose itself as the
        // model. If it is alone the list stays empty and it remains as it is.
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            for (eTeam team : TEAMS)
                if (const cCreatureInst* const other = LivingAt({team, slot}); other && other->Here() != Here()) others.push_back(other);
        // The copy goes into the slot this creature stands in, so nothing placed after this
        // command should rely on this object still being the one there.
        if (const cCreatureInst* const model = PickOne(others)) manager().Execute(cCommandSlotCopyCreature{.Creature = *model, .At = Here(), .Notify = true});
    }
};

// Clears the board and grows by what was on it.
RULE_CLASS(cCreatureInst233, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The hit must come first, because its return value scales both bonuses. If it returns 3,
        // with Attack 1 and Health 2, the creature gains 3 and 6.
        const int destroyed = HitSlots(1, DESTROY, {ALLOTHER});
        GiveTo(*this, {{ATTACKUP, destroyed * Int("Attack")}, {HEALTH, destroyed * Int("Health")}});
    }
};

RULE_CLASS(cCreatureInst234, cCreatureInst) {
    void Effect_ThisDeath() override { HealHero(3, Own()); }
};

// Eats corpses.
RULE_CLASS(cCreatureInst235, cCreatureInst) {
    const int mAttackBonus = Int("AttackBonus");
    void Effect_ThisEnter() override { Eat(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Eat(); }
    void Eat() {
        const auto corpse = PickOne(corpses());
        if (!corpse) return;
        // The corpse is removed before the bonus is given, so each meal uses up one corpse and the
        // next turn needs another.
        RemoveCorpse(*corpse);
        GiveTo(*this, {{ATTACKUP, mAttackBonus}, {REASSEMBLE, 1}});
    }
};

RULE_CLASS(cCreatureInst236, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        manager().Execute(cCommandCreatureStealAbility{.From = {Enemy(), -1}, .To = Here()});
        NotifyUsedTurnEffect();
    }
};

// Rises from the dead with each elemental spell.
RULE_CLASS(cCreatureInst237, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        // The test for life is the reverse of the usual one: only a dead creature answers, and
        // only to its own side's elemental spells.
        if (IsAlive || team != Own() || card.CardType != eCardType::SPELL || card.Quorvan != ELEMENTAL) return;
        Summon(-1, Here());
        // This object was the dead one, so the slot is looked up again and whoever lives there now
        // sends the notification. If nothing rose, none is sent.
        if (cCreatureInst* const risen = LivingAt(Here())) risen->NotifyUsedTurnEffect();
    }
};

// Devours a companion that is weaker than itself.
RULE_CLASS(cCreatureInst238, cCreatureInst) {
    const int mAttack = Int("Attack");
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        std::vector<cSlotPos> weaker;
        // Both limits are strict: with 4 health it can eat a creature with 1 to 3, but not one
        // with 4. Positions are kept instead of pointers, because the slot is read again after the
        // blow.
        for (const cCreatureSlotInst& slot : Battle().CreatureSlotMgr.GetTeamSlots(Own()))
            if (slot.At != Here() && slot.Creature() && slot.Creature()->Health > 0 && slot.Creature()->Health < Health) weaker.push_back(slot.At);
        const auto at = PickOne(weaker);
        if (!at) return;
        HitSlots(0, DESTROY, *at);
        // Returning here withholds both the attack bonus and the healing when the victim still has
        // health.
        if (!IsEmpty(*at) && StatAt(*at, HEALTH) > 0) return;           // it was protected
        GiveTo(*this, {{ATTACK, mAttack}});
        // Heals exactly what is missing: at 3 of 5 health it heals 2, at full health 0.
        Heal(MaxHealth() - Health);
    }
};

// Sells the enemy something small for the opposite slot.
RULE_CLASS(cCreatureInst239, cCreatureInst) {
    const int mCreatureId = Int("CreatureID");
    void Effect_ThisEnter() override { Sell(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Sell(); }
    void Sell() {
        // An occupied opposite slot stops the sale without a notification, and the next turn of
        // its side tries again.
        if (!IsEmpty(Opposed())) return;
        Summon(mCreatureId, Opposed());
        NotifyUsedTurnEffect();
    }
};

// Changes its size every turn, as a corpse too.
RULE_CLASS(cCreatureInst240, cCreatureInst) {
    const int mMinAttack = Int("MinAttack"), mMaxAttack = Int("MaxAttack"), mMinHealth = Int("MinHealth"), mMaxHealth = Int("MaxHealth");
    // Both stay 0 until the first turn start of its side, so until then the creature shows its
    // defined size.
    int mAttackBonus = 0, mHealthBonus = 0;
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own()) return;
        // The roll is an offset from the defined attack, not the attack itself. With a defined 3
        // and a range of 1 to 6 it draws from -2 to 3, and adding 3 brings it back to 1 to 6.
        mAttackBonus = int(Random(mMinAttack - CreatureDef.Attack, mMaxAttack - CreatureDef.Attack));
        mHealthBonus = int(Random(mMinHealth - CreatureDef.Health, mMaxHealth - CreatureDef.Health));
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The creature is recognised by its position and not tested for life, so the rolled size
        // holds for its corpse as well.
        return creature.Here() != Here() ? 0 : name == ATTACK ? mAttackBonus : name == HEALTH ? mHealthBonus : 0;
    }
    // The cast requires that from is a cCreatureInst240 too. A field added to carry state between
    // turns must be copied here as well, or a copy would start from its default.
    void CopyOwnState(const cBattleObjects& from) override {
        const auto& original = static_cast<const cCreatureInst240&>(from);
        mAttackBonus = original.mAttackBonus;
        mHealthBonus = original.mHealthBonus;
    }
};

}
CLASS_TABLE(creatures_221_240)
