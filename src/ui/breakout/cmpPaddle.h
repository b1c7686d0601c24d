#pragma once
#include "cBreakoutGameData.h"
#include "cKivoGroup.h"
#include "cmpSprite.h"

class cKivoImage;

// The player: where he stands, how hard he hits, how often he may fail, and what he has caught.
class cmpPaddle : public cmpSprite {
public:
    enum ePaddleSize : int { PADDLE_SIZE_NORMAL, PADDLE_SIZE_SMALL, PADDLE_SIZE_LARGE };
    using cItems = std::vector<cBreakoutItemInst>;      // in the order in which they came, each only once

    explicit cmpPaddle(cmpBreakout& game);
    std::string_view ClassName() const override { return "cmpPaddle"; }
    void Update(double seconds) override;

    // These return by how much it has really changed.
    double ModSpeed(double change);
    int ModAttack(int change);
    int ModHealth(int change);                          // a loss is a life lost, whatever its cause
    double Speed() const { return mSpeed; }
    int Attack() const { return mAttack; }
    void ResetAttack();
    int Health() const { return mHealth; }
    bool IsDead() const { return mHealth <= 0; }
    int PaddleSize() const { return mPaddleSize; }
    void SetPaddleSize(int size);

    bool HasAbility(int item) const { return Has(mAbilities, item); }
    void AddAbility(int item) { Take(mAbilities, item); }
    void RemoveAbility(int item, bool notify = true) { Drop(mAbilities, item, notify); }
    void RemoveAllAbilities() { DropAll(mAbilities); }
    const cItems& Powerups() const { return mPowerups; }
    bool HasPowerup(int item) const { return Has(mPowerups, item); }
    void AddPowerup(int item);
    void RemovePowerup(int item, bool notify = true) { Drop(mPowerups, item, notify); }
    void RemoveAllPowerups() { DropAll(mPowerups); }

private:
    static bool Has(const cItems& items, int item);
    void Take(cItems& items, int item);
    void Drop(cItems& items, int item, bool notify);
    void DropAll(cItems& items);
    ui::Ref<cKivoHGroup> CreateIndicator(const char* imageName);
    void Rise(cKivoHGroup& indicator, int change);

    double mSpeed;
    int mAttack, mHealth, mPaddleSize = PADDLE_SIZE_NORMAL;
    cItems mAbilities, mPowerups;
    ui::Ref<cKivoImage> mSprite;
    ui::Ref<cKivoHGroup> mAttackChange, mHealthChange;
};
