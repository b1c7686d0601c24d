// The screen on which every battle is shown and played. The engine drives it; taps become battle actions.
//
// Its code lies in several files: sceneBattle.cpp builds the board and redraws it, battleEvents.cpp shows what the engine
// tells, battleInput.cpp turns taps into actions, battleLesson.cpp leads a learner, and battleEnd.cpp ends the battle. Where the
// result must go to a server, campaignEnd.cpp, ladderEnd.cpp and warEnd.cpp bring it home.
#pragma once
#include "cCardBattle.h"
#include "cmpCreatureSlots.h"
#include "cmpDiscardPile.h"
#include "cmpGearDisplay.h"
#include "cmpHandDisplay.h"
#include "cmpHeroAbilities.h"
#include "cmpHeroSlot.h"
#include "cmpTipIcon.h"
#include "cmpTurnTimer.h"
#include "cmpWorldDisplay.h"
#include "frame/sceneBase.h"
#include "smartfox/clients/cWarClient.h"
#include "smartfox/clients/cZoneCampaignClient.h"

struct cEndBattlePopupData;
struct cLadderBattleResult;

class sceneBattle final : public sceneBase, public iBattleScreen {
public:
    explicit sceneBattle(std::shared_ptr<scenedataBase> data);
    std::string_view ClassName() const override { return "sceneBattle"; }
    void CleanUp() override;
    bool DoServerLostCleanup() override;
    void PerformTutorialSequence(const std::string& name, const cJson& parameters) override;

    // ---- for the engine
    void UpdateDisplay() override;
    void ShowCoinToss(eTeam starting, bool livePlay, cCallback closed) override;
    void ShowTurnEffect(eTeam team, cCallback done) override;
    void ShowHeroEntrance(eTeam team) override;
    void ShowThinking(bool on) override;
    void ShowAIAction(const cAIAction& action, cCallback done) override;
    void WaitForCreatureOnAttack(cSlotPos at, cCallback next) override;
    void PrepareCreatureAttack(cSlotPos at, cCallback next) override;
    void CompleteCreatureAttack(cSlotPos at) override;
    void DeselectCreatureSlots() override;
    void PlayBattleSound(eBattleSound sound, eQuorvans quorvan) override;
    void DisableUi() override { TakeInput(false); }
    void EnableUi() override { TakeInput(mBattle && !mBattle->GameOver); }
    void ForfeitLivePlay() override { FinishBattle(true); }
    void FinishBattleLivePlay() override { FinishBattle(true); }
    void UpdateTurnTimeLivePlay(int seconds) override;

private:
    struct cSide {                                      // of the board: the local player's left, the opponent's right
        eTeam Team = eTeam::None;
        ui::Ref<cmpHeroSlot> HeroStatsDisplay;
        ui::Ref<cmpHeroAbilities> HeroAbilitiesDisplay;
        ui::Ref<cmpCreatureSlots> CreatureSlots;
        ui::Ref<cmpGearDisplay> GearDisplay;
        ui::Ref<cmpDiscardPile> DiscardPile;
        ui::Ref<cKivoImage> TurnImage;                  // the glow of the side whose turn it is
        ui::Ref<cKivoLabel> TurnLabel, CardsLeftLabel;
    };
    cSide& SideOf(eTeam team) { return team == mLeft.Team ? mLeft : mRight; }
    bool IsLivePlay() const { return mBattle->Data().IsLivePlay; }
    void TakeInput(bool on);
    static void StartMusic();

    // ---- the board
    void CreateDisplay();
    std::string BackgroundName() const;
    void CreateSides();
    void CreateHand();
    void CreateOpponentsCards();
    void RaiseFloats();                                 // numbers and messages, over all the widgets so far
    void CreateButtons();
    void CreateBanners();
    ui::Ref<cKivoImage> CreateCornerButton(double x, double y, const std::string& iconName, cKivoCB clickCB);
    void ShowWhoseTurn();
    void UpdateOpponentsCards();
    void UpdateControls();

    // ---- options, quitting, help and tips
    void OptionsButtonClickedCB();
    void ExitBattleClickedCB();
    void ExitBattleConfirmPopupButtonClicked();
    void BattleTipClickedCB();

    // ---- what the engine tells
    void ShowTieBreakerBanner(ui::Timeline& timeline);
    ui::Ref<cKivoComponent> CreateAiCardDisplay(const cCardDef& card);
    void ShowHeroDeathEffect(std::function<void()> done);
    void AddPrompt(cKivoComponent& move, bool isAbility);
    void WaitForTap(const ui::Ref<cKivoComponent>& move, cCallback done);
    void FadeOut(const ui::Ref<cKivoComponent>& move, cCallback done);

    // ---- input
    bool CreatureCardSlotClickedCB(cmpCreatureSlot& slot);
    bool IsValidTarget(const cHeroAbility& ability, const cCreatureSlotInst& slot) const;
    void GearCardClicked(cGearInst& gear);
    void HeroClickedCB(eTeam team);
    void PlayerActionSelected();
    void EndTurnButtonClicked();
    void CastSpell(const cPlayer& player, const cActionTarget& target);
    void UseAbility(const cPlayer& player, const cActionTarget& target);

    // ---- steps of lessons
    void DisableAllUi();
    void Open(const std::function<void()>& wait);
    void PointAtSlot(const cSide& side, int slot);
    int SlotWith(int card, const cSide& side, const std::string& fault) const;
    void WaitForTap(cSide& side, int slot);
    void WaitForFreeSlot();
    void WaitForEndTurn(const cJson& parameters);
    void WaitForHero(eTeam team);
    void HoldForCorpseDialog(cCallback resume);
    void HoldForDialog(cCallback resume);
    void TutorialGrantCards(const std::vector<int>& cards, bool showOkayButton);
    void OfferToSkip(const std::vector<int>& cards);
    void SkipLessons();
    void WaitForBattleComplete();

    // ---- the end
    void FinishBattle(bool serverHasEndedIt = false);
    void TieBreaker();
    void TieBreakerPopupClosedCB();
    void HeroDeathEffectDone();
    bool HaveIWon() const { return mBattle->GameWinner == cCardBattle::PLAYER_WON; }
    smartfox::eBattleResult Result() const;
    cEndBattlePopupData PopupData() const;              // what every kind of battle knows
    void LogBattle() const;                             // for the web service
    void SavePlayer();                                  // and leave
    void PlayerSavedCB();
    bool IsResultRefused(int errorId);

    void EndCampaignBattle();
    void EndTutorialBattle();
    void SendCampaignResult();
    void FinishWorldMapBattleCB(const cZoneCampaignClient::cEndBattleReply& reply);

    void EndLadderBattle();
    void FinishLadderBattle(const cLadderBattleResult& result);
    bool FinishLadderBattleErrorCB(int errorId);

    void EndWarBattle();
    void FinishWarBattle(const cWarClient::cFinishBattleReply& reply);
    bool FinishWarErrorCB(int errorId);

    std::shared_ptr<cCardBattle> mBattle;               // none after clean-up
    cSide mLeft, mRight;
    ui::Ref<cmpHandDisplay> mHandDisplayPlayer;
    ui::Ref<cmpWorldDisplay> mWorldCardSlot;
    ui::Ref<cmpTurnTimer> mTurnTimer;
    ui::Ref<cmpTipIcon> mTipIcon;
    ui::Ref<cKivoImage> mEndTurnButton, mOptionsButton, mHelpButton;
    ui::Ref<cKivoLabel> mCurrentTurnLabel, mTieBreakerLabel;
    std::vector<ui::Ref<cKivoImage>> mOpponentCardList;

    static inline int mLastPlayedBattleMusicDefId = 0;
    double mBattleStartTime = 0;                        // of the display's clock
    bool mHeroEntranceShown = false, mTieBreakerDisplayed = false, mShownTiePopup = false;
    bool mServerDisconnected = false;                   // the scene closes when the player could act again
    bool mIsLeaving = false;                            // a live battle, as soon as it is his turn
    bool mBattleAlreadyFinished = false, mServerHasEndedIt = false;     // the last: a live battle
    bool mIsGuided = false;                             // a lesson has locked the board, and opens one thing at a time
    bool mTutorialWaitingForBattleButton = false, mHasLessonBattleEnded = false;
    eTeam mTutorialWaitForHeroClickTeam = eTeam::None;
    bool mTutorialWaitForCampaignBattleComplete = false, mTutorialWaitForLadderBattleComplete = false;
};
