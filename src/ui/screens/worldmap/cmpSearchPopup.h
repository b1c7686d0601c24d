#pragma once
#include "cmpBonusRewardBanner.h"
#include "cmpCampaignPopup.h"

// A place to be searched: what has been found there, what is still missing, and the button that looks for it.
class cmpSearchPopup : public cmpCampaignPopup {
public:
    static constexpr int NOTHING_NEW = -1;
    // The callback comes once the player has closed it, and after a search only the popup that follows. That one is told which
    // part of the collection has just been found: it appears before the player's eyes.
    cmpSearchPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void()> closedCB = nullptr, int foundDefId = NOTHING_NEW);
    std::string_view ClassName() const override { return "cmpSearchPopup"; }

private:
    enum eState { READY, COOLING_DOWN, COMPLETE };
    bool IsFound(std::size_t entry) const;
    int Collected() const;
    std::string Speech(std::int64_t cooldownLeft) const;
    void CreateCollection(cKivoComponent& panel);
    void CreateSearchButton(cKivoComponent& panel);
    ui::Ref<cKivoComponent> CreateFoundThing(const cBattleReward& reward, double fontSize);
    void Arrived() override;
    void SearchButtonClickedCB();
    void OnSearchNodeClickCB(const cZoneCampaignClient::cSearchReply& reply);

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cNodeSearchData& mPlace;
    const std::function<void()> mClosedCB;
    const int mFoundDefId;
    eState mState = READY;
    ui::Ref<cKivoContainer> mFoundSlot;                 // where the new thing appears
    ui::Ref<cmpBonusRewardBanner> mBanner;
};
