#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct cAdvancedTutorialDef;

struct rAdvancedTutorialData : rKivoBase {
    using cSelectedCB = std::function<void(const cAdvancedTutorialDef&)>;
    rAdvancedTutorialData(int advancedTutorialDefId, cSelectedCB selectedCB)
        : AdvancedTutorialDefId(advancedTutorialDefId), SelectedCB(std::move(selectedCB)) {}
    int AdvancedTutorialDefId;
    cSelectedCB SelectedCB;
};

// A lesson in the list of those that a player may take: grey and ticked once he has done it.
class rdrAdvancedTutorial : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 349, RDR_HEIGHT = 106;
    explicit rdrAdvancedTutorial(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrAdvancedTutorial"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();
    void ClickedCB();

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rAdvancedTutorialData> mLesson;     // none: the end of the list lies before this place
    const cAdvancedTutorialDef* mDef = nullptr;
    ui::Ref<cKivoImage> mBackground, mIcon, mCheck;
    ui::Ref<cKivoLabel> mName, mDescription;
};
