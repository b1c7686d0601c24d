#pragma once
#include "cCardNames.h"
#include "cSwfCache.h"
#include "Picture.h"

// One card as a picture, with its name over it.
class cmpStaticCard : public cKivoComponent {
public:
    cmpStaticCard(int cardDefId, double scalePercent, bool isFoil = false, bool isLimitedEdition = false, bool isAlternateArt = false);
    std::string_view ClassName() const override { return "cmpStaticCard"; }
    void CleanUp() override;

    int CardDefId() const { return mCardDefId; }
    void UpdateCard(int cardDefId, bool isLimitedEdition, int quantity = 1, bool isFoil = false);
    void ReloadImage() { ShowImage(); }                 // when it is shown again

    void ShowShimmer(eRarities minimum = eRarities::EPIC);      // for cards that are at least as rare
    void RemoveShimmerSwf() { SafeCleanUpSwf(mShimmerSwf); }
    void ShowHighlight();                               // behind the card
    void HideHighlight() { SafeCleanUpSwf(mCardHighlightSwf); }
    void AddCardOverlay(const ui::Ref<cKivoComponent>& component) { mCardOverlayContainer->AddChildComponent(component); }
    void RemoveCardOverlay(const ui::Ref<cKivoComponent>& component);

    double Width() const override { return mContainer->Width() * mContainer->scaleX; }
    double Height() const override { return mContainer->Height() * mContainer->scaleY; }
    double CardScaleX() const { return mContainer->scaleX; }            // of the card without its highlight, to turn it over
    void SetCardScaleX(double scale) { mContainer->scaleX = scale; }
    double CardScaleY() const { return mContainer->scaleY; }
    void SetCardScaleY(double scale) { mContainer->scaleY = scale; }

    // To be restyled. They are laid out at full size.
    const ui::Ref<cKivoLabel>& CardNameLabel() const { return mNames->Name; }
    const ui::Ref<cKivoLabel>& CardQuorvanLabel() const { return mNames->Faction; }
    const ui::Ref<cKivoLabel>& QuantityLabel() const { return mQuantityLabel; }

private:
    void ShowImage(const std::string& state = "");
    void ShowFoil(bool on);
    void ShowNames(bool isLimitedEdition);

    int mCardDefId;
    const double mCardScale;                            // 1 is full size
    ui::Ref<cKivoContainer> mContainer, mCardOverlayContainer;
    ui::Ref<ui::Node> mHighlightContainer, mFace, mFoilContainer, mShimmerContainer;     // laid out at full size
    ui::Ref<ui::Picture> mCardImage;
    ui::Ref<cCardNames> mNames;
    ui::Ref<cKivoLabel> mQuantityLabel;
    ui::Ref<cKivoSwf> mFoilSwf, mShimmerSwf, mCardHighlightSwf;
};
