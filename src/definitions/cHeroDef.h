// One hero, read only: health and mana, up to three charged abilities named by their classes, and the
// values that upgrades add.
#pragma once
#include "cParams.h"
#include <array>

struct cHeroDef {
    cHeroDef() = default;                               // tests make their own
    explicit cHeroDef(const cJson& object);

    int DefId = 0, Health = 0, Mana = 0, HeroTier = 2, PrimaryAbility = 0;
    eQuorvans Quorvan = NONE;
    bool Enabled = false, IsMob = false;
    std::array<std::string, 3> AbilityClass;            // the registry's name of each class, empty for none
    std::array<cParams, 4> AbilityParameters;           // the fourth holds Health1 to 3 and Mana1 to 3
    std::array<cParams, 3> PerkParameters;

    std::string HeroName() const;
    std::string HeroDescription() const;
    // Abilities are counted from 1 to 4 here.
    std::string GetAbilityName(int n) const;
    std::string AbilityName(int n, int level = 0) const;
    std::string AbilityDescription(int n, int level = 0, bool general = false) const;
    std::string GetAbilityIcon(int n) const;
    int GetAbilityManaCost(int n, int level) const;
    int GetAbilityChargeCost(int n, int level) const;
    double GetAbilityChance(int, int) const { return 0; }       // of a second use: no ability has one
    int GetMaxUpgradeLevel() const { return 1; }
    int GetPerkParameterInteger(std::string_view key, int perk) const;
    const std::string& GetPerkParameterString(std::string_view key, int perk) const;
    // Starting health and mana with all upgrades up to a level of the fourth ability.
    int HealthAtLevel(int level) const;
    int ManaAtLevel(int level) const;
    int CalculateHeroHealth() const;                    // with the local player's upgrades
    int CalculateHeroMana() const;
    std::string GetBackgroundName() const;

private:
    struct cAbilityKeys { std::string TextPrefix, Icon; };
    cAbilityKeys KeysOf(int n) const;
    const std::string& ClassOf(int n) const;
    const cParams& ParametersOf(int n) const;
    const cParams& Perk(int perk) const;
    std::string Key() const { return "hero_" + std::to_string(DefId); }
    std::string PerkOwner() const { return "Hero " + std::to_string(DefId) + " Perks"; }
};
