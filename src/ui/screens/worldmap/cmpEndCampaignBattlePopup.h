#pragma once
#include "cBattleData.h"
#include "campaign.h"
#include "cmpCampaignPopup.h"

struct cEndCampaignBattlePopupData {
    const cWorldMapBattleData& BattleData;              // of the battle that has just ended. Only needed while the popup is made
    bool Victory = false;
    int GoldEarned = 0;
    bool FirstWin = false;                              // it brought the reward for that
    bool DeckedOut = false;                             // one side ran out of cards
    std::optional<cBattleReward> BonusReward{};         // to show here
    bool TutorialWaitForPopupClosed = false;
};

// How a battle of the campaign went, what it has earned, and what somebody has to say about it. After a defeat the player may
// try again at once.
class cmpEndCampaignBattlePopup : public cmpCampaignPopup {
public:
    explicit cmpEndCampaignBattlePopup(const cEndCampaignBattlePopupData& data);
    std::string_view ClassName() const override { return "cmpEndCampaignBattlePopup"; }

private:
    using cData = cEndCampaignBattlePopupData;
    using cPart = ui::Ref<cKivoComponent>;
    struct cSpeech { std::string Portrait, Text; };     // nothing to say: no text
    cSpeech VictorySpeech(bool deckedOut) const;
    cSpeech DefeatSpeech(bool deckedOut) const;
    cPart CreateVictoryFrame(const cData& data);
    cPart CreateDefeatFrame(const cData& data);
    cPart CreateReplayRow();
    cPart CreateBonusBanner(const cBattleReward& reward);
    cPart CreateCoins(double pictureScale, int amount, double fontSize);
    ui::Ref<cKivoImage> CreateButton(const char* textKey, std::function<void()> clicked);
    void AddText(cKivoComponent& frame, const cKivoLabelStyleDef& style, double size, const char* textKey, double top);
    void OkayClickedCB();
    void StoreButtonClickedCB();
    void ReplayBattle();

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cNodeBattleData& mNodeData;
    const bool mTutorialWaitForPopupClosed;
};
