// The screen on which a player stays from his registration until the end of a tournament.
//
// It follows the model of cTournamentClient, and is made anew after each battle and each visit to the deck editor: it then catches
// up through its own handlers. Its code lies in several files: sceneTournamentLobby.cpp follows the phases, lobbyPanels.cpp has the
// status, the player and the rounds, and lobbyTabs.cpp the standings, the prizes and the sideshow.
#pragma once
#include "cEvent.h"
#include "cTournamentDef.h"
#include "cmpTournamentPrizes.h"
#include "frame/cBoxLabel.h"
#include "frame/cOwnPopup.h"
#include "frame/sceneBase.h"
#include "popups/cmpCurrentDeck.h"
#include "scenedataTournamentLobby.h"
#include "smartfox/clients/cTournamentClient.h"

class cmpDraftCardPoolPopup;

class sceneTournamentLobby : public sceneBase {
public:
    explicit sceneTournamentLobby(std::shared_ptr<scenedataTournamentLobby> data);
    std::string_view ClassName() const override { return "sceneTournamentLobby"; }
    void CleanUp() override;
    void BackClicked() override;

private:
    using cPhase = eTournamentPhase;
    static constexpr double FADE_DURATION = .35;
    const cTournament& Tournament() const;              // also once it is over
    bool IsConstructed() const { return mTournamentDef.Type == eTournamentType::CONSTRUCTED; }
    bool IsFinalRound() const { return Tournament().NumberOfRounds > 0 && mCurrentRound + 1 == Tournament().NumberOfRounds; }

    // ---- what happens
    void ListenToTournament();
    void NotifyStateUpdatedCB(cPhase phase, std::int64_t endTime);
    void BeginFirstPhase(cPhase phase);
    void EndPhase();
    void NotifyRoundUpdatedCB(int round);
    void MatchesChanged();
    void PlayersChanged();
    void NotifySelectDraftCardCB(const cTournamentClient::cDraftOffer& offer);
    void ShowDraftOffer();
    void NotifyTournamentCancelledCB();
    void LeaveClickedCB();
    void ConfirmLeaveTournament();

    // ---- left and centre (lobbyPanels.cpp)
    struct cStatusPanel {                               // none before its phase
        ui::Ref<cKivoContainer> Panel;
        ui::Ref<cBoxLabel> Waiting, TimeLeft, Next;
    };
    ui::Ref<cKivoContainer> CreateColumn(double x, double width, const char* titleKey, ui::Ref<cBoxLabel>* title = nullptr);
    static ui::Ref<cBoxLabel> AddText(const ui::Ref<cKivoContainer>& panel, ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text,
                                       eKivoHAlign side = eKivoHAlign::CENTER);
    void CreateYourDetails();
    void CreateRoundDetails();
    ui::Ref<cKivoContainer> CreateCentrePanel(const char* picture, const char* titleKey);
    void UpdatePhaseStatusPanel();
    void CreateStatusPanel(cStatusPanel& status, const std::string& waiting, const std::string& next);
    void ShowDeck();
    void GlowDeck();
    void StopGlow();
    void UpdateUI();
    void UpdateRegistration();
    void UpdateActive();
    void UpdateYourDetails();
    void ShowCountdown(const cStatusPanel& status, std::int64_t endTime);
    void ShowRoundMatches(int round);
    bool IsDeckFixed() const;
    void EditDeckClickedCB();

    // ---- right (lobbyTabs.cpp)
    enum eTab : std::size_t { TAB_STANDINGS, TAB_PAYOUTS, TAB_MINIGAME, TABS };
    void CreateRightPanel();
    ui::Ref<cKivoImage> CreateIconButton(double x, const char* icon, std::function<void()> clicked);
    void ShowTab(eTab tab);
    void RefreshStandings();
    void CreatePayouts();

    const std::shared_ptr<scenedataTournamentLobby> mData;
    cTournamentClient& mTournamentClient;
    const cTournamentDef& mTournamentDef;
    cPhase mCurrentPhase = cPhase::CREATED;
    std::int64_t mCurrentPhaseEndTime = 0;
    int mCurrentRound = 0, mSelectedRound = -1;
    cOwnPopup mLeaveQuestion;                           // which promises the fee as long as players register
    ui::Weak<cmpDraftCardPoolPopup> mDraftPopup;
    std::optional<cTournamentClient::cDraftOffer> mDraftOffer;          // of which the player has to take a card
    std::function<void()> mShowSealedPacks;             // until he goes on to his deck
    cListener mSecondPassed;

    ui::Ref<cKivoContainer> mStatusColumn;
    cStatusPanel mRegistrationStatus, mBuildDeckStatus, mActiveStatus;
    ui::Ref<cBoxLabel> mStandingLabel, mWinsLabel, mLossesLabel;
    ui::Ref<cmpCurrentDeck> mDeckComponent;
    ui::Tween<sceneTournamentLobby> mDeckGlow{};
    float mGlowSize = 0;
    ui::Ref<cKivoImage> mLeaveButton;

    ui::Ref<cKivoContainer> mRegistrationPanel, mBuildDeckPanel;        // these cover the rounds
    ui::Ref<cKivoContainer> mRoundDetails;
    ui::Ref<cBoxLabel> mSelectedRoundLabel, mRoundWaitingLabel;
    ui::Ref<cKivoImage> mPrevRoundButton, mNextRoundButton;
    ui::Ref<cKivoTouchGrid> mMatchResultsGrid;

    ui::Ref<cKivoContainer> mRightPanel;
    ui::Ref<cBoxLabel> mRightPanelTitle, mNumPlayers;
    std::array<ui::Ref<cKivoContainer>, TABS> mTabs;    // the last one only where there is a sideshow
    std::array<ui::Ref<cKivoImage>, TABS> mTabButtons;  // disabled: its tab is shown
    ui::Ref<cKivoTouchGrid> mStandingsGrid;
    ui::Ref<cmpTournamentPrizes> mPayouts;              // on its tab
    std::array<int, 3> mPayoutsDepend{};                // on these; whatever changes them makes the prizes anew
};
