#include "shapes.h"

namespace {

// Every change for the better or worse also brings an alchemical creature a random keyword.
RULE_CLASS(cGearInst905, cGearInst) {
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        if (!creature.IsAlive || creature.Team != Own() || creature.Quorvan != ALCHEMY || buff.Amount <= 0) return;
        manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst& each) {
            const eAbilities gained = *PickOne(GetAbilitiesToGain(each));
            return std::vector{cAbilityBuffInst{.Ability = gained, .Amount = 1, .SourceTeam = Own(), .IsOriginal = false}};     // or it would never end
        }, creature.Here(), this});
    }
};

// A box of surprises: 0 to 2 each of health, mana and charges.
RULE_CLASS(cGearInst906, cGearInst) {
    void Effect_ThisDeath() override {
        const int health{Random(0, 2)};
        const int mana{Random(0, 2)};
        const int charges{Random(0, 2)};
        HealHero(health, Own());
        AddMana(mana, Own());
        for (int i = 0; i < charges; ++i) AddRandomCharge(1, Own());
    }
};

// Does more every turn, the more essences its side has.
struct cEssence : cTurnGear {
    void Act() override {
        Use(int(gearOf(Own(), [](const cGearInst& each) { return each.Card->HasSubtype("essence"); }).size()));
        NotifyUsedTurnEffect();
    }
    virtual void Use(int essences) = 0;
};
RULE_CLASS(cGearInst907, cEssence) {
    void Use(int essences) override { for (int i = 0; i < essences; ++i) AddRandomCharge(1, Own()); }
};
RULE_CLASS(cGearInst912, cEssence) {
    void Use(int essences) override { Give({{ATTACKUP, essences}}, {RANDOMFROMTEAM, Own()}); }
};
RULE_CLASS(cGearInst917, cEssence) {
    void Use(int essences) override { HitHero(essences, UNAVOIDABLE, Enemy()); }
};
RULE_CLASS(cGearInst922, cEssence) {
    void Use(int essences) override { HitSlots(essences, MAGICAL, {RANDOMFROMTEAM, Enemy()}); }
};
RULE_CLASS(cGearInst927, cEssence) {
    void Use(int essences) override { HealHero(essences, Own()); }
};
RULE_CLASS(cGearInst932, cEssence) {
    void Use(int essences) override { Draw(essences, Own()); }
};

// Deaths of alchemical creatures spark at the enemy hero, and make the others explosive.
RULE_CLASS(cGearInst908, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos) override {
        if (creature.Team != Own() || creature.Quorvan != ALCHEMY) return;
        HitHero(1, MAGICAL, Enemy());
        Give({{VOLATILE, 1}}, {TEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Whenever the enemy hero uses an ability, its own is paid: 1 or 2 each of health, mana and charges.
RULE_CLASS(cGearInst909, cGearInst) {
    void Trigger_HeroAbilityUsed(cHeroInst& hero, cHeroAbility&) override {
        if (hero.Team == Own()) return;
        const int health{Random(1, 2)};
        const int mana{Random(1, 2)};
        const int charges{Random(1, 2)};
        HealHero(health, Own());
        AddMana(mana, Own());
        for (int i = 0; i < charges; ++i) AddRandomCharge(1, Own());
    }
};

// The mighty enter with a blow against whoever stands opposite.
RULE_CLASS(cGearInst910, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (creature.Team == Own() && creature.ManaCost >= 5)
            manager().Execute(cCommandSlotDamageTarget{.Source = &creature, .Amount = 2, .DamageType = PHYSICAL, .Targets = creature.Opposed()});
    }
};

// Something else steps out of every creature of its side that dies.
RULE_CLASS(cGearInst911, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team != Own() || creature.HasSubtype("token")) return;
        RemoveCorpse(at);
        Summon(325, at);
    }
};

RULE_CLASS(cGearInst913, cTurnGear) {
    void Act() override {
        HitHero(2, PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst&, cDamageData&) override {
        if (attacker.Team != Own()) return;
        AddRandomCharge(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst914, cTurnGear) {
    void Act() override {
        Give({{ATTACKUP, 4, 1}, {TRAMPLE, 1, 1}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Dark creatures curse whoever stands opposite as they die.
RULE_CLASS(cGearInst915, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team == Own() && creature.Quorvan == DARK) Give({{CURSED, 1}}, cSlotPos{Enemy(), at.Slot});
    }
};

RULE_CLASS(cGearInst916, cGearInst) {
    void Effect_ThisEnter() override {
        HitHero(2, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisDeath() override { HitHero(2, UNAVOIDABLE, Own()); }
};

RULE_CLASS(cGearInst918, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return creature.Team != Own() ? 0 : name == REASSEMBLE ? 3 : name == CURSED ? 2 : 0;
    }
};

// Raises a discarded creature of either side every turn, while there is room.
RULE_CLASS(cGearInst919, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override {
        if (EmptySlots(Own()).empty()) return;
        std::vector<std::pair<eTeam, std::size_t>> graves;
        for (eTeam team : TEAMS)
            for (std::size_t place : placesOf(Battle().Player(team).DiscardPile, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; }))
                graves.emplace_back(team, place);
        const auto grave = PickOne(graves);
        if (!grave) return;
        Summon(takeFrom(Battle().Player(grave->first).DiscardPile, grave->second), {Own(), -1}, true);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst920, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == BURN && creature.IsAlive && creature.Team == Own() && contains(EVIL_ALLIANCE, creature.Quorvan) ? 1 : 0;
    }
};

// Turns its side's attacks into magic. When the magical die, the enemy hero feels it.
RULE_CLASS(cGearInst921, cGearInst) {
    void Effect_ThisEnter() override { Give({{INVOKED, 1}}, {TEAM, Own()}); }
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team != Own() || creature.AbilityValue(INVOKED) <= 0) return;
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst923, cGearInst) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (hero.Team == Own() || damage.Type != MAGICAL) return;
        ++damage.Amount;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst924, cTurnGear) {
    void Act() override { hitAllBut(ELEMENTAL, *this); }
};

RULE_CLASS(cGearInst925, cTurnGear) {
    void Act() override {
        if (Count(Own(), setOf({LIGHT})) == 0) return;
        HealHero(1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst926, cGearInst) {
    void Effect_ThisDeath() override { HealHero(2, Own()); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == REGEN && creature.IsAlive && creature.Team == Own() && creature.ManaCost <= 3 ? 1 : 0;
    }
};

// Saves its hero from death. It is spent when the enemy's turn ends with the hero at 1 health.
RULE_CLASS(cGearInst928, cGearInst) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (hero.Team != Own() || damage.Amount < hero.Health) return;
        damage.Amount = hero.Health - 1;
        NotifyUsedTurnEffect();
    }
    void Effect_ThisEndTurn(eTeam team, double) override { if (team == Enemy() && Battle().Hero(Own()).Health == 1) DestroyMyself(); }
};

RULE_CLASS(cGearInst929, cReviver) {};

RULE_CLASS(cGearInst930, cTurnGear) {
    void Act() override {
        if (Count(Own(), setOf({MYSTICAL})) == 0) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Fairies and wizards bring mana with them, and slow whoever stands opposite.
RULE_CLASS(cGearInst931, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team != Own() || (!creature.HasSubtype("fairy") && !creature.HasSubtype("wizard"))) return;
        Give({{MANACYCLE, 1}}, at);
        if (!LivingAt(creature.Opposed())) return;
        Give({{SLOW, 1}}, creature.Opposed());
        NotifyUsedTurnEffect();
    }
};

// Slows the enemy's creatures. In its side's turn they also have no keywords.
RULE_CLASS(cGearInst933, cGearInst) {
    void Effect_ThisEnter() override { Give({{SLOW, 1}}, {TEAM, Enemy()}); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return creature.Team == Enemy() && Battle().CurrentAttackingTeam == Own() && std::ranges::find(ALL_POSITIVE_ABILITIES, name) != ALL_POSITIVE_ABILITIES.end() ? -99 : 0;
    }
};

RULE_CLASS(cGearInst934, cGearInst) {
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam team) override {
        if (team != Own() || Battle().Player(Own()).CardsPlayedThisTurn.size() != 1) return;
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
    int Modifier_CardCost(const cCardDef&, eTeam team) const override { return team == Own() ? -2 : 0; }
};

RULE_CLASS(cGearInst935, cGearInst) {
    void Effect_ThisDeath() override { HitHero(3, PHYSICAL, Enemy()); }
};

// Three charges at once, to be paid back one by one.
RULE_CLASS(cGearInst936, cTurnGear) {
    void Effect_ThisEnter() override {
        for (int i = 0; i < 3; ++i) AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
    void Act() override {
        AddRandomCharge(-1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst937, cGearInst) {
    void Effect_ThisEnter() override {
        const cCreatureInst* const warrior = PickOne(Living(Own(), withSubtype("warrior")));
        if (!warrior) return;
        Give({{ATTACKUP, 1}}, warrior->Here());
        NotifyUsedTurnEffect();
    }
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return team == Own() && card.CardType == eCardType::CREATURE && card.HasSubtype("warrior") ? -1 : 0;
    }
};

RULE_CLASS(cGearInst938, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == HEALTH) && creature.Team == Own() && creature.HasSubtype("token") ? 1 : 0;
    }
};

// Strikes an enemy when its side plays a world card, and every turn while one is in play.
RULE_CLASS(cGearInst939, cTurnGear) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override { if (team == Own() && card.CardType == eCardType::WORLD) Strike(2); }
    void Act() override { if (Battle().World()) Strike(1); }
    void Strike(int damage) {
        HitSlots(damage, PHYSICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

// Doubles the first token of each of its side's turns.
RULE_CLASS(cGearInst940, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team != Own() || mUsed || Battle().CurrentAttackingTeam != Own() || !creature.HasSubtype("token")) return;
        mUsed = true;
        Summon(creature.DefId, {Own(), -1});
    }
    void Effect_ThisStartTurn(eTeam, double) override { mUsed = false; }
    void CopyOwnState(const cBattleObjects& from) override { mUsed = static_cast<const cGearInst940&>(from).mUsed; }
    bool mUsed = false;
};

}
CLASS_TABLE(tribes_gear_905_940)
