/*
 * Implements a piece of gear whose effect is a random event. When its own side plays a card and
 * has played at least three this turn, a number is rolled and a switch turns it into one outcome,
 * good or bad for either side. A flag limits this to one roll until a turn start clears it, and
 * the flag is carried along when the battle objects are copied, so a copy cannot roll again.
 */
#include "shapes.h"

namespace {

// Once a turn, when its side has played three cards, one of twenty-one things happens to somebody.
RULE_CLASS(cGearInst941, cGearInst) {
    void Effect_ThisStartTurn(eTeam, double) override { mUsed = false; }
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam team) override {
        // At least three, not exactly three, so gear that missed the third card can still fire on
        // the fourth.
        if (team != Own() || mUsed || Battle().Player(Own()).CardsPlayedThisTurn.size() < 3) return;
        // Set before the outcome runs, so a card event raised by the outcome itself is stopped by
        // the guard above.
        mUsed = true;
        // The bounds must match the cases in Happen; a roll without a case would use up the turn
        // for nothing.
        const int roll{Random(0, 20)};
        Happen(roll);
        NotifyUsedTurnEffect();
    }
    void CopyOwnState(const cBattleObjects& from) override { mUsed = static_cast<const cGearInst941&>(from).mUsed; }

private:
    void Happen(int roll) {
        switch (roll) {
        case 0: return Give({{ATTACKUP, 1}, {HEALTH, 1}}, {TEAM, Own()});
        case 1: return HitHero(1, SPECIAL_HALF, Own());
        case 2: return HitHero(1, SPECIAL_HALF, Enemy());
        case 3: return Draw(1, Own());
        case 4: return Draw(1, Enemy());
        case 5: return AddMana(3, Own());
        case 6: return AddMana(-3, Own());
        case 7: return SetAllCharges(-99);
        case 8: return SetAllCharges(99);
        case 9: return manager().Execute(cCommandBattleAddExtraTurn{.Team = Own()});
        case 10: return manager().Execute(cCommandGearStealRandom{.CasterTeam = Own(), .MaxCost = 99});
        case 11: return HealHero(5, Own());
        case 12: return manager().Execute(cCommandPlayerSwitchHands{Enemy(), Own()});
        case 13: Mill(6, Enemy()); return;
        case 14: DiscardRandom(Enemy()); return;
        case 15: return eachLiving(eTeam::None, [&](const cCreatureInst& each) { manager().Execute(cCommandPolymorphCreature{each.Here(), 2, this}); });
        case 16: return manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = {Own(), -1}});
        case 17: return manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = Own()});
        case 18: return Give({{POISONED, 1}}, {TEAM, Own()});
        case 19: return Summon(804, {Own(), -1}, true);
        case 20: manager().Execute(cCommandGearCopy{Own(), *this, true}); return;
        }
    }
    // The amount is added to what is there, not assigned, and both sides get the same change.
    void SetAllCharges(int change) {
        AddCharges(change, Own());
        AddCharges(change, Enemy());
    }
    bool mUsed = false;
};

}
CLASS_TABLE(tribes_gear_941)
