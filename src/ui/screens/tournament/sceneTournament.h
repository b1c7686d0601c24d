// The list of tournaments: three slots in which they follow each other, and beside them those of the past and the best players.
//
// sceneTournament.cpp has the room, the slots and the recent ones, tournamentLeaderboard.cpp the best players, and
// tournamentRegistration.cpp the way into a tournament.
#pragma once
#include "frame/cBoxLabel.h"
#include "frame/sceneBase.h"
#include "scenedataTournament.h"
#include "smartfox/clients/cTournamentPrepClient.h"

class sceneTournament : public sceneBase {
public:
    static inline bool SHOW_START_TOURNAMENT_BUTTON = false;        // for administrators

    explicit sceneTournament(std::shared_ptr<scenedataTournament> data);
    std::string_view ClassName() const override { return "sceneTournament"; }
    void CleanUp() override;
    void ShowTournamentDetails(const cRecentTournamentInfo& tournament);
    void JoinTournament(const cTournamentInfo& tournament);

private:
    // ---- the room in which the server tells of tournaments
    void EnterRoom();
    void LeaveRoom();
    void CreateTournamentGrid();

    // ---- the right panel. One of its views shows at a time
    enum class eView { RECENT, DETAILS, LEADERBOARD };
    void CreateRightPanel();
    void CreateRightPanelFooter();
    void CreateAdminTools();
    ui::Ref<cKivoContainer> CreateView(bool isShown);
    ui::Ref<cBoxLabel> AddText(cKivoContainer& view, ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text,
                               eKivoHAlign align = eKivoHAlign::CENTER);
    void AddFadeStrip(cKivoContainer& view, double y, double height);
    void AddNobodyYet(cKivoContainer& view);
    void AddOkayButton(cKivoContainer& view, std::function<void()> clicked);
    void ChangeView(eView view, const char* titleKey);
    void Fade(const ui::Ref<cKivoContainer>& part, bool isIn);
    void RecentTournamentsChanged();
    void CreateRecentTournamentsDisplay();

    // ---- the best players (tournamentLeaderboard.cpp)
    enum eTab { LEADERBOARD_TAB_INDEX_OVERALL, LEADERBOARD_TAB_INDEX_CONSTRUCTED, LEADERBOARD_TAB_INDEX_SEALED, LEADERBOARD_TAB_INDEX_DRAFT, LEADERBOARD_TABS };
    void LeaderboardClickedCB();
    void CreateLeaderboard();
    void CreateLeaderboardTabButton(int tab);
    void SelectLeaderboardTab(int tab);
    void GetLeaderboardCB(const std::vector<cLeaderboardEntry>& entries);
    void CreateLeaderboardGrid(const std::vector<cLeaderboardEntry>& entries);

    // ---- the way in (tournamentRegistration.cpp)
    void ConstructedDeckSelected(const std::string& deckName);
    void AskToJoin(std::shared_ptr<cDeckDef> deck);     // or null
    void Register(const std::shared_ptr<cDeckDef>& deck);
    bool RegisterErrorCB(int errorId);
    void GoToInTournamentScene();
    void TournamentPrepRoomVariablesUpdatedCB();

    ui::Ref<cKivoHGrid> mTournamentGrid;                // once there is a list
    std::optional<cTournamentInfo> mJoining;
    bool mIsOnItsWay = false;

    eView mView = eView::RECENT;
    ui::Ref<cKivoContainer> mRightPanel, mRecent, mDetails, mLeaderboard, mFooter;     // the first three of the latter once they are needed
    ui::Ref<cBoxLabel> mTitle;
    ui::Ref<cKivoImage> mLeaderboardButton;
    ui::Ref<cKivoSwf> mSparkle;
    std::array<ui::Ref<cKivoContainer>, LEADERBOARD_TABS> mTabs;
    ui::Ref<cKivoContainer> mTabContent;
    int mSelectedTab = LEADERBOARD_TAB_INDEX_OVERALL;
};
