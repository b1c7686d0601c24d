#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst881, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Count(Own(), "wizard") <= 1) return;
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Brings mana with every attack among dryads or warriors.
RULE_CLASS(cCreatureInst882, cCreatureInst) {
    cCreatureInst882() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature) || (Count(Own(), "dryad") <= 1 && Count(Own(), "warrior") <= 1)) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Draws a card as the second mystical card of the turn.
RULE_CLASS(cCreatureInst883, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (std::ranges::count(Battle().Player(Own()).CardsPlayedThisTurn, MYSTICAL, &cCardDef::Quorvan) < 2) return;
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst884, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::SPELL}), .MinMana = 0, .MaxMana = 2}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst885, cCreatureInst) {
    cCreatureInst885() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        const auto others = Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("fairy"); });
        if (!others.empty()) GiveTo(*this, {{ATTACKUP, int(others.size()), 1}});
    }
};

RULE_CLASS(cCreatureInst886, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == RANGED || name == RESIST) && IsAlive && creature.IsAlive && creature.Team == Own() && creature.HasSubtype("warrior") ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst887, cCreatureInst) {
    void Effect_ThisEnter() override {
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -2, .Uses = 1, .Quorvans = setOf({MYSTICAL})}));
        NotifyUsedTurnEffect();
    }
};

// Takes up to 2 attack from the opposite creature, and up to 3 with another fairy.
RULE_CLASS(cCreatureInst888, cCreatureInst) {
    cCreatureInst888() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        cCreatureInst* const opposed = LivingAt(Opposed());
        if (!opposed || opposed->Attack() <= 0) return;
        const int stolen = std::min(opposed->Attack(), Count(Own(), "fairy") > 1 ? 3 : 2);
        GiveTo(*opposed, {{ATTACK, -stolen}});
        GiveTo(*this, {{ATTACK, stolen}});
    }
};

// Magic never hurts it, and it brings more mana every turn.
RULE_CLASS(cCreatureInst889, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (team == Own()) GiveTo(*this, {{MANACYCLE, 1}}); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (damage.Type != MAGICAL) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst890, cCreatureInst) {
    void Effect_ThisEnter() override {
        Mill(2 * int(Living(Own(), [](const cCreatureInst& each) { return each.HasSubtype("dryad") || each.HasSubtype("wizard"); }).size()), Enemy());
    }
};

RULE_CLASS(cCreatureInst891, cCreatureInst) {
    void Effect_ThisDeath() override { AddMana(2, Own()); }
};

RULE_CLASS(cCreatureInst892, cCreatureInst) {
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst& hero, cDamageData& damage) override {
        if (!IsMe(attacker) || damage.Amount < 1) return;
        Mill(1, hero.Team);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst893, cCreatureInst) {};

// Shows a companion the way past all defenders, for this turn.
RULE_CLASS(cCreatureInst894, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto others = Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); });
        const int drawn{Random(0, int(others.size()) - 1)};         // also when there is nobody
        if (!others.empty()) Give({{UNBLOCKABLE, 1, 1}}, others[std::size_t(drawn)]->Here());
    }
};

RULE_CLASS(cCreatureInst895, cCreatureInst) {
    cCreatureInst895() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override { if (IsMe(creature)) GiveTo(*this, {{ATTACKUP, 2, 1}}); }
};

// At its best when alone.
RULE_CLASS(cCreatureInst896, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return (name == ATTACK || name == HEALTH) && IsMe(creature) && Count(Own()) == 1 ? 1 : 0; }
};

RULE_CLASS(cCreatureInst897, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsMe(creature) ? int(gearOf(Enemy(), [](const cGearInst& each) { return each.Card->HasSubtype("essence"); }).size()) : 0;
    }
};

RULE_CLASS(cCreatureInst898, cCreatureInst) {
    cCreatureInst898() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (IsMe(creature)) Give({{ATTACKUP, 1, 1}}, {TEAM, Own(), ALL_QUORVANS, withSubtype("warrior")});
    }
};

RULE_CLASS(cCreatureInst899, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::GEAR}), .Subtypes = {"essence"}}});
        NotifyUsedTurnEffect();
    }
};

// Peaceful, and out of everybody's reach.
RULE_CLASS(cCreatureInst900, cCreatureInst) {
    void Effect_ThisEnter() override { GiveTo(*this, {{PACIFIED, 1}}); }
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override { return !Holds(slot); }
};

// Trains with warriors and with monks, and does not stop when dead.
RULE_CLASS(cCreatureInst901, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own()) return;
        if (Count(Own(), "warrior") > 1) GiveTo(*this, {{ATTACKUP, 1}});
        if (Count(Own(), "monk") > 1) GiveTo(*this, {{HEALTH, 1}});
    }
};

// Throws a card of its side's hand at whoever stands opposite.
RULE_CLASS(cCreatureInst902, cCreatureInst) {
    cCreatureInst902() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed()) || Battle().Player(Own()).Hand.empty()) return;
        DiscardRandom(Own());
        manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = 2, .DamageType = PHYSICAL, .Targets = Opposed(), .Piercing = true});
        NotifyUsedTurnEffect();
    }
};

// What the clerics of its side heal when it comes, they hurt when it goes.
RULE_CLASS(cCreatureInst903, cCreatureInst) {
    void Effect_ThisEnter() override {
        HealHero(Count(Own(), "cleric"), Own());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisDeath() override { HitHero(Count(Own(), "cleric"), UNAVOIDABLE, Enemy()); }
};

// Haunts the enemy hero as a corpse.
RULE_CLASS(cCreatureInst904, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (IsAlive || team != Own()) return;
        HitHero(2, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Works the remains of recycled creatures into missiles.
RULE_CLASS(cCreatureInst997, cStructure) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || at.Team != Own() || creature.AbilityValue(RECYCLE) <= 0) return;
        HitSlots(1, PHYSICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        GiveTo(*this, {{RECYCLE, 1}});
    }
};

RULE_CLASS(cCreatureInst998, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == HEALTH) && IsAlive && creature.IsAlive && creature.Team == Own() && !IsMe(creature) && creature.HasSubtype("token") ? 1 : 0;
    }
};

// The next copy of it in the deck takes its place once it is dead.
RULE_CLASS(cCreatureInst1000, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam, double) override {
        if (IsAlive) return;
        const cSlotPos here = Here();
        RemoveCorpse(here);
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = here, .DefId = DefId});
    }
};

// Attacks the harder, the healthier its opponent is.
RULE_CLASS(cCreatureInst1002, cCreatureInst) {
    cCreatureInst1002() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (IsMe(creature) && LivingAt(Opposed())) GiveTo(*this, {{ATTACKUP, StatAt(Opposed(), HEALTH), 1}});
    }
};

// Sends whoever is about to attack it back to the hand.
RULE_CLASS(cCreatureInst1003, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst&, cSlotPos at) override {
        if (!IsAlive || at != Opposed()) return;
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = at, .HandOf = Enemy()});
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero bring a creature from the hand into play. Without room for one they hurt more.
RULE_CLASS(cCreatureInst1004, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst& hero, cDamageData&) override {
        if (hero.Team != Enemy()) return;
        if (EmptySlots(Own()).empty()) return HitHero(2, UNAVOIDABLE, Enemy());
        auto& hand = Battle().Player(Own()).Hand;
        const auto place = PickOne(placesOf(hand, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; }));
        if (!place) return;
        const int card = hand[*place];
        Summon(card, {Own(), -1}, true);
        auto entry = hand.begin() + std::ptrdiff_t(std::min(*place, hand.size()));
        if (entry == hand.end() || *entry != card) entry = std::find(hand.begin(), hand.end(), card);   // its entry may have changed the hand
        if (entry != hand.end()) hand.erase(entry);
        NotifyUsedTurnEffect();
    }
};

// Discards wake it, and its waking empties the enemy's hand and mana. Every discard hurts the enemy hero from then on.
RULE_CLASS(cCreatureInst1005, cDemigodInst) {
    void Trigger_PlayerBanishedFromHand(eTeam team, const cCardDef&) override { Answer(team); }
    void Trigger_PlayerDiscard(eTeam team, const cCardDef&) override { Answer(team); }
    void Answer(eTeam team) {
        if (team != Enemy() || !IsAlive) return;
        if (!IsTributePaid() && PayTribute()) Awaken();
        if (!IsTributePaid() || !IsAlive) return;
        HitHero(2, PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
    void Awaken() {
        const int mana = Battle().Hero(Enemy()).Mana;
        for (auto left = Battle().Player(Enemy()).Hand.size(); left > 0; --left) DiscardRandom(Enemy());
        AddMana(-mana, Enemy());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(tribes_creatures_881_1005)
