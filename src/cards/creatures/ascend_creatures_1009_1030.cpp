#include "shapes.h"

namespace {

// Devours a construct or some gear every turn, on either side, and grows by it.
RULE_CLASS(cCreatureInst1009, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        std::vector<cSlotPos> constructs;
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            for (cSlotPos at : {cSlotPos{Enemy(), i}, cSlotPos{Own(), i}})
                if (const cCreatureInst* creature = LivingAt(at); creature && creature->HasSubtype("construct")) constructs.push_back(at);
        std::vector<cGearInst*> gear;
        for (eTeam side : {Enemy(), Own()}) std::ranges::copy(Battle().GearMgr.GetAllGearForTeam(side), std::back_inserter(gear));
        if (constructs.empty() && gear.empty()) return;
        const int drawn{Random(0, int(constructs.size() + gear.size()) - 1)};
        const auto i = std::size_t(drawn);
        if (i < constructs.size()) return GiveTo(*this, {{ATTACKUP, 2 * HitSlots(0, DESTROY, constructs[i])}});
        const int before = GearInPlay();
        DestroyGear(*gear[i - constructs.size()]);
        GiveTo(*this, {{ATTACKUP, 2 * (before - GearInPlay())}});
    }
    int GearInPlay() const {
        const cGearMgr& gears = Battle().GearMgr;
        return int(gears.GetAllGearForTeam(Own()).size() + gears.GetAllGearForTeam(Enemy()).size());
    }
};

RULE_CLASS(cCreatureInst1010, cCreatureInst) {
    cCreatureInst1010() { mShouldFavourMiddle = AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        Give({{TIMID, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1011, cCreatureInst) {
    cCreatureInst1011() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        for (int i = 0; i < 2; ++i) AddRandomCharge(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Nobody on the board comes back from the dead.
RULE_CLASS(cCreatureInst1012, cCreatureInst) {
    void Effect_ThisEnter() override {
        Give({{REASSEMBLE, -99}}, {ALL});
        NotifyUsedTurnEffect();
    }
};

// Only plain blows and magic can hurt it.
RULE_CLASS(cCreatureInst1013, cCreatureInst) {
    void Effect_ThisEnter() override {
        HealHero(5, Own());
        NotifyUsedTurnEffect();
    }
    bool Condition_CanCreatureBeDestroyed(const cCreatureInst& creature) const override { return !IsMe(creature); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if ((damage.Type != UNAVOIDABLE && damage.Type != SPECIAL_HALF) || damage.Amount <= 0) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

// Calls a follower every turn, and blesses the clerics.
RULE_CLASS(cCreatureInst1014, cCreatureInst) {
    void Effect_ThisEnter() override {
        Summon(1049, {Own(), -1}, true);
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Effect_ThisEnter(); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == BLESSED && IsAlive && creature.Team == Own() && creature.HasSubtype("cleric") ? 2 : 0;
    }
};

RULE_CLASS(cCreatureInst1016, cCreatureInst) {
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !IsAlive || slot.At != Opposed(); }
};

// Breaks a weapon, and does not attack while its hero is ahead.
RULE_CLASS(cCreatureInst1017, cCreatureInst) {
    void Effect_ThisEnter() override {
        std::vector<cGearInst*> weapons;
        for (eTeam team : TEAMS) std::ranges::copy(gearOf(team, [](const cGearInst& each) { return each.Card->HasSubtype("weapon"); }), std::back_inserter(weapons));
        if (const cGearInst* weapon = PickOne(weapons)) DestroyGear(*weapon);
    }
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override {
        return !IsAlive || !Holds(slot) || Battle().Hero(Own()).Health <= Battle().Hero(Enemy()).Health;
    }
};

RULE_CLASS(cCreatureInst1018, cCreatureInst) {
    void Effect_ThisEnter() override {
        HealHero(2, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1019, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ALLEGIANT || name == HEALTH || name == RESIST) && IsAlive && creature.Team == Own() && !IsMe(creature) && creature.HasSubtype("fairy") ? 1 : 0;
    }
};

// Grows where it stands, and never attacks.
RULE_CLASS(cCreatureInst1020, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (MyTurn(team)) Give({{MANACYCLE, 1}, {IMMOBILE, 1}, {ATTACK, 1}, {HEALTH, 1}}, Here());
    }
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
};

// The elements cannot touch it.
RULE_CLASS(cCreatureInst1021, cUntouchedBy<ELEMENTAL>) {};

RULE_CLASS(cCreatureInst1023, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) GiveTo(*this, {{RECYCLE, 1}}); }
};

RULE_CLASS(cCreatureInst1024, cCreatureInst) {
    void Effect_ThisEnter() override {
        giveRandomKeyword(*this, {ADJACENT, Here()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1025, cCreatureInst) {
    void Effect_ThisEnter() override {
        HitSlots(2, MAGICAL, {TEAM, Enemy(), ALL_QUORVANS, std::not_fn(isGrounded)});
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero hurt more for each card in the hand.
RULE_CLASS(cCreatureInst1026, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst& hero, cDamageData&) override {
        if (hero.Team != Enemy()) return;
        HitHero(int(Battle().Player(Enemy()).Hand.size()), MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1027, cCreatureInst) {
    void Effect_ThisEnter() override {
        AddMana(-1, Enemy());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Effect_ThisEnter(); }
};

RULE_CLASS(cCreatureInst1028, cCreatureInst) {
    void Effect_ThisEnter() override {
        HitHero(1, UNAVOIDABLE, Enemy());
        HealHero(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Weakens or hurts a random enemy every turn. Which of the two depends on where it stands and on the turn.
RULE_CLASS(cCreatureInst1029, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double turn) override {
        if (!MyTurn(team)) return;
        if ((1 + int(Own()) + SlotNum) * int(turn) % 2 != 0) Give({{WEAKENED, 1}}, {RANDOMFROMTEAM, Enemy()});
        else HitSlots(1, UNAVOIDABLE, {RANDOMFROMTEAM, Enemy()});
    }
};

// Comes into its own once ten creatures of its side are discarded.
RULE_CLASS(cCreatureInst1030, cCreatureInst) {
    void Effect_ThisEnter() override {
        Mill(4, Own());
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        const bool canHave = name == REASSEMBLE || (IsAlive && (name == ATTACK || name == HEALTH));
        if (!canHave || !IsMe(creature)) return 0;
        return std::ranges::count_if(Battle().Player(Own()).DiscardPile, [](int id) { return cardOf(id).CardType == eCardType::CREATURE; }) >= 10 ? 4 : 0;
    }
};

}
CLASS_TABLE(ascend_creatures_1009_1030)
