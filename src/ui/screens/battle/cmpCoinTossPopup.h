#pragma once
#include "cKivoSwf.h"
#include "cKivoThreeSliceImage.h"
#include "frame/cmpPopup.h"
#include "names.h"

// Shows who goes first. The coin has fallen before: the engine says for whom.
class cmpCoinTossPopup : public cmpPopup {
public:
    cmpCoinTossPopup(eTeam starting, std::function<void()> closedCB, bool isLivePlay);
    std::string_view ClassName() const override { return "cmpCoinTossPopup"; }
    void CleanUp() override;

private:
    void CreateBanner(double messageWidth);
    void CreateMessage(bool isMyTurn);
    ui::Ref<cKivoSwf> CreateClip(const std::string& name);
    void StartCoinToss();
    void CoinTossCompleteCB();
    void Leave();

    const bool mIsLivePlay;
    std::function<void()> mClosedCB;
    ui::Ref<cKivoImage> mMessage;
    ui::Ref<cKivoLabel> mPrompt;
    ui::Ref<cKivoSwf> mToss, mIdle;
    ui::Ref<cKivoRectangle> mOverlay;
    enum { LOADING, TOSSING, WAITING, LEAVING } mState = LOADING;
};
