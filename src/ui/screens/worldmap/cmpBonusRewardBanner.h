#pragma once
#include "cBattleReward.h"
#include "campaign.h"
#include "frame/cQuorvansKivoFactory.h"

// A framed strip with one reward of the campaign. The small one also shows whether its node has already given it.
class cmpBonusRewardBanner : public cKivoContainer {
public:
    struct cTexts { std::string Title, Description; };
    enum eSize { LARGE, SMALL };
    cmpBonusRewardBanner(const cWorldMap& map, const cWorldMapNode& node, const cTexts& texts, const cBattleReward& reward, eSize size = LARGE,
                         bool desaturated = false);
    std::string_view ClassName() const override { return "cmpBonusRewardBanner"; }
    void StartColourAnimtion();                         // of a desaturated one

private:
    void CreateLargeLayout(const cTexts&, const cBattleReward&);
    void CreateSmallLayout(const cTexts&, const cBattleReward&, bool isEarned);
    double Greyness() const { return mGreyness; }
    void SetGreyness(double);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mBurstImage;
    double mGreyness = 0;
};
