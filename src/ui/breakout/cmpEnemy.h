#pragma once
#include "Picture.h"
#include "cBreakoutGameData.h"
#include "cmpSprite.h"

class cKivoImage;

// A block. What is left of it darkens with every hit.
class cmpEnemy : public cmpSprite {
public:
    cmpEnemy(cmpBreakout& game, const cBreakoutEnemyDef& def, const cBreakoutLevelDef& level, int row, int column);
    std::string_view ClassName() const override { return "cmpEnemy"; }
    const cBreakoutEnemyDef& EnemyDef() const { return *mDef; }
    int Health() const { return mHealth; }
    bool IsDead() const { return mHealth <= 0; }
    void UpdateHealth(int change);
    void Die();
    const int CellRow, CellCol;

private:
    void ShowPicture();
    void ShowShine();
    void ShowDamage(int change);
    void Reassemble();
    void DropItem();
    int ChooseItem();                                   // 0 for none

    const cBreakoutEnemyDef* mDef;                      // another one when it comes back
    int mHealth;
    ui::Ref<cKivoImage> mSprite;
    ui::Ref<cKivoLabel> mDamage;
};
