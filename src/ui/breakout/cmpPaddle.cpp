/*
 * Moves the player's paddle by the keys, keeps its speed, attack and health within the limits of
 * the game data, and holds the items it has caught. Taking an item applies its effect through the
 * game and stores the effect that undoes it; dropping the item applies that one. A lost life can
 * drop every item, and an undo effect can cost a life, so these methods may run inside each other.
 */
#include "cmpPaddle.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cmpBreakout.h"
#include "cmpBreakoutUI.h"
#include "frame/shortcuts.h"

using Item = cBreakoutItemDef;

cmpPaddle::cmpPaddle(cmpBreakout& game)
    : cmpSprite(game, 0, 0), mSpeed(game.GameData.BasePaddleSpeed), mAttack(game.GameData.BasePaddleAttack), mHealth(game.GameData.BasePaddleHealth) {
    mSprite = mDrawn->AddChildComponent(ui::New<cKivoImage>(nullptr));
    // Needs mSprite, whose picture gives the paddle its size; until here it is 0 by 0.
    SetPaddleSize(PADDLE_SIZE_NORMAL);
    mAttackChange = CreateIndicator("minigame_attack");
    mHealthChange = CreateIndicator("minigame_health");
}

// It carries a parked ball, which leaves when the player serves.
void cmpPaddle::Update(double seconds) {
    // Both keys together cancel out: 1 - 1 = 0.
    const int way = int(mGame.SteersRight()) - int(mGame.SteersLeft());
    // The limit at 0 is applied last, so a paddle wider than the field stands at its left edge.
    const double left = std::max(0., std::min(x + way * mSpeed * seconds, mGame.Width() - Width()));
    if (const auto& ball = mGame.Ball(); ball && ball->StuckToPaddle()) {
        // The ball moves by what the paddle really moves, which is nothing at a wall, so x must
        // still be the old place here.
        ball->x += left - x;
        if (mGame.IsKeyDown(ui::key::SPACE)) ball->Launch();
    }
    x = left;
}

// ---- what it is like

double cmpPaddle::ModSpeed(double change) {
    // With a maximum of 10, adding 5 to 8 gives 10 and returns 2, so a caller can later take back
    // just what was gained.
    const double before = mSpeed;
    mSpeed = std::clamp<double>(before + change, mGame.GameData.MinPaddleSpeed, mGame.GameData.MaxPaddleSpeed);
    return mSpeed - before;
}

int cmpPaddle::ModAttack(int change) {
    const int before = mAttack;
    mAttack = std::clamp(before + change, mGame.GameData.MinPaddleAttack, mGame.GameData.MaxPaddleAttack);
    if (mAttack != before) Rise(*mAttackChange, mAttack - before);
    return mAttack - before;
}

// Sets the value directly: no number rises over the paddle and no change is returned.
void cmpPaddle::ResetAttack() { mAttack = mGame.GameData.BasePaddleAttack; }

int cmpPaddle::ModHealth(int change) {
    const cBreakoutGameData& rules = mGame.GameData;
    const int before = mHealth, real = std::clamp(before + change, 0, rules.MaxPaddleHealth) - before;
    // Set before any item goes, because an undo effect may call this method again and must start
    // from the new health. The result counts only this call's own change.
    mHealth += real;
    if (real < 0) {
        mGame.PlaySound(rules.PaddleLoseLifeSound);
        if (rules.ResetAbilitiesOnLifeLoss) RemoveAllAbilities();
        if (rules.ResetPowerupsOnLifeLoss) RemoveAllPowerups();
        // After the items have gone, so that the base value stands whatever their undo effects did
        // to the attack.
        if (rules.ResetAttackOnLifeLoss) ResetAttack();
        if (rules.ResetScoreMultiplierOnLifeLoss) mGame.ResetScoreMultiplier();
    }
    if (real != 0) Rise(*mHealthChange, real);
    return real;
}

void cmpPaddle::SetPaddleSize(int size) {
    // In the order of ePaddleSize, which is the index.
    constexpr std::array PICTURES{"minigame_paddle", "minigame_paddle_small", "minigame_paddle_long"};
    const double center = CenterX(), before = x;
    mPaddleSize = size;
    if (size >= 0 && size < int(PICTURES.size())) {
        mSprite->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(PICTURES[std::size_t(size)]));
        ChangeSize(mSprite->Width(), mSprite->Height());
    }
    x = center - Width() / 2;                           // over a wall, until the next step
    // Shifting the old place as well keeps the drawn offset, so the new size does not slide in.
    // From width 100 to 60 at x = 200 the centre stays at 250, x becomes 220, and mBefore.x grows
    // by 20.
    mBefore.x += x - before;
}

// ---- what it has caught

bool cmpPaddle::Has(const cItems& items, int item) {
    return std::ranges::any_of(items, [item](const cBreakoutItemInst& held) { return held.ItemDef->DefId == item; });
}

void cmpPaddle::Take(cItems& items, int item) {
    if (Has(items, item)) return;
    const cBreakoutItemDef& def = mGame.GameData.GetItemDef(item);
    std::optional<cBreakoutEffect> undo;
    if (def.OnAddEffect) undo = mGame.ApplyEffect(*def.OnAddEffect);
    // Listed only after its effect has run, so a life lost through that effect drops the earlier
    // items but not this one. The entry points to the definition, which has to stay where it is.
    items.push_back({&def, undo});
    mGame.GameUi.PaddleAbilitiesChanged();
}

void cmpPaddle::Drop(cItems& items, int item, bool notify) {
    const auto held = std::ranges::find_if(items, [item](const cBreakoutItemInst& any) { return any.ItemDef->DefId == item; });
    if (held == items.end()) return;
    // A copy, since erasing the entry destroys the original.
    const auto undo = held->UndoEffect;
    items.erase(held);                                  // first: taking back a life drops items itself
    if (undo) mGame.ApplyEffect(*undo);
    if (notify) mGame.GameUi.PaddleAbilitiesChanged();
}

void cmpPaddle::DropAll(cItems& items) {
    // With nothing to drop, the display is not told. The loop below looks at the front anew each
    // time, because one Drop may empty the whole list; the display then hears of it once at the
    // end.
    if (items.empty()) return;
    while (!items.empty()) Drop(items, items.front().ItemDef->DefId, false);
    mGame.GameUi.PaddleAbilitiesChanged();
}

void cmpPaddle::AddPowerup(int item) {
    if (HasPowerup(item)) return;
    // These two exclude each other. The old one goes first, so its undo effect runs before the new
    // effect.
    if (item == Item::POWERUP_ANCIENTS_WILL) RemovePowerup(Item::POWERUP_STRANGE_CONCOCTION);
    if (item == Item::POWERUP_STRANGE_CONCOCTION) RemovePowerup(Item::POWERUP_ANCIENTS_WILL);
    Take(mPowerups, item);
}

// ---- what has changed, over the paddle

ui::Ref<cKivoHGroup> cmpPaddle::CreateIndicator(const char* imageName) {
    constexpr double FONT_SIZE = 20, PICTURE = .55, GAP = 5;
    const auto icon = ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAssetScaled(imageName, Scale(PICTURE), Scale(PICTURE)));
    icon->SetVerticalAlignment(eKivoVAlign::CENTER);
    // The number has to come first: Rise takes the front element and casts it to a label, which
    // throws for anything else.
    auto indicator = mDrawn->AddChildComponent(ui::New<cKivoHGroup>(cKivoGroup::cElements{CreateNumber("KelmScot", FONT_SIZE), icon}, Scale(GAP)));
    indicator->SetHorizontalAlignment(eKivoHAlign::CENTER);
    indicator->visible = false;
    return indicator;
}

void cmpPaddle::Rise(cKivoHGroup& indicator, int change) {
    constexpr double TOP = -40, RISE = .5, STAY = .25, FADE = .25;
    ShowChange(dynamic_cast<cKivoLabel&>(*indicator.Elements().front()), change);
    indicator.UpdatePosition();
    indicator.y = (Height() - indicator.Height()) / 2;
    indicator.visible = true;
    indicator.alpha = 1;
    // An indicator may still be moving from the last change. Its old fade would dim the new number
    // and then hide it.
    timer().KillTweens(&indicator);
    timer().Animate(&indicator, RISE).To<&ui::Node::y>(Scale(TOP)).Ease(ui::ease::BackOut());
    // The rise ends at .5, the fade starts at .75, and at 1 the indicator is hidden.
    timer().Animate(&indicator, FADE).To<&ui::Node::alpha>(0).Delay(RISE + STAY).Ease(ui::ease::Linear).Done([&indicator] { indicator.visible = false; });
}
