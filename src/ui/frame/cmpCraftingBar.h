#pragma once
#include "cKivoLabel.h"
#include "cKivoProgressBar.h"

// How far a player is as a maker of cards: his level, and the way to the next one.
class cmpCraftingBar : public cKivoContainer {
public:
    cmpCraftingBar();
    std::string_view ClassName() const override { return "cmpCraftingBar"; }
    void Show(int level, int xp, int xpNeeded);
private:
    ui::Ref<cKivoProgressBar> mProgress;
    ui::Ref<cKivoLabel> mLevel;
};
