#include "rewardDrops.h"
#include <random>

static double chance() {                                // of its own: the generators of battles and music stay as they are
    static std::mt19937 generator{std::random_device{}()};
    return std::uniform_real_distribution<>()(generator);
}

static void CreateDrop(cKivoComponent& map, const cmpWorldMapNode& node, cmpDrop::eType type, int amount, int defId) {
    const cWorldMapNode& def = node.NodeDef();
    cmpDrop::cFall fall;
    fall.Speed = {Scale((chance() - .5) * 200), Scale(-(chance() * 100 + 300))};
    fall.From = {Scale(def.GlobalX()) - node.Width() / 2, Scale(def.GlobalY()) - node.Height() / 2 - Scale(10)};
    fall.Floor = Scale(def.GlobalY() + (chance() - .5) * 100);
    map.AddChildComponent(ui::New<cmpDrop>(fall, type, amount, defId));
}

static void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, cmpDrop::eType type, int amount, int defId = 0) {
    const int piece = type != cmpDrop::TYPE_COIN ? 1 : amount < 100 ? 50 : amount < 400 ? 65 : 70;
    for (; amount > 0; amount -= piece) CreateDrop(map, node, type, std::min(amount, piece), defId);
}

void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, const cNodeCompletionReward& reward) {
    SpawnDrops(map, node, cmpDrop::TYPE_COIN, reward.Coins);
    SpawnDrops(map, node, cmpDrop::TYPE_ENERGY, reward.Energy);
    SpawnDrops(map, node, cmpDrop::TYPE_GEM, reward.Gems);
    if (reward.StoneDefId > 0) SpawnDrops(map, node, cmpDrop::TYPE_STONE, reward.StoneAmount, reward.StoneDefId);
    if (reward.EssenceDefId > 0) SpawnDrops(map, node, cmpDrop::TYPE_ESSENCE, reward.EssenceAmount, reward.EssenceDefId);
}

void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, const cBattleReward& reward) {
    switch (reward.Type) {
    case cBattleReward::TYPE_COINS: return SpawnDrops(map, node, cmpDrop::TYPE_COIN, reward.Amount);
    case cBattleReward::TYPE_GEMS: return SpawnDrops(map, node, cmpDrop::TYPE_GEM, reward.Amount);
    case cBattleReward::TYPE_STONE: return SpawnDrops(map, node, cmpDrop::TYPE_STONE, reward.Amount, reward.DefId);
    case cBattleReward::TYPE_ESSENCE: return SpawnDrops(map, node, cmpDrop::TYPE_ESSENCE, reward.Amount, reward.DefId);
    case cBattleReward::TYPE_ENERGY: return SpawnDrops(map, node, cmpDrop::TYPE_ENERGY, reward.Amount);
    default: return;                                    // cards do not lie about
    }
}
