/*
 * Lets a dropped item fall by a fixed speed each step until the paddle catches it or it leaves the
 * field below; either way it marks itself for cleanup.
 */
#include "cmpItem.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cmpBreakout.h"

cmpItem::cmpItem(cmpBreakout& game, const cBreakoutItemDef& def) : cmpSprite(game, 0, 0), ItemDef(def) {
    const auto picture = mDrawn->AddChildComponent(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset(def.ImageName)));
    ChangeSize(picture->Width(), picture->Height());
}

// Its left edge decides whether the paddle catches it.
void cmpItem::Update(double seconds) {
    y += mGame.GameData.ItemDropSpeed * seconds;
    const cSides paddle = mGame.Paddle()->Sides();
    // The tested line runs from the item's top before the step to its bottom now, so a long step
    // cannot jump over the paddle's upper edge.
    const bool isCaught = CollisionLineSegmentLineSegment({mBefore.x, mBefore.y, x, Sides().Bottom}, {paddle.Left, paddle.Top, paddle.Right, paddle.Top});
    if (isCaught) Catch();
    ShouldCleanup = isCaught || y > mGame.Height();
}

// Powerups and abilities have their effect applied by the paddle, which ignores one it already
// holds; the points count even then.
void cmpItem::Catch() {
    mGame.UpdateScore(ItemDef.Points);
    if (ItemDef.IsPowerup) mGame.Paddle()->AddPowerup(ItemDef.DefId);
    else if (ItemDef.IsAbility) mGame.Paddle()->AddAbility(ItemDef.DefId);
    else if (ItemDef.OnAddEffect) mGame.ApplyEffect(*ItemDef.OnAddEffect);
}
