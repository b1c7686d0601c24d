#pragma once
#include "cMersenneTwister.h"
#include "cmpBall.h"
#include "cmpEnemy.h"
#include "cmpPaddle.h"
#include <set>

class cmpBreakoutUI;

// One game of the sideshow, from its first level until the last ball is lost. It counts in steps; its panel shows how it
// stands.
class cmpBreakout : public cKivoContainer {
public:
    enum eState { STATE_MENU, STATE_PLAY, STATE_PAUSED, STATE_GAME_OVER };
    using cEnemyRows = std::vector<std::vector<ui::Ref<cmpEnemy>>>;     // null where no block stands

    explicit cmpBreakout(cmpBreakoutUI& panel);         // it begins when it first comes onto the stage
    std::string_view ClassName() const override { return "cmpBreakout"; }
    void CleanUp() override;

    eState GameState() const { return mGameState; }
    void SetGameState(eState);
    int Score() const { return int(mScore); }
    double ScoreMultiplier() const { return mScoreMultiplier; }
    int CurrentLevelNumber() const { return int(mLevel) + 1; }
    const cBreakoutLevelDef& CurrentLevelDef() const { return GameData.GetLevelDef(GameData.LevelOrder.at(mLevel)); }
    const cEnemyRows& EnemyRows() const { return mEnemyRows; }
    cmpEnemy* GetEnemy(int row, int column) const;      // alive, within the grid or not; else null
    const ui::Ref<cmpPaddle>& Paddle() const { return mPaddle; }
    const ui::Ref<cmpBall>& Ball() const { return mBall; }          // none while a level ends
    bool IsKeyDown(int key) const { return mKeys.contains(key); }
    bool SteersLeft() const { return IsKeyDown('a') || IsKeyDown(ui::key::LEFT); }
    bool SteersRight() const { return IsKeyDown('d') || IsKeyDown(ui::key::RIGHT); }

    // ---- for what is on the field
    void AddSprite(cmpSprite& sprite);
    void UpdateScore(int points) { mScore += points * mScoreMultiplier; }
    double ModScoreMultiplier(double change);           // these return by how much it has really changed
    void ResetScoreMultiplier() { mScoreMultiplier = GameData.BaseScoreMultiplier; }
    cBreakoutEffect ApplyEffect(const cBreakoutEffect& effect);         // returns what takes it back
    void PlaySound(int id) const { cKivoSounds::Play(id); }
    int RandomIntFromRange(int min, int max);           // `max` never comes
    int RandomIntFromRangeInclusive(int min, int max) { return RandomIntFromRange(min, max + 1); }

    cmpBreakoutUI& GameUi;
    const cBreakoutGameData GameData;

private:
    void StartGame();
    void SpawnBall();
    void LoadLevel(std::size_t level);
    void EndLevel();
    void PlacePaddle();
    void Advance(double seconds) override;
    void Step();
    void ObeyAdministrator();
    void RemoveSprite(cmpSprite& sprite);
    void RemoveEnemies();

    cMersenneTwister mGenerator;
    std::vector<ui::Ref<cmpSprite>> mSprites;           // in the order in which they came, which is that of their steps
    ui::Ref<cmpPaddle> mPaddle;
    ui::Ref<cmpBall> mBall;
    cEnemyRows mEnemyRows;
    std::size_t mLevel = 0;
    eState mGameState = STATE_MENU;
    double mScore = 0, mScoreMultiplier = 1;
    double mTimeToCompute = 0;                          // seconds that no step has covered yet
    std::set<int> mKeys;                                // that are held down
    std::shared_ptr<ui::Listener> mPlaced;
};
