#pragma once
#include "cmpStorePage.h"

// Cards that are bought with the honour of guild wars.
class cmpGuildStore : public cmpStorePage {
public:
    cmpGuildStore();
    std::string_view ClassName() const override { return "cmpGuildStore"; }
    void CleanUp() override;
    void Update() override;                             // the player's honour
private:
    void Shown() override;
    void Hidden() override { ShowUnlockedCards(false); }
    static void ShowUnlockedCards(bool);                // their number, in the header of the operator's tablet portal
    ui::Ref<cKivoLabel> mHonour;
    ui::Ref<cKivoHGroup> mRow;
};
