#pragma once
#include "cmpSprite.h"

class cmpEnemy;

// The ball that the player must not lose, or a fireball, which costs nothing.
class cmpBall : public cmpSprite {
public:
    explicit cmpBall(cmpBreakout& game, bool isFireball = false);
    std::string_view ClassName() const override { return "cmpBall"; }
    void Update(double seconds) override;
    void Spawn();                                       // parked on the paddle
    void Launch();
    double ModSpeed(double change);                     // returns by how much it has really changed
    bool StuckToPaddle() const { return mStuckToPaddle; }
    bool IsFireball() const { return mIsFireball; }

private:
    void BounceOffWalls();
    void Turn(double radians);
    void Lose();
    void MeetPaddle();
    void BendWithPaddle();
    void ReleaseFireball();
    void MeetEnemies();
    void Strike(cmpEnemy& enemy);
    void Splash(const cmpEnemy& enemy);
    void BackOut(const cmpSprite& obstacle);            // then bounces off it

    const bool mIsFireball;
    bool mStuckToPaddle = false;
    double mSpeed = 0;
    ui::Point mDirection;                               // of length 1
};
