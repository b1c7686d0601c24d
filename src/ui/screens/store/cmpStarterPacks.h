#pragma once
#include "cardface/cmpStaticCard.h"
#include "cmpStorePage.h"

struct cStarterPackDef;

// A deck's worth of cards for each faction, for real money. All that it holds lies open.
class cmpStarterPacks : public cmpStorePage {
public:
    std::string_view ClassName() const override { return "cmpStarterPacks"; }
    void Update() override;                             // the chosen pack

private:
    void Shown() override;
    void PricesReceived() override;
    void CreateOfferBox();
    void CreateFactionButtons();
    void CreateCards();
    void Select(const cStarterPackDef& pack, cKivoImage& button);
    void ShowTitle();
    void Purchase();

    const cStarterPackDef* mCurrentStarterPack = nullptr;
    std::vector<ui::Ref<cKivoImage>> mTabButtons;
    std::vector<ui::Ref<cmpStaticCard>> mCards;
    ui::Ref<cKivoContainer> mTitle;
    ui::Ref<cKivoImage> mBuyButton;
    ui::Ref<cKivoLabel> mSoldOut;
};
