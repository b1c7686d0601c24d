// A side's hero: its health decides the battle, its mana pays for cards, and its three abilities fill with charges.
#pragma once
#include "cBattleObjects.h"
#include "cHeroDef.h"

struct cHeroInst : cRuleObject {
    cHeroInst() : cRuleObject(eKind::Hero) {}
    using cLevels = std::array<int, 4>;                  // of the abilities; the fourth only adds health and mana
    // The class of the hero, or a plain one. Level 0 of an ability gives a placeholder that is never ready.
    static cHeroInst& GetSpecificHeroInst(const cHeroDef& def, eTeam team, const cLevels& levels);
    cHeroInst& Clone() const;                            // into the current memory

    const cHeroDef* HeroDef = nullptr;
    int Health = 0, Mana = 0;                            // without upper limits
    std::array<cHeroAbility*, 3> Abilities{};
    cList<double> DenyChargesTurn;                       // turns in which it gains no charges; a clone forgets them

    bool IsAlive() const { return Health > 0; }
    cHeroAbility& GetAbility(int position) const;
    int TakeDamage(cDamageData& damage);                 // what was dealt
    void Heal(int amount, bool healWhenDead = false);
    void GiveManaForTurn(bool firstTurn);
    void GainChargesForTurn(bool firstTurn);
    void UseMana(int amount);                            // throws when there is too little: callers look first
    void ModifyManaFromSpell(int amount, bool set = false);
    void ChangeCanGainCharges(double turn) { DenyChargesTurn.push_back(turn); }
    // Returns the change that was made. Position -1 means every charged ability, or a random one that can still move.
    int ModifyCharges(int amount, int position = -1, bool random = false, bool turnGain = false);
    void SetInitialHealthAndManaOffset(int health, int mana);
    void SetOverrideHealthAndMana(int health, int mana);        // -1 keeps the value

    // ---- counters; the totals and gains grow on the original battle only
    int TotalDamageTaken = 0, TotalHealingTaken = 0, TotalManaGained = 0;
    int StatTurnDamageCounter = 0, StatTurnManaGained = 0, StatTurnHealthGained = 0;
    void ResetTurnStats();

    // ---- for the screen
    bool StatTurnManaGainedFromSpell = false, IsCurrentAITarget = false;
    std::vector<cShownDamage> DamageTakenToDisplay;

protected:
    virtual void CreateAbilities(const cLevels& levels);
    void SetAbility(int position, std::string_view className, const cParams& params, int level);
};
