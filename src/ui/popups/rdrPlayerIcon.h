#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct cPlayerIconDef;
class rdrPlayerIcon;

struct rPlayerIconData : rKivoBase {
    const cPlayerIconDef* PlayerIconDef = nullptr;
    bool Selected = false;                              // it glows
    std::function<void(rdrPlayerIcon&)> IconSelectedCB; // of one that the player has earned
};

// A portrait to choose. One that the player has not earned yet is dark, and says what it takes.
class rdrPlayerIcon : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 103, RDR_HEIGHT = 103;
    explicit rdrPlayerIcon(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrPlayerIcon"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void ShowSelection();                               // after a change in the rows

private:
    void Update();
    void ShowNeed(const std::string& html, double lineSpacing);

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rPlayerIconData> mIcon;
    ui::Ref<cKivoImage> mPortrait;
    ui::Ref<cKivoLabel> mNeed;
};
