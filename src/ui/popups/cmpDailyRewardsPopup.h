#pragma once
#include "cmpDailyChest.h"
#include "cmpSocialCheckBoxPostToWall.h"
#include "frame/cmpPopup.h"

// One of six chests, once a day, and below them the month's progress. It can only be left with a chest opened.
class cmpDailyRewardsPopup : public cmpPopup {
public:
    cmpDailyRewardsPopup(const cJson& dailyData, std::function<void()> closedCB);
    std::string_view ClassName() const override { return "cmpDailyRewardsPopup"; }

private:
    void AddChests();
    void Show();
    void ShowMonthlyReward(int type, int value);
    void ChestClicked(cComponentData& chest);
    void ShowRewards(const cJson& reply);
    void Close();

    cJson mMonthlyReward;                               // until it has been shown
    const std::function<void()> mClosedCB;
    ui::Ref<cKivoImage> mFrame, mOkButton;
    ui::Ref<cKivoLabel> mMessage;
    std::vector<ui::Ref<cmpDailyChest>> mChests;
    int mChosen = -1;
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // none where the portal has no friends
};
