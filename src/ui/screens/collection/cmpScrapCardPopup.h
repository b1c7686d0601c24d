#pragma once
#include "frame/cQuorvansHSlider.h"
#include "frame/cmpPopup.h"

struct cCardDef;
struct cScrapResult;

// Turns spare copies of a card into stones and essences.
class cmpScrapCardPopup : public cmpPopup {
public:
    cmpScrapCardPopup(const cCardDef& card, std::function<void()> onScrapCB);
    std::string_view ClassName() const override { return "cmpScrapCardPopup"; }
    int MaxScrappableCards() const;                     // one copy stays, and no deck loses any

private:
    void CreateScrapView();
    void AmountSliderChangedCB(int value);
    void ScrapClickedCB();
    void OnScrapCB(const cScrapResult&);
    void CreateResultsUI(const cScrapResult&);
    ui::Ref<cKivoContainer> CreateView();               // over the whole frame
    ui::Ref<cKivoImage> CreateButton(const char* text, const char* name, std::function<void()> clicked);

    const cCardDef& mCardDef;
    const std::function<void()> mOnScrapCB;
    const ui::Ref<cKivoImage> mFrame;
    cQuorvansKivoFactory mFrameFactory;                 // its container is the newest view
    ui::Ref<cKivoContainer> mScrapView;
    ui::Ref<cKivoImage> mScrapButton;
    ui::Ref<cKivoLabel> mProcessingLabel, mAmountLabel;
    ui::Ref<cQuorvansHSlider> mAmountSlider;
};
