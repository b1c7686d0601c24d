#pragma once
#include "cBattleData.h"
#include "frame/cmpPopup.h"

struct cEndBattlePopupData {
    std::shared_ptr<const cBattleData> BattleData;      // of the battle that has just ended
    bool Victory = false;
    eCurrencyType EarnedCurrencyType = eCurrencyType::CURRENCY_ONE;
    int EarnedCurrencyAmount = 0;
    bool RatingAdjusted = false;
    int RatingEarned = 0;
    int BonusCurrencyOne = 0, BonusWinsLeft = 0;        // a victory's; how many more will bring it
    bool DeckedOut = false;                             // one side ran out of cards
    bool AllowReplay = false;                           // after a defeat
    int ExtraHonorEarned = 0;
    int QuestProgressDelta = 0, QuestCoinsRewarded = 0; // of the arena quests
    bool TutorialWaitForPopupClosed = false;
};

// How a battle of an arena, of a guild war or between the player's own decks went, what it has brought, and in a banner below
// at most one thing to do next.
class cmpEndBattlePopup : public cmpPopup {
public:
    explicit cmpEndBattlePopup(cEndBattlePopupData data);
    std::string_view ClassName() const override { return "cmpEndBattlePopup"; }

private:
    using cPart = ui::Ref<cKivoComponent>;
    bool IsRanked() const;                              // against another player: his card is shown
    std::string CurrencyIcon() const;
    void CreateReward(cKivoComponent& content);
    void CreateRankedReward(cKivoComponent& content);
    cPart CreateOpponent();
    void CreateFooter(cKivoComponent& content);

    cPart CreateBanner();                               // or none
    cPart CreateArenaQuestProgressBanner();
    cPart CreateVictoryBanner();
    cPart CreateReplayBattleBanner();
    cPart CreateStoreBanner();

    cPart CreateText(const cKivoLabelStyleDef& style, double size, const std::string& text);
    cPart CreateIcon(const std::string& imageName, double scale);
    cPart CreateRow(cKivoGroup::cElements parts, double gap = 8);
    cPart CreateScroll(const char* imageName, double scale, cPart content);
    ui::Ref<cKivoImage> CreateButton(const char* imageName, const char* textKey, void (cmpEndBattlePopup::*clicked)());

    void Show();
    void Close();                                       // and go on with the next popup
    void OpponentPlayerRendererClicked();
    void ReplayClickedCB();
    void ShopClickedCB();

    const cEndBattlePopupData mData;
    ui::Ref<cKivoImage> mDialog;
    ui::Ref<cKivoContainer> mContent;                   // of the dialog: appears once that has its size
    cPart mBanner;
    int mReplayCost = 0;                                // energy
    ui::Ref<cKivoLabel> mReplayCostLabel;
    ui::Ref<cKivoImage> mReplayButton;
};
