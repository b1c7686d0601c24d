#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct rHeroSelectorData : rKivoBase {
    explicit rHeroSelectorData(int heroId, int rotatingIndex = -1, std::int64_t expiresTimestamp = -1)
        : HeroId(heroId), RotatingIndex(rotatingIndex), ExpiresTimestamp(expiresTimestamp) {}
    const int HeroId;                                   // -1: an empty place, which leads to the shop
    const int RotatingIndex;                            // of a guest: his place in the order in which they leave, from 0
    const std::int64_t ExpiresTimestamp;                // likewise, when he leaves: server time
};

// A hero's picture to tap. Guests count down below it.
class rdrHeroSelector : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 72, RDR_HEIGHT = 71;
    explicit rdrHeroSelector(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrHeroSelector"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    int HeroId() const;
    void SetSelected(bool selected);

private:
    void CreatePlus();
    void CreateLabel(const rHeroSelectorData& guest);
    void ShowTimeLeft();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mHeroIcon;
    ui::Ref<cKivoLabel> mLabel;
    cListener mSecondPassed;
};
