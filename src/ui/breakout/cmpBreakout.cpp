/*
 * Runs one game: it reads the rules, builds the levels, keeps the sprites and moves them on in
 * steps of equal length. Coming onto the stage starts it; from then on Advance() turns frame time
 * into steps, and Step() updates the sprites, removes the finished ones and looks for a pause or a
 * cleared level. The sprites reach each other through this class, and changes of state go on to
 * the panel. The paddle has to exist before a ball is spawned, because the ball is placed on it.
 */
#include "cmpBreakout.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cmpBreakoutUI.h"
#include "frame/shortcuts.h"
#include <chrono>

using Item = cBreakoutItemDef;

static constexpr double FIELD_WIDTH = 334, FIELD_HEIGHT = 458, STEP = 1 / 25.;

static cJson readDocument() {
    const std::string* document = cResourceMgr::GetInstance().getDataFileAsset("breakout");
    // This runs while GameData is being initialised, so the exception leaves the constructor and
    // no game comes about.
    if (!document) throw cGameError("The sideshow has no document");
    return parseJson(decrypt(*document));
}

static double timeOfDay() {                             // in milliseconds, since 1970
    return double(std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count());
}

cmpBreakout::cmpBreakout(cmpBreakoutUI& panel)
    : cKivoContainer(Scale(FIELD_WIDTH), Scale(FIELD_HEIGHT)), GameUi(panel), GameData(readDocument()), mGenerator(timeOfDay()) {
    clip = ui::Rect{0, 0, Width(), Height()};
    pointerChildren = false;
    mAdvances = true;
    mPlaced = Listen(ui::On::Added, this, [this](ui::Event&) { StartGame(); });
}

void cmpBreakout::CleanUp() {
    mSprites.clear();
    mEnemyRows.clear();
    mBall = nullptr;
    mPaddle = nullptr;
    cKivoContainer::CleanUp();
}

// ---- levels

void cmpBreakout::StartGame() {
    mPlaced->live = false;                              // whoever takes it off the stage and back finds it as it was
    // The press that ends a pause is not put into mKeys, so resuming with 'p' does not by that
    // press pause again in the next step.
    OnStage()->Listen(ui::On::Key, this, [this](ui::Event& event) {
        if (mGameState == STATE_PAUSED) SetGameState(STATE_PLAY);
        else mKeys.insert(event.key);
    });
    OnStage()->Listen(ui::On::KeyUp, this, [this](ui::Event& event) { mKeys.erase(event.key); });
    mPaddle = ui::New<cmpPaddle>(*this);
    PlacePaddle();
    SpawnBall();
    LoadLevel(0);
    // The panel reads the paddle through its own reference to this game, so both have to be set by
    // now.
    GameUi.PaddleAbilitiesChanged();
}

void cmpBreakout::PlacePaddle() {
    constexpr double ABOVE_FLOOR = 5;
    mPaddle->PlaceAt((Width() - mPaddle->Width()) / 2, Height() - mPaddle->Height() - Scale(ABOVE_FLOOR));
}

void cmpBreakout::SpawnBall() {
    mBall = ui::New<cmpBall>(*this);
    mBall->Spawn();
}

void cmpBreakout::RemoveEnemies() {
    // The exchange empties the grid first, so GetEnemy() finds no block while they are being
    // removed.
    for (const auto& row : std::exchange(mEnemyRows, {}))
        for (const auto& enemy : row)
            if (enemy) RemoveSprite(*enemy);
}

void cmpBreakout::LoadLevel(std::size_t level) {
    RemoveEnemies();
    mLevel = level;
    const cBreakoutLevelDef& def = CurrentLevelDef();
    for (int row = 0; row < def.CellRows; ++row) {
        // Starts as a row of nulls; a kind of 0 or less leaves its cell null, as a gap.
        auto& enemies = mEnemyRows.emplace_back(def.CellCols);
        for (int column = 0; column < def.CellCols; ++column)
            if (const int kind = def.EnemyAt(row, column); kind > 0)
                enemies[std::size_t(column)] = ui::New<cmpEnemy>(*this, GameData.GetEnemyDef(kind), def, row, column);
    }
}

// Takes any row and column, so callers may ask for a neighbour without checking: row -1, above the
// top row, gives null.
cmpEnemy* cmpBreakout::GetEnemy(int row, int column) const {
    if (row < 0 || row >= int(mEnemyRows.size())) return nullptr;
    const auto& enemies = mEnemyRows[std::size_t(row)];
    if (column < 0 || column >= int(enemies.size())) return nullptr;
    const auto& enemy = enemies[std::size_t(column)];
    return enemy && !enemy->IsDead() ? enemy.get() : nullptr;
}

// What falls meanwhile can still be caught.
void cmpBreakout::EndLevel() {
    RemoveEnemies();
    // Walks through a copy, since RemoveSprite() erases from mSprites. Fireballs go too, while the
    // paddle and falling items stay.
    for (const auto& sprite : std::vector(mSprites))
        if (dynamic_cast<cmpBall*>(sprite.get())) RemoveSprite(*sprite);
    mBall = nullptr;
    // After the last level the first one follows: with three levels, index 2 leads to 3 % 3 = 0.
    LoadLevel((mLevel + 1) % GameData.LevelOrder.size());
    if (GameData.ResetAbilitiesBetweenLevels) mPaddle->RemoveAllAbilities();
    if (GameData.ResetPowerupsBetweenLevels) mPaddle->RemoveAllPowerups();
    if (GameData.ResetAttackBetweenLevels) mPaddle->ResetAttack();
    if (GameData.ResetScoreMultiplierBetweenLevels) ResetScoreMultiplier();
    // Before the ball, which takes its place from the paddle.
    PlacePaddle();
    SpawnBall();
}

// ---- time

void cmpBreakout::SetGameState(eState state) {
    mGameState = state;
    GameUi.GameStateUpdated();
}

// Frames vary in length, steps do not. With .03 s left over, a frame of .016 s makes .046: one
// step of .04 runs, .006 stay for the next frame, and the sprites are shown .15 of the way between
// two steps. The cap on a frame allows at most three steps in it.
void cmpBreakout::Advance(double seconds) {
    constexpr double LONGEST = .1;                      // a stall costs no more than that
    if (mGameState != STATE_PLAY || CleanedUp()) return;
    ui::App::Guarded([&] {
        mTimeToCompute += std::min(seconds, LONGEST);
        // The state is asked again before each step, as a step may pause or end the game; the time
        // left is then used up without effect.
        for (; mTimeToCompute >= STEP; mTimeToCompute -= STEP)
            if (mGameState == STATE_PLAY) Step();
        for (const auto& sprite : mSprites) sprite->ShowBetweenSteps(mTimeToCompute / STEP);
        GameUi.Update();
    });
}

void cmpBreakout::Step() {
    // For all sprites before any of them moves, so that what one does to another in this step
    // comes after both have started it.
    for (const auto& sprite : mSprites) sprite->StartStep();
    // Goes by index because an update may add sprites and so move the vector's storage; the extra
    // reference keeps the present sprite alive through its own update.
    for (std::size_t i = 0; i < mSprites.size(); ++i) ui::Ref(mSprites[i])->Update(STEP);       // new ones take part
    for (const auto& sprite : std::vector(mSprites))
        if (sprite->ShouldCleanup) RemoveSprite(*sprite);
    if (cGlobals::PlayerDataMgr && player().IsPlayerFlagSet(ePlayerFlags::ADMIN)) ObeyAdministrator();
    if (IsKeyDown('p') || IsKeyDown(ui::key::PAUSE)) return SetGameState(STATE_PAUSED);
    const auto isAlive = [](const ui::Ref<cmpEnemy>& enemy) { return enemy && !enemy->IsDead(); };
    // A block that is still to reassemble has no health yet, so it does not hold up the end of the
    // level. An emptied grid counts as cleared as well.
    if (std::ranges::none_of(mEnemyRows, [&](const auto& row) { return std::ranges::any_of(row, isAlive); })) EndLevel();
}

// To try things out: each key acts in every step.
void cmpBreakout::ObeyAdministrator() {
    cmpPaddle& paddle = *mPaddle;
    if (IsKeyDown(ui::key::BACKSPACE)) RemoveEnemies();
    if (IsKeyDown(ui::key::PAGE_UP)) paddle.ModAttack(1);
    if (IsKeyDown(ui::key::PAGE_DOWN)) paddle.ModAttack(-1);
    // These keys toggle. Held for five steps, a fifth of a second, one switches five times and so
    // ends up changed; held for six, it ends as it was.
    for (const auto& [key, ability] : {std::pair('=', Item::ABILITY_SPLASH), std::pair('-', Item::ABILITY_OVERRUN), std::pair('0', Item::ABILITY_PIERCE)}) {
        if (!IsKeyDown(key)) continue;
        if (paddle.HasAbility(ability)) paddle.RemoveAbility(ability);
        else paddle.AddAbility(ability);
    }
    if (IsKeyDown('9')) paddle.AddPowerup(Item::POWERUP_FIREBALL);
    if (IsKeyDown('8')) paddle.AddPowerup(Item::POWERUP_ANCIENTS_WILL);
    if (IsKeyDown('7')) paddle.AddPowerup(Item::POWERUP_STRANGE_CONCOCTION);
    if (IsKeyDown('6')) paddle.RemoveAllPowerups();
}

// ---- for what is on the field

void cmpBreakout::AddSprite(cmpSprite& sprite) {
    Add(ui::Ref(&sprite));
    mSprites.emplace_back(&sprite);
}

void cmpBreakout::RemoveSprite(cmpSprite& sprite) {
    // Holds the sprite while the list lets go of it, since the list's reference may be the one
    // through which the caller got it.
    ui::Ref gone(&sprite);
    std::erase(mSprites, gone);
    discard(gone);
}

double cmpBreakout::ModScoreMultiplier(double change) {
    const double before = mScoreMultiplier;
    mScoreMultiplier = std::clamp(before + change, GameData.MinScoreMultiplier, GameData.MaxScoreMultiplier);
    return mScoreMultiplier - before;
}

// Each undo is the negated change that really came about: at a multiplier of 3.5 with a maximum of
// 4, adding 1 gives .5 and the undo holds -.5. The paddle's size is kept as the old value instead.
// Sounds have no undo, and neither has a ball speed when there is no ball, as while a level ends.
cBreakoutEffect cmpBreakout::ApplyEffect(const cBreakoutEffect& effect) {
    cBreakoutEffect undo;
    if (effect.PlaySound) PlaySound(*effect.PlaySound);
    if (effect.SetPaddleSize) {
        undo.SetPaddleSize = mPaddle->PaddleSize();
        mPaddle->SetPaddleSize(*effect.SetPaddleSize);
    }
    if (effect.ModBallSpeed && mBall) undo.ModBallSpeed = -mBall->ModSpeed(*effect.ModBallSpeed);
    if (effect.ModPaddleSpeed) undo.ModPaddleSpeed = -mPaddle->ModSpeed(*effect.ModPaddleSpeed);
    if (effect.ModAttack) undo.ModAttack = -mPaddle->ModAttack(*effect.ModAttack);
    if (effect.ModHealth) undo.ModHealth = -mPaddle->ModHealth(*effect.ModHealth);
    if (effect.ModScoreMultiplier) undo.ModScoreMultiplier = -ModScoreMultiplier(*effect.ModScoreMultiplier);
    return undo;
}

// The remainder picks the offset: from 65 to 116, a random number of 58 gives 65 + 58 % 51 = 72.
// An empty or reversed range gives `min`, which also avoids a division by zero.
int cmpBreakout::RandomIntFromRange(int min, int max) { return max <= min ? min : min + mGenerator.generateRandomNum() % (max - min); }
