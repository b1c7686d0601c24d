/*
 * Rules for another range of gear, from lasting modifiers to effects that come once a turn. Turn
 * gear works in Act, and where Effect_ThisEnter does something else, arrival and later turns
 * differ on purpose of the rule. Gear that guards its hero lowers damage.Amount in
 * Trigger_HeroTakingDamage, before the blow lands. Two classes count during battle, one the blows
 * it can still stop and one the cards played this turn, and both hand their counter on in
 * CopyOwnState.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cGearInst414, cTurnGear) {
    void Act() override {
        Give({{CURSED, Int("Amount")}}, {RANDOMFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst415, cTurnGear) {
    void Act() override {
        AddRandomCharge(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst422, cTurnGear) {
    void Act() override {
        HitHero(Int("HeroDamage"), PHYSICAL, Enemy());
        AddMana(Int("ManaLoss"), Enemy());
    }
};

// Stops the next two blows against its hero, however hard.
RULE_CLASS(cGearInst425, cGearInst) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        // Blows of other types, and those already reduced to 0, return here and so do not use up
        // one of the two preventions.
        if (hero.Team != Own() || (damage.Type != MAGICAL && damage.Type != PHYSICAL) || damage.Amount <= 0) return;
        NotifyUsedTurnEffect();
        damage.Amount = 0;
        // Counts down after the blow is stopped: the first takes mPrevents from 2 to 1, the second
        // to 0, and the gear goes only once that blow too has been emptied.
        if (--mPrevents <= 0) DestroyMyself();
    }
    // A copy would otherwise start with 2 preventions again, even if one had been used.
    void CopyOwnState(const cBattleObjects& from) override { mPrevents = static_cast<const cGearInst425&>(from).mPrevents; }
    int mPrevents = 2;
};

// Finds a rogue, makes rogues cheaper, and their weapons sharper.
RULE_CLASS(cGearInst426, cGearInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Subtypes = {"rogue"}}});
        NotifyUsedTurnEffect();
    }
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && card.HasSubtype("rogue") ? -1 : 0; }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        // The gift is given at entry only, so rogues already in play when this gear arrives get
        // none, unlike the cost modifier, which holds for as long as the gear does.
        if (creature.Team == Own() && creature.HasSubtype("rogue")) GiveTo(creature, {{PIERCE, 1}});
    }
};

RULE_CLASS(cGearInst472, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override { Summon(352, {Own(), -1}); }
};

// A quick relief that one pays for.
RULE_CLASS(cGearInst473, cTurnGear) {
    // Does not call Act, so arrival brings the healing alone, and the price is first due when Act
    // runs.
    void Effect_ThisEnter() override { HealHero(3, Own()); }
    void Act() override { HitHero(1, MAGICAL, Own()); }
};

RULE_CLASS(cGearInst474, cShieldGear<PHYSICAL>) { cGearInst474() : cShieldGear(4) {} };

RULE_CLASS(cGearInst475, cTurnGear) {
    void Effect_ThisEnter() override { HitSlots(1, PHYSICAL, {RANDOMFROMTEAM, Enemy()}); }
    void Act() override { HitHero(1, PHYSICAL, Enemy()); }
};

RULE_CLASS(cGearInst476, cGearInst) {
    void Effect_ThisEnter() override {
        Draw(1, Own());
        AddMana(1, Own());
    }
};

// Each card that the enemy loses from its hand also hurts its hero.
RULE_CLASS(cGearInst487, cGearInst) {
    // Discarding and banishing from the hand are reported by separate triggers, so both must lead
    // to Punish.
    void Trigger_PlayerDiscard(eTeam team, const cCardDef&) override { Punish(team); }
    void Trigger_PlayerBanishedFromHand(eTeam team, const cCardDef&) override { Punish(team); }
    void Punish(eTeam team) { if (team != Own()) HitHero(1, PHYSICAL, team); }
};

RULE_CLASS(cGearInst492, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == RESIST && creature.IsAlive && creature.Team == Own() ? 1 : 0; }
};

// Shuffles a discarded card into the deck again, every turn.
RULE_CLASS(cGearInst493, cTurnGear) {
    void Act() override {
        const auto& pile = Battle().Player(Own()).DiscardPile;
        // An empty pile must end here, for the draw below needs at least one card to choose from.
        if (pile.empty()) return;
        const int drawn{Random(0, int(pile.size()) - 1)};
        // Keeps the card's id by value, because pile refers to the living discard pile and the
        // next command takes the card out of it.
        const int card = pile[std::size_t(drawn)];
        // Takes the card out of the discard pile first; the command after it then puts the same id
        // into the deck at a random position. Without this step the card would be in both places.
        manager().Execute(cCommandPlayerSearchDiscardForCard{.Team = Own(), .DefId = card, .Banish = true, .Limit = 1});
        manager().Execute(cCommandPlayerAddCardToDeck{card, Own(), POSITION_RANDOM});
        NotifyUsedTurnEffect();
    }
};

// Whenever the enemy is milled, one more card goes along.
RULE_CLASS(cGearInst500, cGearInst) {
    void Trigger_PlayerMill(eTeam team, const std::vector<const cCardDef*>&) override {
        if (team == Own()) return;
        // Answers each mill with a single card, however many cards the mill itself took.
        manager().Execute(cCommandPlayerMill{.Team = team, .Amount = 1, .IsCopy = true});
        NotifyUsedTurnEffect();
    }
};

// Helps with attack and with health in turn.
RULE_CLASS(cGearInst501, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Read at every query, so the bonus switches by itself with the turn number: turn 4 gives
        // attack, turn 5 gives health.
        const bool isEvenTurn = int(Battle().CurrentTurnNumber) % 2 == 0;
        return name == (isEvenTurn ? ATTACK : HEALTH) && creature.IsAlive && creature.Team == Own() ? 1 : 0;
    }
};

// Each card after the first in the enemy's turn costs its hero 1 health.
RULE_CLASS(cGearInst502, cGearInst) {
    // Starts again at the beginning of either side's turn, as the team is not checked.
    void Effect_ThisStartTurn(eTeam, double) override { mCardsPlayed = 0; }
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam team) override {
        // The count goes up before the team is looked at, so it must stay first in the condition.
        // Three enemy cards in one turn bring it to 1, 2 and 3, and the last two cost 1 health
        // each.
        if (++mCardsPlayed <= 1 || team == Own()) return;
        HitHero(1, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
    void CopyOwnState(const cBattleObjects& from) override { mCardsPlayed = static_cast<const cGearInst502&>(from).mCardsPlayed; }
    int mCardsPlayed = 0;
};

RULE_CLASS(cGearInst506, cTurnGear) {
    void Act() override {
        // Mana comes only while its own side has no creature at all.
        if (Count(Own()) > 0) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst509, cTurnGear) {
    void Act() override {
        Mill(1, Enemy());
        NotifyUsedTurnEffect();
    }
};

// No physical blow reaches its hero until its next turn.
RULE_CLASS(cGearInst527, cTurnGear) {
    void Act() override {
        // No counter is needed for the duration: the gear lasts until its own Act first runs, and
        // the trigger below works until then.
        DestroyGear(*this);
        NotifyUsedTurnEffect();
    }
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (hero.Team != Own() || damage.Type != PHYSICAL) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(gear_414_527)
