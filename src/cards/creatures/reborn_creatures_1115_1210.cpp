/*
 * Gives a group of creatures their special rules by overriding hooks of the shared creature bases.
 * The Effect_ and Trigger_ methods act at a moment of the battle, such as entering, dying or the
 * start of a turn, through helpers like GiveTo() or a command handed to manager().Execute(). The
 * const Condition_ and Modifier_ methods change nothing: they work out their answer from the
 * battle as it stands when asked, so a bonus of that sort ends by itself once its condition fails.
 * The classes share no state and do not call one another.
 */
#include "shapes.h"

namespace {

// Brings each hero a spell that suits its faction.
RULE_CLASS(cCreatureInst1115, cCreatureInst) {
    void Effect_ThisEnter() override {
        for (eTeam team : TEAMS) {
            // The two tests below are independent, so a faction found in neither list brings its
            // hero nothing.
            const eQuorvans quorvan = Battle().Hero(team).HeroDef->Quorvan;
            if (contains(EVIL_ALLIANCE, quorvan)) AddToHand(1117, team);
            if (contains(GOOD_ALLIANCE, quorvan)) AddToHand(1116, team);
        }
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1162, cCreatureInst) {
    // Nothing is stored on the neighbours, so they lose the protection as soon as this creature
    // dies or they no longer stand beside it.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == INDESTRUCTIBLE && IsAlive && IsCreatureAdjacent(creature) ? 1 : 0; }
};

RULE_CLASS(cCreatureInst1164, cCreatureInst) {
    // Haste comes and goes with the opponent: 1 while a living creature stands opposite, 0 once
    // there is none.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == HASTE && IsAlive && IsMe(creature) && LivingAt(Opposed()) ? 1 : 0; }
};

RULE_CLASS(cCreatureInst1165, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || creature.Quorvan != ANCIENT) return;
        AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Cheaper among ancient gear. No gear hurts it, and the enemy's makes it stronger.
RULE_CLASS(cCreatureInst1169, cCreatureInst) {
    // The discount is counted once, as the instance is made: three ancient pieces on its side take
    // 3 off the cost. Gear that comes or goes later does not change it.
    cCreatureInst1169() { ManaCost -= int(gearOf(Own(), [](const cGearInst& each) { return each.Card->Quorvan == ANCIENT; }).size()); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // Damage may come without a source, so the pointer is tested before its kind is read.
        if (!damage.Source || damage.Source->Kind != eKind::Gear) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Faction plays no part here, unlike in the discount: two pieces of enemy gear of whatever
        // kind give 2 attack, and the bonus falls again when one is gone.
        return name == ATTACK && IsAlive && IsMe(creature) ? int(Battle().GearMgr.GetAllGearForTeam(Enemy()).size()) : 0;
    }
};

// Enters with a guard to each side, and dragons cannot be destroyed beside it.
RULE_CLASS(cCreatureInst1171, cCreatureInst) {
    void Effect_ThisEnter() override {
        // At the edge of the board one of the two slots does not exist. From slot 0 the left one
        // would be -1, and the range test has to come first so that IsEmpty() is not asked about
        // it.
        for (int slot : {SlotNum - 1, SlotNum + 1})
            if (slot >= 0 && slot < CREATURE_SLOTS && IsEmpty({Own(), slot})) Summon(326, {Own(), slot});
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Distance does not matter: a living dragon in whatever slot of its own side is covered,
        // this creature included if it has the subtype.
        return name == INDESTRUCTIBLE && IsAlive && creature.IsAlive && creature.Team == Own() && creature.HasSubtype("dragon") ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst1174, cCreatureInst) {
    void Effect_ThisEnter() override { HealSlots(2, {TEAM, Own()}); }
};

// Sees to it that its side has the gear that belongs to it.
RULE_CLASS(cCreatureInst1180, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Looks for the gear by its id first, so no second piece is made while one is still in
        // play.
        if (gearOf(Own(), [](const cGearInst& each) { return each.DefId == 1258; }).empty()) manager().Execute(cCommandGearCreate{1258, Own()});
        NotifyUsedTurnEffect();
    }
    // Runs the entering effect again, which replaces the gear if it was lost since.
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Effect_ThisEnter(); }
};

// Nobody plays anything grand but creatures.
RULE_CLASS(cCreatureInst1182, cCreatureInst) {
    // Binds both sides, as the team is ignored. A spell for 3 mana passes, one for 4 does not.
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return !IsAlive || card.CardType == eCardType::CREATURE || card.ManaCost < 4; }
};

RULE_CLASS(cCreatureInst1183, cCounterCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // The order of the tests matters: PayTribute() is reached only on its own turn and while
        // the tribute is still unpaid, so the bonus cannot be given again afterwards.
        if (MyTurn(team) && !IsTributePaid() && PayTribute()) GiveTo(*this, {{REGEN, 1}, {ATTACK, 5}});
    }
};

// Takes all creatures of the evil factions with it.
RULE_CLASS(cCreatureInst1184, cCreatureInst) {
    void Effect_ThisDeath() override {
        // One command for each faction, with a filter that holds just that faction.
        for (eQuorvans quorvan : {ELEMENTAL, ALCHEMY, DARK}) HitSlots(1, DESTROY, {ALL, eTeam::None, setOf({quorvan})});
        NotifyUsedTurnEffect();
    }
};

// Banishes a dark creature opposite, and calms any other.
RULE_CLASS(cCreatureInst1185, cCreatureInst) {
    cCreatureInst1185() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        const cCreatureInst* const opposed = LivingAt(Opposed());
        // The else branch also runs when nobody living stands opposite, since the pointer is null
        // then.
        if (opposed && opposed->Quorvan == DARK) RemoveCreature(Opposed(), true);
        else Give({{PACIFIED, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1189, cCreatureInst) {
    cCreatureInst1189() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        manager().Execute(cCommandCreatureStealAbility{.From = Opposed(), .To = Here(), .Count = 1});
        NotifyUsedTurnEffect();
    }
};

// Leads a pack of nothing but beasts.
RULE_CLASS(cCreatureInst1190, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Collects the creatures that spoil the pack. Spells and the like are ignored, so a deck
        // without creatures passes as well.
        const auto others = placesOf(Battle().Player(Own()).Deck, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE && !card.HasSubtype("beast"); });
        if (others.empty()) GiveTo(*this, {{ALLEGIANT, 1}, {HEALTH, 1}, {ATTACK, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1194, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Counted once, on entering: three spells in hand give 3 attack, and playing them later
        // takes nothing away.
        GiveTo(*this, {{ATTACK, int(placesOf(Battle().Player(Own()).Hand, [](const cCardDef& card) { return card.CardType == eCardType::SPELL; }).size())}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1196, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (IsAlive && team == Own() && card.CardType == eCardType::SPELL) GiveTo(*this, {{ATTACK, 1, 1}, {HEALTH, 1, 1}});
    }
};

// Takes the magic that its hero would have taken.
RULE_CLASS(cCreatureInst1198, cGuardian) { cCreatureInst1198() : cGuardian({MAGICAL}) {} };

// Each beast that joins it finds a mystical spell.
RULE_CLASS(cCreatureInst1199, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || !creature.HasSubtype("beast")) return;
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::SPELL}), .Quorvans = setOf({MYSTICAL})}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1203, cCreatureInst) {
    // Says no for itself alone, whether or not it is the one that asks on a given side.
    bool Condition_ShouldCreatureBeSlowedWhenMoving(const cCreatureInst& creature) const override { return !IsMe(creature); }
};

RULE_CLASS(cCreatureInst1204, cCreatureInst) {
    void Effect_ThisDeath() override { for (int i = 0; i < 2; ++i) manager().Execute(cCommandGearCreate{1113, Own()}); }
};

// A bomb with a long fuse.
RULE_CLASS(cCreatureInst1205, cTimeBomb) {};

// Finds three cards if it is left in peace, and goes home. It never stands in anybody's way.
RULE_CLASS(cCreatureInst1206, cCounterCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // PayTribute() comes last, so that it is not called on the other side's turn or after the
        // tribute is paid. Until it succeeds, the creature simply stays.
        if (!MyTurn(team) || IsTributePaid() || !PayTribute()) return;
        Draw(3, Own());
        // Has to follow everything else, as Here() must still name the slot in which the creature
        // stands.
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = Here(), .HandOf = Own()});
    }
    bool Condition_CanCreatureBlock(const cCreatureInst& blocker, const cCreatureInst&) const override { return !IsMe(blocker); }
};

RULE_CLASS(cCreatureInst1207, cCreatureInst) {
    void Trigger_HeroAbilityUsed(cHeroInst& hero, cHeroAbility&) override { if (IsAlive && hero.Team == Own()) GiveTo(*this, {{ATTACK, 1, 1}}); }
};

RULE_CLASS(cCreatureInst1210, cCreatureInst) {
    void Effect_ThisDeath() override {
        // Only the id goes to the hand, so what this creature gained in play does not come along.
        AddToHand(1210, Own());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(reborn_creatures_1115_1210)
