#include "cBreakoutGameData.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "texts.h"

cBreakoutUnits::cBreakoutUnits(const cJson& value) : mUnits(int(Scale(asNumber(value)))) {}

cBreakoutEffect::cBreakoutEffect(const cJson& object) {
    cRecordReader(object, "cBreakoutEffect")
        .May("PlaySound", PlaySound)
        .May("SetPaddleSize", SetPaddleSize)
        .May("ModBallSpeed", ModBallSpeed)
        .May("ModPaddleSpeed", ModPaddleSpeed)
        .May("ModAttack", ModAttack)
        .May("ModHealth", ModHealth)
        .May("ModScoreMultiplier", ModScoreMultiplier);
    for (auto* speed : {&ModBallSpeed, &ModPaddleSpeed})
        if (*speed) *speed = Scale(**speed);
}

cBreakoutItemDef::cBreakoutItemDef(const cJson& object) {
    cRecordReader(object, "cBreakoutItemDef")
        .Need("DefId", DefId)
        .Need("Enabled", Enabled)
        .Need("Points", Points)
        .Need("ImageName", ImageName)
        .Need("IsPowerup", IsPowerup)
        .Need("IsAbility", IsAbility)
        .May("FooterImageName", FooterImageName)
        .May("OnAddEffect", OnAddEffect);
}

cBreakoutEnemyDef::cBreakoutEnemyDef(const cJson& object) {
    cRecordReader(object, "cBreakoutEnemyDef")
        .Need("DefId", DefId)
        .Need("ImageName", ImageName)
        .Need("Health", Health)
        .Need("Points", Points)
        .Need("ItemDropChanceAttack", ItemDropChanceAttack)
        .Need("ItemDropChanceHealth", ItemDropChanceHealth)
        .Need("ItemDropChancePointMultiplier", ItemDropChancePointMultiplier)
        .Need("ItemDropChanceAbility", ItemDropChanceAbility)
        .Need("ItemDropChancePowerup", ItemDropChancePowerup)
        .Need("ItemDropRate", ItemDropRate)
        .May("OverlayImageName", OverlayImageName)
        .May("OnHitEffect", OnHitEffect)
        .May("OnDeathEffect", OnDeathEffect);
}

cBreakoutLevelDef::cBreakoutLevelDef(const cJson& object) {
    cRecordReader(object, "cBreakoutLevelDef")
        .Need("DefId", DefId)
        .Need("CellWidth", CellWidth)
        .Need("CellHeight", CellHeight)
        .Need("CellRows", CellRows)
        .Need("CellCols", CellCols)
        .Need("Cells", Cells);
}

int cBreakoutLevelDef::EnemyAt(int row, int column) const {
    const auto cell = std::size_t(row * CellCols + column);
    return cell < Cells.size() ? Cells[cell] : 0;
}

template <class Def> static std::map<int, Def> table(const cJson& list) {
    std::map<int, Def> defs;
    for (const cJson& object : list) {
        Def def(object);
        defs.insert_or_assign(def.DefId, std::move(def));
    }
    return defs;
}

cBreakoutGameData::cBreakoutGameData(const cJson& object) {
    cJson items, enemies, levels;
    cRecordReader(object, "cGameData")
        .Need("BaseBallSpeed", BaseBallSpeed)
        .Need("MinBallSpeed", MinBallSpeed)
        .Need("MaxBallSpeed", MaxBallSpeed)
        .Need("BaseFireballSpeed", BaseFireballSpeed)
        .Need("FireballLifetime", FireballLifetime)
        .Need("BasePaddleSpeed", BasePaddleSpeed)
        .Need("MinPaddleSpeed", MinPaddleSpeed)
        .Need("MaxPaddleSpeed", MaxPaddleSpeed)
        .Need("BasePaddleHealth", BasePaddleHealth)
        .Need("BasePaddleAttack", BasePaddleAttack)
        .May("MinPaddleAttack", MinPaddleAttack)
        .Need("MaxPaddleHealth", MaxPaddleHealth)
        .Need("MaxPaddleAttack", MaxPaddleAttack)
        .Need("BaseScoreMultiplier", BaseScoreMultiplier)
        .Need("MinScoreMultiplier", MinScoreMultiplier)
        .Need("MaxScoreMultiplier", MaxScoreMultiplier)
        .Need("ResetAbilitiesBetweenLevels", ResetAbilitiesBetweenLevels)
        .Need("ResetPowerupsBetweenLevels", ResetPowerupsBetweenLevels)
        .Need("ResetAbilitiesOnLifeLoss", ResetAbilitiesOnLifeLoss)
        .Need("ResetPowerupsOnLifeLoss", ResetPowerupsOnLifeLoss)
        .Need("ResetAttackBetweenLevels", ResetAttackBetweenLevels)
        .Need("ResetScoreMultiplierBetweenLevels", ResetScoreMultiplierBetweenLevels)
        .Need("ResetAttackOnLifeLoss", ResetAttackOnLifeLoss)
        .Need("ResetScoreMultiplierOnLifeLoss", ResetScoreMultiplierOnLifeLoss)
        .Need("PaddleHitSound", PaddleHitSound)
        .Need("PaddleLoseLifeSound", PaddleLoseLifeSound)
        .Need("WallHitSound", WallHitSound)
        .Need("RegenSound", RegenSound)
        .Need("ReassembleSound", ReassembleSound)
        .Need("ItemDropSpeed", ItemDropSpeed)
        .Need("Items", items)
        .Need("Enemies", enemies)
        .Need("Levels", levels)
        .Need("LevelOrder", LevelOrder);
    ItemDefs = table<cBreakoutItemDef>(items);
    EnemyDefs = table<cBreakoutEnemyDef>(enemies);
    LevelDefs = table<cBreakoutLevelDef>(levels);
}

template <class Def> static const Def& entry(const std::map<int, Def>& defs, int id, const char* kind) {
    const auto found = defs.find(id);
    if (found == defs.end()) throw cGameError(std::string("The sideshow has no such ") + kind, {{"id", id}});
    return found->second;
}
const cBreakoutItemDef& cBreakoutGameData::GetItemDef(int id) const { return entry(ItemDefs, id, "item"); }
const cBreakoutEnemyDef& cBreakoutGameData::GetEnemyDef(int id) const { return entry(EnemyDefs, id, "block"); }
const cBreakoutLevelDef& cBreakoutGameData::GetLevelDef(int id) const { return entry(LevelDefs, id, "level"); }
