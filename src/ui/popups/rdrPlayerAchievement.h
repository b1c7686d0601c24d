#pragma once
#include "cAchievementDef.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rPlayerAchievement : rKivoBase {
    rPlayerAchievement(const cAchievementDef& def, bool isReached) : AchievementDef(def), IsReached(isReached) {}
    const cAchievementDef& AchievementDef;
    const bool IsReached;                               // by the player whose goals these are
};

// A goal on somebody's profile, and what it pays.
class rdrPlayerAchievement : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 326, RDR_HEIGHT = 77;
    explicit rdrPlayerAchievement(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrPlayerAchievement"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mFrame;
    ui::Ref<cKivoLabel> mName, mDescription, mGems;
    ui::Ref<cKivoVGroup> mTexts;
};
