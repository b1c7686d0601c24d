#pragma once
#include "cmpStorePage.h"

// Cards that are bought with the honour of guild wars.
class cmpGuildStore : public cmpStorePage {
public:
    cmpGuildStore();
    std::string_view ClassName() const override { return "cmpGuildStore"; }
    void Update() override;                             // the player's honour
private:
    void Shown() override { FadeToBackground("forest_background"); }
    ui::Ref<cKivoLabel> mHonour;
    ui::Ref<cKivoHGroup> mRow;
};
