// What the sideshow is played with: its numbers, its blocks and levels, and what falls from them.
#pragma once
#include "cUtils.h"
#include "json.h"
#include <array>
#include <map>
#include <optional>

// A length or speed of the document, in whole units of the display.
struct cBreakoutUnits {
    cBreakoutUnits() = default;
    explicit cBreakoutUnits(const cJson& value);
    operator int() const { return mUnits; }
private:
    int mUnits = 0;
};

// What an item or a block does, as far as it is given. The same record takes it back.
struct cBreakoutEffect {
    cBreakoutEffect() = default;
    explicit cBreakoutEffect(const cJson& object);
    std::optional<int> PlaySound, SetPaddleSize;
    std::optional<double> ModBallSpeed, ModPaddleSpeed;
    std::optional<int> ModAttack, ModHealth;
    std::optional<double> ModScoreMultiplier;
};

struct cBreakoutItemDef {
    enum eItem : int {
        ABILITY_PIERCE = 1, ABILITY_OVERRUN, ABILITY_SPLASH,
        POWERUP_FIREBALL, POWERUP_ANCIENTS_WILL, POWERUP_STRANGE_CONCOCTION, POWERUP_SLOW, POWERUP_HASTE,
        ITEM_ATTACK, ITEM_HEALTH, ITEM_POINT_MULTIPLIER
    };
    static constexpr std::array ALL_ABILITIES{ABILITY_PIERCE, ABILITY_OVERRUN, ABILITY_SPLASH};
    static constexpr std::array ALL_POWERUPS{POWERUP_FIREBALL, POWERUP_ANCIENTS_WILL, POWERUP_STRANGE_CONCOCTION, POWERUP_SLOW, POWERUP_HASTE};

    explicit cBreakoutItemDef(const cJson& object);
    int DefId = 0, Points = 0;
    bool Enabled = false, IsPowerup = false, IsAbility = false;         // neither: it acts once
    std::string ImageName, FooterImageName;
    std::optional<cBreakoutEffect> OnAddEffect;
};

struct cBreakoutEnemyDef {                              // a kind of block
    enum eKind : int { ARMOURED = 5, REGENERATING, REASSEMBLING };
    explicit cBreakoutEnemyDef(const cJson& object);
    int DefId = 0, Health = 0, Points = 0;
    std::string ImageName, OverlayImageName;
    int ItemDropRate = 0;                               // per cent
    double ItemDropChanceAttack = 0, ItemDropChanceHealth = 0, ItemDropChancePointMultiplier = 0, ItemDropChanceAbility = 0,
           ItemDropChancePowerup = 0;                   // weights
    std::optional<cBreakoutEffect> OnHitEffect, OnDeathEffect;
};

struct cBreakoutLevelDef {
    explicit cBreakoutLevelDef(const cJson& object);
    int EnemyAt(int row, int column) const;             // a kind of block, up to 0 for none
    int DefId = 0, CellRows = 0, CellCols = 0;
    cBreakoutUnits CellWidth, CellHeight;
    std::vector<int> Cells;                             // row by row
};

struct cBreakoutItemInst {                              // an ability or power-up that the paddle holds
    const cBreakoutItemDef* ItemDef;
    std::optional<cBreakoutEffect> UndoEffect;
};

struct cBreakoutGameData {
    explicit cBreakoutGameData(const cJson& object);
    const cBreakoutItemDef& GetItemDef(int id) const;   // these throw for an unknown id
    const cBreakoutEnemyDef& GetEnemyDef(int id) const;
    const cBreakoutLevelDef& GetLevelDef(int id) const;

    cBreakoutUnits BaseBallSpeed, MinBallSpeed, MaxBallSpeed, BaseFireballSpeed, BasePaddleSpeed, MinPaddleSpeed, MaxPaddleSpeed, ItemDropSpeed;
    double FireballLifetime = 0;                        // no rule asks for it
    int BasePaddleHealth = 0, MaxPaddleHealth = 0, BasePaddleAttack = 0, MinPaddleAttack = 0, MaxPaddleAttack = 0;
    double BaseScoreMultiplier = 1, MinScoreMultiplier = 1, MaxScoreMultiplier = 1;
    bool ResetAbilitiesBetweenLevels = false, ResetPowerupsBetweenLevels = false, ResetAttackBetweenLevels = false,
         ResetScoreMultiplierBetweenLevels = false;
    bool ResetAbilitiesOnLifeLoss = false, ResetPowerupsOnLifeLoss = false, ResetAttackOnLifeLoss = false, ResetScoreMultiplierOnLifeLoss = false;
    int PaddleHitSound = 0, PaddleLoseLifeSound = 0, WallHitSound = 0, RegenSound = 0, ReassembleSound = 0;
    std::map<int, cBreakoutItemDef> ItemDefs;
    std::map<int, cBreakoutEnemyDef> EnemyDefs;
    std::map<int, cBreakoutLevelDef> LevelDefs;
    std::vector<int> LevelOrder;
};
