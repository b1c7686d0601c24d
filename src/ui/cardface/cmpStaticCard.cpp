#include "cmpStaticCard.h"
#include "cCardCache.h"
#include "cDefDataMgr.h"
#include "cPerformanceConfig.h"
#include "cardParts.h"
#include "frame/shortcuts.h"

cmpStaticCard::cmpStaticCard(int cardDefId, double scalePercent, bool isFoil, bool isLimitedEdition, bool isAlternateArt)
    : mCardDefId(cardDefId), mCardScale(scalePercent / 100) {
    const double width = cCardCache::CARD_WIDTH * mCardScale, height = cCardCache::CARD_HEIGHT * mCardScale;
    mHighlightContainer = Add(ui::New<ui::Node>());
    mContainer = Add(ui::New<cKivoContainer>(width, height));
    mFace = mContainer->Add(ui::New<ui::Node>());
    mCardImage = mFace->Add(ui::New<ui::Picture>());
    mFoilContainer = mFace->Add(ui::New<ui::Node>());
    mQuantityLabel = mFace->Add(ui::New<cKivoLabel>("Komika", 36, cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}}));
    mNames = mFace->Add(ui::New<cCardNames>(1, 24, 18));
    mCardOverlayContainer = mContainer->Add(ui::New<cKivoContainer>(width, height));
    mShimmerContainer = mContainer->Add(ui::New<ui::Node>());
    for (auto& layer : {mHighlightContainer, mFace, mShimmerContainer}) layer->scaleX = layer->scaleY = mCardScale;
    UpdateCard(cardDefId, isLimitedEdition, 1, isFoil);
    if (!isAlternateArt) return;
    constexpr double SECONDS = 2;
    timer().Every(this, SECONDS, [this, showsOther = false]() mutable {
        showsOther = !showsOther;
        ShowImage(showsOther ? "b" : "");
    });
}

void cmpStaticCard::CleanUp() {
    HideHighlight();
    RemoveShimmerSwf();
    SafeCleanUpSwf(mFoilSwf);
    cKivoComponent::CleanUp();
}

void cmpStaticCard::ShowImage(const std::string& state) {
    mCardImage->image = cGlobals::CardCache->GetStaticCardScaled(mCardDefId, state, Bind([this](bool success) {
        if (success) mCardImage->image = cGlobals::CardCache->GetStaticCardScaled(mCardDefId);
    }));
}

void cmpStaticCard::UpdateCard(int cardDefId, bool isLimitedEdition, int quantity, bool isFoil) {
    constexpr std::uint32_t QUANTITY = 0x7AFE99;
    mCardDefId = cardDefId;
    ShowImage();
    ShowFoil(isFoil);
    ShowNames(isLimitedEdition);
    mQuantityLabel->SetText("x" + std::to_string(quantity));
    mQuantityLabel->visible = quantity > 1;
    mQuantityLabel->SetColour(QUANTITY);
    mQuantityLabel->x = 5, mQuantityLabel->y = mNames->Name->TextHeight() + 10;
}

void cmpStaticCard::ShowNames(bool isLimitedEdition) {
    const cCardDef& card = game().GetCardDef(mCardDefId);
    mNames->Show(card.CardNameLocalized(), card.Quorvan, isLimitedEdition);
}

void cmpStaticCard::ShowFoil(bool on) {
    if (!on) SafeCleanUpSwf(mFoilSwf);
    else if (!mFoilSwf && cGlobals::PerformanceConfig->StaticCardFoilSwfEnabled)
        mFoilSwf = playOnCard(*mFoilContainer, "foil", ui::Blend::Overlay);
}

void cmpStaticCard::ShowShimmer(eRarities minimum) {
    if (!cGlobals::PerformanceConfig->StaticCardShimmerSwfEnabled) return;
    RemoveShimmerSwf();
    if (game().GetCardDef(mCardDefId).Rarity >= minimum)
        mShimmerSwf = playOnCard(*mShimmerContainer, "cardDoingSomething");
}

void cmpStaticCard::ShowHighlight() {
    if (!mCardHighlightSwf) mCardHighlightSwf = playOnCard(*mHighlightContainer, "card_highlighted_gpu");
}

void cmpStaticCard::RemoveCardOverlay(const ui::Ref<cKivoComponent>& component) {
    if (component && component->Parent() == mCardOverlayContainer.get()) component->Remove();
}
