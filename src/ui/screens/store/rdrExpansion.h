#pragma once
#include "cExpansionDef.h"
#include "cPackDef.h"
#include "frame/cOwnPopup.h"
#include "frame/cQuorvansKivoFactory.h"
#include "json.h"
#include "rdrKivoBase.h"

class rdrStoreProduct;

// In a lesson the player gets one pack for nothing, with cards that are known beforehand.
struct cTutorialPack {
    int ExpansionDefId, PackDefId;                      // the only one that he can take
    int ContentsPackDefId;
};

struct rExpansionData : rKivoBase {
    rExpansionData(const cExpansionDef& set, std::function<void()> packPurchasedCB) : ExpansionDef(set), PackPurchasedCB(std::move(packPurchasedCB)) {}
    const cExpansionDef& ExpansionDef;
    std::function<void()> PackPurchasedCB;              // after each purchase: other rows sell, too
    std::optional<cTutorialPack> TutorialPack;
};

// A set in the store: how much of it the player has, and its packs. Opens what it sells.
class rdrExpansion : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 825, RDR_HEIGHT = 230;
    explicit rdrExpansion(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrExpansion"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void Update();                                      // the buttons, after each change of the player's coins or of the lesson

private:
    rExpansionData& Row() const { return static_cast<rExpansionData&>(*Data()); }
    void CreateSetBlock();
    void CreateProducts();
    void CreateDetails(double x);
    void ShowOwned(bool isBold);

    void PurchasePack(int packDefId, bool withCoins);
    void PackPurchasedCB(const std::string& result, const cJson& cards);
    void OpenedPackPopupClosedCB(const std::string& reason);
    void PurchaseMultipack(const cMultipackDef& multipack, bool withCoins);
    void MultipackPurchaseCB(const cMultipackDef& multipack, const std::string& result, const cJson& cards);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mContent;
    ui::Ref<cKivoLabel> mOwned;
    std::vector<ui::Ref<rdrStoreProduct>> mProducts;
    ui::Ref<cKivoContainer> mDetails;
    int mPackDefId = -1;                                // that is being bought, or has been last
    cOwnPopup mOpenedPack;
};
