/*
 * Moves a ball through the field in fixed steps and settles what it meets. The game's step calls
 * Update(), which moves the ball along a direction of length 1, then deals with the walls, the
 * floor, the paddle and at last the blocks. Paddle and blocks share BackOut(), which frees the
 * ball before it bounces. A hit block takes the paddle's attack at once, while what spreads to its
 * neighbours comes later by timer. Spawn() parks the ball and Launch() gives it direction and
 * speed.
 */
#include "cmpBall.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "cmpBreakout.h"
#include "frame/shortcuts.h"
#include <numbers>

using Item = cBreakoutItemDef;
using std::numbers::pi;

static constexpr double DEGREE = pi / 180;

cmpBall::cmpBall(cmpBreakout& game, bool isFireball) : cmpSprite(game, 0, 0), mIsFireball(isFireball) {
    const auto picture = mDrawn->AddChildComponent(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset("minigame_ball")));
    ChangeSize(picture->Width(), picture->Height());
    if (isFireball) picture->colour.mul = {1, 0, 0, 1};
}

void cmpBall::Spawn() {
    mStuckToPaddle = true;
    PlaceAt(mGame.Paddle()->CenterX() - Width() / 2, mGame.Paddle()->y - Height());
}

void cmpBall::Launch() {
    constexpr int STEEPNESS = 25;                       // degrees to either side of straight up
    mStuckToPaddle = false;
    // y grows downwards, so the 180 degrees turn the launch up: a draw of 90 gives 270 degrees,
    // that is (0, -1), and the whole range runs from 245 to 295.
    const double angle = (mGame.RandomIntFromRangeInclusive(90 - STEEPNESS, 90 + STEEPNESS) + 180) * DEGREE;
    mDirection = {std::cos(angle), std::sin(angle)};
    mSpeed = mGame.GameData.BaseBallSpeed;
}

// Returns the change after clamping, so that an effect can be taken back exactly: at 290 with a
// maximum of 300, a change of 20 returns 10, and undoing it subtracts 10.
double cmpBall::ModSpeed(double change) {
    const double before = mSpeed;
    mSpeed = std::clamp<double>(before + change, mGame.GameData.MinBallSpeed, mGame.GameData.MaxBallSpeed);
    return mSpeed - before;
}

void cmpBall::Update(double seconds) {
    if (mStuckToPaddle) return;
    x += mSpeed * mDirection.x * seconds;
    y += mSpeed * mDirection.y * seconds;
    BounceOffWalls();
    // The floor comes before the paddle and the blocks, so a lost ball hits nothing more in this
    // step.
    if (y > mGame.Height()) return Lose();
    if (Touches(*mGame.Paddle())) MeetPaddle();
    MeetEnemies();
}

void cmpBall::Lose() {
    x = mBefore.x, y = mBefore.y;
    if (mIsFireball) {
        // Removing it here would shift the list that the game is walking through, so the step
        // takes it out after all updates.
        ShouldCleanup = true;
        return;
    }
    mGame.Paddle()->ModHealth(-1);
    if (mGame.Paddle()->IsDead()) mGame.SetGameState(cmpBreakout::STATE_GAME_OVER);
    else Spawn();
}

// ---- directions

void cmpBall::Turn(double radians) {
    // A rotation, which keeps the length at 1. As y grows downwards, a positive angle turns
    // clockwise on the screen.
    const double sine = std::sin(radians), cosine = std::cos(radians);
    mDirection = {cosine * mDirection.x - sine * mDirection.y, sine * mDirection.x + cosine * mDirection.y};
}

// Each wall also turns the ball a little, so that it never runs flat, or up and down in one column.
void cmpBall::BounceOffWalls() {
    static const double STEP = std::sin(5 * DEGREE), HALF = std::sin(45 * DEGREE);
    const double right = mGame.Width() - Width();
    const bool isBesideField = x < 0 || x > right, isAboveField = y < 0;
    // Gives the sign that brings the present direction nearer to the vertical, so it has to be
    // called after the flips below. Flying level to the right, the ball leaves the wall as (-1,
    // 0), gets -STEP and ends with y at about .087, some five degrees downwards. The ceiling
    // negates it, to turn steep flights flatter.
    const auto towardsVertical = [this] { return (mDirection.x > 0) == (mDirection.y >= 0) ? STEP : -STEP; };
    if (isBesideField) {
        mGame.PlaySound(mGame.GameData.WallHitSound);
        x = std::clamp(x, 0., right);
        mDirection.x = -mDirection.x;
    }
    if (isAboveField) {
        mGame.PlaySound(mGame.GameData.WallHitSound);
        y = 0;
        mDirection.y = -mDirection.y;
    }
    if (isBesideField && std::abs(mDirection.y) < HALF) Turn(towardsVertical());
    if (isAboveField && std::abs(mDirection.x) < HALF) Turn(-towardsVertical());
}

// Steps back along the path, one unit of length at a time, until the two are apart; this needs a
// direction that is not zero. The side on which the ball then lies tells which part of the
// direction to flip, the vertical one first, so a corner flips one part and not both.
void cmpBall::BackOut(const cmpSprite& obstacle) {
    while (Touches(obstacle)) x -= mDirection.x, y -= mDirection.y;
    const cSides own = Sides(), other = obstacle.Sides();
    const bool isVertical = (mDirection.y > 0 && own.Bottom <= other.Top) || (mDirection.y < 0 && own.Top >= other.Bottom);
    const bool isHorizontal = (mDirection.x > 0 && own.Right <= other.Left) || (mDirection.x < 0 && own.Left >= other.Right);
    if (isVertical) mDirection.y = -mDirection.y;
    else if (isHorizontal) mDirection.x = -mDirection.x;
}

// ---- the paddle

void cmpBall::MeetPaddle() {
    cmpPaddle& paddle = *mGame.Paddle();
    if (const int sound = mGame.GameData.PaddleHitSound) mGame.PlaySound(sound);
    BackOut(paddle);
    BendWithPaddle();
    if (!paddle.HasPowerup(Item::POWERUP_FIREBALL)) return;
    // Comes after the bounce and the bend, since the fireballs copy the direction that the ball
    // has by then.
    for (int ball = 0; ball < 2; ++ball) ReleaseFireball();
    paddle.RemovePowerup(Item::POWERUP_FIREBALL);
}

// A moving paddle takes the ball along, the more the further from its middle it is hit.
void cmpBall::BendWithPaddle() {
    constexpr double MOST = 20;                         // degrees
    const cmpPaddle& paddle = *mGame.Paddle();
    const cSides own = Sides(), its = paddle.Sides();
    // 1 to the right, -1 to the left, and 0 if both or neither are held or the paddle already
    // stands at that edge.
    const int motion = int(mGame.SteersRight() && its.Left < mGame.Width() - paddle.Width()) - int(mGame.SteersLeft() && its.Left > 0);
    // 0 while the ball lies across the middle, 1 at the paddle's end. With 40 from end to middle
    // and the ball's right side 10 in from the left end, it is 1 - 10 / 40 = .75, which bends by
    // 15 degrees.
    double part = 0;
    if (own.Right < paddle.CenterX()) part = 1 - (own.Right - its.Left) / (paddle.CenterX() - its.Left);
    else if (own.Left > paddle.CenterX()) part = (own.Left - paddle.CenterX()) / (its.Right - paddle.CenterX());
    if (motion != 0 && part > 0) Turn(motion * std::min(part, 1.) * MOST * DEGREE);
}

void cmpBall::ReleaseFireball() {
    constexpr double SPREAD = 15;                       // degrees to either side
    const auto ball = ui::New<cmpBall>(mGame, true);
    ball->PlaceAt(x, y);
    ball->mSpeed = mGame.GameData.BaseFireballSpeed;
    ball->mDirection = mDirection;
    ball->Turn((2 * RandomPart() - 1) * SPREAD * DEGREE);
}

// ---- the blocks

// One in a step: the first of the lowest row.
void cmpBall::MeetEnemies() {
    for (int row = int(mGame.EnemyRows().size()); row-- > 0;)
        for (int column = 0; column < mGame.CurrentLevelDef().CellCols; ++column)
            if (cmpEnemy* enemy = mGame.GetEnemy(row, column); enemy && Touches(*enemy)) return Strike(*enemy);
}

// What follows a hit comes a little later, and never once this ball or that block is gone.
void cmpBall::Strike(cmpEnemy& enemy) {
    constexpr double SPLASH_DELAY = .25, OVERRUN_DELAY = .2;
    const cmpPaddle& paddle = *mGame.Paddle();
    // Taken before the hit changes the health: an attack of 5 on a health of 3 leaves 2 for the
    // block above.
    const int attack = paddle.Attack(), excess = attack - enemy.Health();
    BackOut(enemy);
    enemy.UpdateHealth(-attack);
    if (mIsFireball) return;
    if (paddle.HasAbility(Item::ABILITY_SPLASH)) timer().After(this, SPLASH_DELAY, enemy.Bind([this, &enemy] { Splash(enemy); }));
    cmpEnemy* above = mGame.GetEnemy(enemy.CellRow - 1, enemy.CellCol);
    if (enemy.IsDead() && excess > 0 && above && paddle.HasAbility(Item::ABILITY_OVERRUN))
        timer().After(this, OVERRUN_DELAY, above->Bind([above, excess] { if (!above->IsDead()) above->UpdateHealth(-excess); }));
}

void cmpBall::Splash(const cmpEnemy& enemy) {
    const int row = enemy.CellRow, column = enemy.CellCol;
    // GetEnemy() gives null beyond the grid, for gaps and for dead blocks, so the callers need not
    // check for edges.
    const auto wet = [this](int atRow, int atColumn) {
        if (cmpEnemy* neighbour = mGame.GetEnemy(atRow, atColumn)) neighbour->UpdateHealth(-1);
    };
    wet(row, column - 1);
    wet(row, column + 1);
    if (!enemy.IsDead() || !mGame.Paddle()->HasAbility(Item::ABILITY_OVERRUN)) wet(row - 1, column);    // else that went there
    wet(row + 1, column);
}
