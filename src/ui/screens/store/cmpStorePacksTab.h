#pragma once
#include "cmpStorePage.h"
#include "rdrExpansion.h"

// Packs of cards: those of the core set on top, and below them the other sets, the newest first.
class cmpStorePacksTab : public cmpStorePage {
public:
    cmpStorePacksTab();
    std::string_view ClassName() const override { return "cmpStorePacksTab"; }
    void Update() override;
    void StartPurchaseSilverPackSequence(const cTutorialPack& pack);

private:
    void Shown() override { FadeToBackground("forest_background"); }
    std::shared_ptr<rExpansionData> RowOf(const cExpansionDef& set);
    void CreateOtherSets();
    void CreateNewBadge();
    void PageChanged(int page);
    void ShowTutorial();
    std::vector<rdrExpansion*> Rows() const;

    ui::Ref<rdrExpansion> mCoreSet;
    ui::Ref<cKivoHGrid> mOtherSets;
    ui::Ref<cKivoContainer> mNewBadge;
};
