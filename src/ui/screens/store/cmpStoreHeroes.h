#pragma once
#include "cmpStorePage.h"
#include "json.h"

struct cHeroDef;

// Heroes for sale. One of them stands in the light, with his abilities and prices.
class cmpStoreHeroes : public cmpStorePage {
public:
    explicit cmpStoreHeroes(int heroDefId = -1);        // whom it shows first, also when he is not in the row
    std::string_view ClassName() const override { return "cmpStoreHeroes"; }
    void SetHero(int heroDefId);
    void Update() override;

private:
    void Shown() override { Update(); }
    void CreateDetails();
    void CreateHeroGrid();
    void PurchaseHero(bool withCoins);
    void HeroPurchased(int heroDefId);

    const cHeroDef* mCurrentHero = nullptr;             // none where nobody is for sale
    ui::Ref<cKivoHGrid> mHeroGrid;
    ui::Ref<cKivoImage> mNameBanner;
    ui::Ref<cKivoLabel> mName, mFaction, mHealth, mMana;
    ui::Ref<cKivoContainer> mDetails;                   // of the hero who is shown
};
