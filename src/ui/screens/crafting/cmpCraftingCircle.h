#pragma once
#include "cmpLightBeads.h"
#include "names.h"
#include <map>

// What the recipe holds: the stone in the middle, and around it the signs of the factions whose essences it uses.
class cmpCraftingCircle : public cKivoContainer {
public:
    explicit cmpCraftingCircle(std::function<void()> stoneClickedCB);
    std::string_view ClassName() const override { return "cmpCraftingCircle"; }
    void ShowStone(int stoneDefId);
    void SetStoneEnabled(bool enabled) { mStone->SetEnabled(enabled); }
    void ShowAmounts(int total, int remaining);         // of essences: in use, and still possible
    void Light(eQuorvans faction, bool on);
    void ExplainShare(eQuorvans faction, double share); // of the possible cards
    void ForgetShare(eQuorvans faction) { mSigns.at(faction)->SetTooltip(nullptr); }
    void Clear();                                       // but for the amounts

private:
    void PlaceRemaining();
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mStone;
    std::map<eQuorvans, ui::Ref<cKivoImage>> mSigns;
    ui::Ref<cKivoLabel> mTotal, mRemaining;
};
