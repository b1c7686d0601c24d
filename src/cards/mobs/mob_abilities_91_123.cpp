/*
 * More hero abilities of mobs, some used on demand and some passive. Used ones carry out their
 * effect and then call NotifyAbilityUsed, even where there was nothing to take. Passive ones lend
 * stats or change card costs when queried, soften damage before it lands, or react once damage, a
 * battle hit or a death has happened. Two of them keep state between events, which
 * Effect_ThisStartTurn sets afresh at the start of either side's turn. Templates cover families
 * that differ in a number, a card pile or a creature id.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cMobAbility_91, cTargetedAbility<CREATURE, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(3, MAGICAL, at);
        NotifyAbilityUsed();
    }
};

// While its hero is nearly beaten, its creatures are fast and strong. A clone forgets how the turn began.
RULE_CLASS(cMobAbility_92, cHeroAbilityPassive) {
    // The bound itself counts: the help is there at 5 health and gone at 6.
    static constexpr int LIMIT = 5;
    int mHealthAtStart = 0;
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Worked out from the hero's present health at each query, so healing above the limit ends
        // the bonus with nothing to undo.
        const bool isHelped = (name == HASTE || name == ATTACK) && creature.Team == Own() && creature.IsAlive && Hero().Health <= LIMIT;
        return isHelped && MayBeUsed() ? 1 : 0;
    }
    void Effect_ThisStartTurn(eTeam, double) override { mHealthAtStart = Hero().Health; }
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData&) override {
        // Announces the bonus only in a turn that began above the limit: from 8 down to 4 is
        // announced, while a turn begun at 4 stays quiet although the bonus is active.
        if (hero.Team == Own() && mHealthAtStart > LIMIT && hero.Health <= LIMIT) NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_93, cHeroAbilityPassive) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        // Each physical blow that really hurt its hero strengthens one random creature of its
        // side; a blow brought down to 0 gives nothing.
        if (!MayBeUsed() || hero.Team != Own() || damage.Type != PHYSICAL || damage.Amount <= 0) return;
        Give({{ATTACKUP, 1}}, {RANDOMFROMTEAM, Own()});
        NotifyAbilityUsed();
    }
};

// Bursts once a turn when its hero has taken enough, over everybody but itself.
RULE_CLASS(cMobAbility_94, cHeroAbilityPassive) {
    // Damage to its hero adds up over one turn, whoever's turn it is: blows of 3 and 2 reach the
    // threshold of 5 together.
    int mTurnDamage = 0;
    bool mHasBurst = false;
    void Effect_ThisStartTurn(eTeam, double) override {
        mTurnDamage = 0;
        mHasBurst = false;
    }
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        // Only magical and physical damage is counted, so UNAVOIDABLE damage never brings the
        // burst closer.
        if (!MayBeUsed() || hero.Team != Own() || (damage.Type != MAGICAL && damage.Type != PHYSICAL) || damage.Amount <= 0) return;
        mTurnDamage += damage.Amount;
        if (mTurnDamage < 5 || mHasBurst) return;
        // Set before the hits below: if they lead to more damage to its own hero, this trigger
        // runs again and must not burst a second time.
        mHasBurst = true;
        HitSlots(5, MAGICAL, {TEAM, Enemy()});
        HitSlots(5, MAGICAL, {TEAM, Own()});
        HitHero(5, MAGICAL, Enemy());
        NotifyAbilityUsed();
    }
};

// Who slips through an empty slot gets stuck.
RULE_CLASS(cMobAbility_96, cHeroAbilityPassive) {
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst&, cDamageData&) override {
        // The slot on its own side with the attacker's number is the one that faces it. IsEmpty
        // also wants no corpse there, so a corpse is enough to spare the attacker.
        if (!MayBeUsed() || !IsEmpty({Own(), attacker.SlotNum})) return;
        GiveTo(attacker, {{SLOW, 2}});
        NotifyAbilityUsed();
    }
};

// Amount is a change to the cost, so a discount is negative: with -1, a matching card of cost 4 is
// asked for at 3. Left out, Quorvans lets cards of every faction match.
template<int Amount, cQuorvans Quorvans = ALL_QUORVANS> struct cPatron : cHeroAbilityPassive {
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return team == Own() && contains(Quorvans, card.Quorvan) && MayBeUsed() ? Amount : 0;
    }
};
RULE_CLASS(cMobAbility_97, cPatron<-1, setOf({ELEMENTAL, MYSTICAL})>) {};
RULE_CLASS(cMobAbility_101, cPatron<-2, setOf({ELEMENTAL, MYSTICAL})>) {};
RULE_CLASS(cMobAbility_116, cPatron<-1>) {};

RULE_CLASS(cMobAbility_98, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        manager().Execute(cCommandGearDestroy{.Team = Enemy(), .InstId = -1});
        HitHero(1, PHYSICAL, Enemy());
        NotifyAbilityUsed();
    }
};

// Softens heavy blows, never below 1.
template<int Amount> struct cPadding : cHeroAbilityPassive {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        // Blows no bigger than Amount land in full, which is what keeps the result at 1 or more.
        // With Amount at 2, a blow of 3 becomes 1 and a blow of 2 stays 2.
        if (!MayBeUsed() || hero.Team != Own() || damage.Type != PHYSICAL || damage.Amount <= Amount) return;
        damage.Amount -= Amount;
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_100, cPadding<1>) {};
RULE_CLASS(cMobAbility_102, cPadding<2>) {};

RULE_CLASS(cMobAbility_103, cGivingAbility<ENEMY, cGift{SLOW}, cGift{WEAKENED}>) {};
RULE_CLASS(cMobAbility_104, cGivingAbility<ENEMY, cGift{SLOW}, cGift{WEAKENED, 2}>) {
    // Needs a living creature in the slot, as LivingAt is dereferenced without a check.
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at)->AbilityValue(PURESOUL) <= 0; }
};

RULE_CLASS(cMobAbility_105, cOwnCreaturesHave<cGift{HEALTH}>) {};
RULE_CLASS(cMobAbility_106, cOwnCreaturesHave<cGift{HEALTH, 2}>) {};
// Lent by a modifier like the health above, so a creature that changes sides loses it at once.
RULE_CLASS(cMobAbility_107, cOwnCreaturesHave<cGift{ARMOR}>) {};

template<int Amount> struct cDrainer : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        // Amount is given as a positive number and negated here, so cDrainer<2> adds -2 charges to
        // the enemy.
        AddCharges(-Amount, Enemy());
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_108, cDrainer<1>) {};
RULE_CLASS(cMobAbility_109, cDrainer<2>) {};

template<int Cards> struct cGravedigger : cHeroAbilityPassive {
    void Trigger_CreatureDeath(cCreatureInst&, cSlotPos at) override {
        // Only deaths on the enemy side count, and that side loses the cards. Each death triggers
        // separately: two deaths with Cards at 2 mill twice, 2 cards each time.
        if (!MayBeUsed() || at.Team == Own()) return;
        Mill(Cards, at.Team);
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_110, cGravedigger<1>) {};
RULE_CLASS(cMobAbility_111, cGravedigger<2>) {};

// A player may pick a slot on either side, while the AI is steered to its own.
template<int CreatureId> struct cSummoner : cTargetedAbility<CREATURE_SLOT, EITHER, FRIENDLY> {
    // A corpse blocks the slot just as a creature does.
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void UseAbilityCreatureSlotTarget(cSlotPos at) override {
        Summon(CreatureId, at);
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_112, cSummoner<707>) {};
RULE_CLASS(cMobAbility_113, cSummoner<708>) {};
RULE_CLASS(cMobAbility_114, cSummoner<709>) {};
RULE_CLASS(cMobAbility_115, cSummoner<710>) {};

RULE_CLASS(cMobAbility_117, cGivingAbility<FRIENDLY, cGift{REASSEMBLE}>) {};

// Picks a card out of the enemy's deck or hand; nobody hears of its leaving.
template<cList<int> cPlayer::*Pile> struct cCardThief : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        // Must be a reference, since the card has to leave the real pile. Pile is a pointer to
        // member that picks deck or hand at compile time.
        cList<int>& cards = Battle().Player(Enemy()).*Pile;
        // An empty pile would make the upper bound of the draw -1 and leave nothing to index.
        if (!cards.empty()) {
            const int index{Random(0, int(cards.size()) - 1)};
            // Copied before the erase, which moves the later cards forward.
            const int card = cards[std::size_t(index)];
            cards.erase(cards.begin() + index);
            AddToHand(card, Own());
        }
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_119, cCardThief<&cPlayer::Deck>) {};
RULE_CLASS(cMobAbility_120, cCardThief<&cPlayer::Hand>) {};

template<int Most> struct cLeech : cTargetedAbility<CREATURE, EITHER, ENEMY> {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // Read once, before anything happens, so that heal and hit are equal and never exceed what
        // the creature has: with Most at 3, a creature at 1 health heals the hero for 1 and takes
        // 1.
        const int health = std::min(Most, StatAt(at, HEALTH));
        HealHero(health, Own());
        HitSlots(health, UNAVOIDABLE, at);
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_121, cLeech<2>) {};
RULE_CLASS(cMobAbility_122, cLeech<3>) {};

// Halves everybody, itself included.
RULE_CLASS(cMobAbility_123, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        for (eTeam team : TEAMS) {
            // Each creature's health is read right before its own hit, and slots without a living
            // creature are passed over.
            for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
                if (LivingAt({team, slot})) HitSlots(halfOf(StatAt({team, slot}, HEALTH)), UNAVOIDABLE, cSlotPos{team, slot});
            // The hero follows its creatures, so its health is read after their hits have played
            // out. Rounding up means that 7 loses 4 and keeps 3, and that a hero at 1 is hit for
            // 1.
            HitHero(halfOf(Battle().Hero(team).Health), UNAVOIDABLE, team);
        }
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(mob_abilities_91_123)
