/*
 * Keeps one block of the grid: its picture, its health and what its loss sets off. Each hit comes
 * in through UpdateHealth(), which shows the damage and then either darkens the block or lets it
 * die, with points, an effect and perhaps an item. Some kinds mend or come back by timer, the
 * latter by taking on another definition in the same cell. Health of 0 means dead, and the game's
 * lookups then pass over the block although it may still be fading.
 */
#include "cmpEnemy.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cmpBreakout.h"
#include "cmpItem.h"
#include "frame/shortcuts.h"

using Item = cBreakoutItemDef;
using Kind = cBreakoutEnemyDef;

cmpEnemy::cmpEnemy(cmpBreakout& game, const cBreakoutEnemyDef& def, const cBreakoutLevelDef& level, int row, int column)
    : cmpSprite(game, level.CellWidth, level.CellHeight), CellRow(row), CellCol(column), mDef(&def), mHealth(def.Health) {
    constexpr double FONT_SIZE = 22;
    PlaceAt(column * level.CellWidth, row * level.CellHeight);
    ShowPicture();
    mDamage = mDrawn->AddChildComponent(CreateNumber("Komika", FONT_SIZE));
    mDamage->SetHorizontalAlignment(eKivoHAlign::CENTER);
    mDamage->visible = false;
}

void cmpEnemy::ShowPicture() {
    discard(mSprite);
    // At index 0 it stays beneath the damage number, also when Reassemble() changes the picture
    // later.
    mSprite = mDrawn->AddChildComponentAt(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset(mDef->ImageName)), 0);
    if (!mDef->OverlayImageName.empty()) ShowShine();
}

// Light runs across it every few seconds, and stays within its shape.
void cmpEnemy::ShowShine() {
    constexpr double SWEEP = .5, PAUSE = 3;
    const auto shine = mSprite->Add(ui::New<ui::Node>());
    shine->layer = true;
    shine->blend = ui::Blend::Overlay;
    const auto light = shine->Add(ui::New<ui::Picture>(cResourceMgr::GetInstance().getBitmapAsset(mDef->OverlayImageName)));
    // Added last, the block's own bitmap cuts the light to its outline; the layer keeps that
    // blending among these nodes.
    shine->Add(ui::New<ui::Picture>(mSprite->GetBitmap()))->blend = ui::Blend::Keep;
    light->x = -Width();
    timer().Animate(light, SWEEP).To<&ui::Node::x>(Width()).Ease(ui::ease::Linear).Repeat(-1, false, PAUSE);
}

// ---- hits

void cmpEnemy::UpdateHealth(int change) {
    // Without piercing, an attack of 5 takes 1 from an armoured block.
    if (mDef->DefId == Kind::ARMOURED && change < 0 && !mGame.Paddle()->HasAbility(Item::ABILITY_PIERCE)) change = -1;
    if (change == 0) return;
    mHealth = std::max(mHealth + change, 0);
    ShowDamage(change);
    if (IsDead()) {
        mGame.UpdateScore(mDef->Points);
        return Die();
    }
    // The undo that ApplyEffect() returns is dropped, so such effects last.
    if (change < 0 && mDef->OnHitEffect) mGame.ApplyEffect(*mDef->OnHitEffect);
    // A block with 3 of 4 left is drawn at .75 of its brightness, and mending brightens it again.
    const float left = float(mHealth) / float(mDef->Health);
    mSprite->colour.mul = {left, left, left, 1};
}

void cmpEnemy::ShowDamage(int change) {
    constexpr double TOP = -25, RISE = .4, MENDS_AFTER = .25;
    ShowChange(*mDamage, change);
    mDamage->y = (mSprite->Height() - mDamage->Height()) / 2;
    mDamage->visible = true;
    mDamage->alpha = 1;
    // Else the tween of an earlier hit would go on moving this number and hide it too soon.
    timer().KillTweens(mDamage);
    timer().Animate(mDamage, RISE).To<&ui::Node::y>(Scale(TOP)).To<&ui::Node::alpha>(0).Ease(ui::ease::Linear).Done([this] { mDamage->visible = false; });
    // The mending itself comes through here with a change of 1 and has to stop, or it would set
    // off the next one without end.
    if (mDef->DefId != Kind::REGENERATING || change > 0) return;
    timer().After(this, RISE + MENDS_AFTER, [this] {       // also after the next hit: each loss mends by 1
        if (IsDead()) return;
        mGame.PlaySound(mGame.GameData.RegenSound);
        UpdateHealth(1);
    });
}

void cmpEnemy::Die() {
    constexpr double FADE = .25;
    timer().Animate(mSprite, FADE).To<&ui::Node::alpha>(0).Ease(ui::ease::Linear).Done([this] {
        mSprite->visible = false;
        if (mDef->DefId == Kind::REASSEMBLING) Reassemble();
    });
    // Effect and item come at once, while the picture is still fading.
    if (mDef->OnDeathEffect) mGame.ApplyEffect(*mDef->OnDeathEffect);
    if (mDef->ItemDropRate > 0) DropItem();
}

// As a block of any other kind. It counts once it is there.
void cmpEnemy::Reassemble() {
    constexpr double FADE = .25;
    constexpr std::array KINDS{1, 2, 3, 4, 5, 6, 8};
    mDef = &mGame.GameData.GetEnemyDef(KINDS[std::size_t(mGame.RandomIntFromRange(0, int(KINDS.size())))]);
    ShowPicture();
    mSprite->alpha = 0;
    timer().Animate(mSprite, FADE).To<&ui::Node::alpha>(1).Ease(ui::ease::Linear).Done([this] {
        mGame.PlaySound(mGame.GameData.ReassembleSound);
        // Until now the health was 0, so balls flew through the returning block.
        mHealth = mDef->Health;
    });
}

// ---- what it leaves

void cmpEnemy::DropItem() {
    // With a rate of 15 the draws from 1 to 15 leave an item, which is 15 in 100.
    if (mGame.RandomIntFromRangeInclusive(1, 100) > mDef->ItemDropRate) return;
    const int id = ChooseItem();
    if (id == 0) return;
    const auto item = ui::New<cmpItem>(mGame, mGame.GameData.GetItemDef(id));
    item->PlaceAt(CenterX() - item->Width() / 2, y);
}

// Draws a kind by weight, then an item of that kind evenly. With chances of 10, 10, 30, 25 and 25,
// a pick of 25 passes the sums 10 and 20 and stops at 50, the point multiplier. Both sums are cut
// to whole numbers in the same way, so the last one equals `all`. If all chances are 0, no sum
// exceeds the pick and the result is 0, for no item.
int cmpEnemy::ChooseItem() {
    const std::array chances{mDef->ItemDropChanceAttack, mDef->ItemDropChanceHealth, mDef->ItemDropChancePointMultiplier,
                             mDef->ItemDropChanceAbility, mDef->ItemDropChancePowerup};
    // In the same order as the chances above, since one index serves both.
    const std::array<std::vector<int>, chances.size()> items{{{Item::ITEM_ATTACK}, {Item::ITEM_HEALTH}, {Item::ITEM_POINT_MULTIPLIER},
        {Item::ALL_ABILITIES.begin(), Item::ALL_ABILITIES.end()}, {Item::ALL_POWERUPS.begin(), Item::ALL_POWERUPS.end()}}};
    int all = 0, sum = 0;
    for (const double chance : chances) all = int(all + chance);
    const int pick = mGame.RandomIntFromRangeInclusive(0, all - 1);
    for (std::size_t kind = 0; kind < chances.size(); ++kind) {
        sum = int(sum + chances[kind]);
        if (sum <= pick) continue;
        std::vector<int> candidates = items[kind];
        std::erase_if(candidates, [this](int id) {      // these two are of no use twice
            return (id == Item::POWERUP_ANCIENTS_WILL || id == Item::POWERUP_STRANGE_CONCOCTION) && mGame.Paddle()->HasPowerup(id);
        });
        return candidates[std::size_t(mGame.RandomIntFromRange(0, int(candidates.size())))];
    }
    return 0;
}
