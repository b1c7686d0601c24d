// The lobby of a tournament: standings, prizes and the sideshow, of which one is shown.
#include "breakout/cmpBreakoutUI.h"
#include "cDeploymentConfig.h"
#include "cmpTournamentPointsPopup.h"
#include "cmpTournamentPrizes.h"
#include "frame/shortcuts.h"
#include "rdrTournamentLeaderboardEntry.h"
#include "sceneTournamentLobby.h"
#include "tournamentLists.h"

using Look = cQuorvansUiConstants;

static constexpr double COLUMN_X = 672, COLUMN_WIDTH = cmpTournamentPrizes::WIDTH, TABS_TOP = 48, TABS_HEIGHT = cmpTournamentPrizes::HEIGHT, BUTTONS_Y = 612;

// Builds the tabs in one place, one on top of the other, and then fills them. The containers come
// first because texts and prizes go into them, and mNumPlayers must exist before RefreshStandings,
// which sets its text.
void sceneTournamentLobby::CreateRightPanel() {
    mRightPanel = CreateColumn(COLUMN_X, COLUMN_WIDTH, "scene_tournament_lobby_standings_text", &mRightPanelTitle);
    const bool hasSideshow = cGlobals::DeploymentConfig && cGlobals::DeploymentConfig->TournamentsMinigameEnabled;
    for (std::size_t tab = 0; tab < TABS; ++tab) {
        // Its entry in mTabs then stays unset, and ShowTab passes over it.
        if (tab == TAB_MINIGAME && !hasSideshow) continue;
        mTabs[tab] = mRightPanel->AddChildComponent(ui::New<cKivoContainer>(Scale(COLUMN_WIDTH), Scale(TABS_HEIGHT)));
        mTabs[tab]->y = Scale(TABS_TOP);
        mTabs[tab]->visible = tab == TAB_STANDINGS;
        mTabs[tab]->alpha = tab == TAB_STANDINGS;
    }
    mNumPlayers = AddText(mTabs[TAB_STANDINGS], {7, 0, 330, 26}, Look::LabelStyleHeaderKomika, 19, "");
    CreatePayouts();
    RefreshStandings();
    mTabButtons[TAB_STANDINGS] = CreateIconButton(74, "leaderboard", [this] { ShowTab(TAB_STANDINGS); });
    mTabButtons[TAB_PAYOUTS] = CreateIconButton(142, "gift_coin100", [this] { ShowTab(TAB_PAYOUTS); });
    // This one opens a popup and is no tab, so it is not kept in mTabButtons and ShowTab leaves it
    // enabled.
    CreateIconButton(210, "icon_tournament_points", [this] {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpTournamentPointsPopup>(Tournament()));
    });
    // ShowTab has not run yet, so the button of the first tab is disabled here.
    mTabButtons[TAB_STANDINGS]->SetEnabled(false);
    if (!hasSideshow) return;
    mTabs[TAB_MINIGAME]->AddChildComponent(ui::New<cmpBreakoutUI>());
    // The buttons stand 68 apart, at 74, 142, 210 and 278. The optional one is last, so its
    // absence leaves no gap.
    mTabButtons[TAB_MINIGAME] = mRightPanel->AddChildComponent(mUiFactory.CreateImageButton(Scale(278), Scale(BUTTONS_Y), "minigame",
        {.clickCB = [this](cComponentData&) { ShowTab(TAB_MINIGAME); }}, {.filters = {{Look::DropShadow}}, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "minigame"}));
}

ui::Ref<cKivoImage> sceneTournamentLobby::CreateIconButton(double x, const char* icon, std::function<void()> clicked) {
    constexpr double ICON = 44;
    auto button = mRightPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(x), Scale(BUTTONS_Y), Look::BUTTON_SIZE_60_60,
        [clicked = std::move(clicked)](cComponentData&) { clicked(); }, "", {},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = icon}));
    auto picture = mUiFactory.CreateImage(0, 0, icon);
    // One factor for both directions keeps the proportions. If Scale(44) is 44, a picture 88 wide
    // gets .5. One that is taller than wide ends up higher than 44.
    picture->scaleX = picture->scaleY = Scale(ICON) / picture->Width();
    picture->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    button->AddChildComponent(picture);
    return button;
}

// The sideshow goes on while another tab is shown.
void sceneTournamentLobby::ShowTab(eTab shown) {
    constexpr double SECONDS = .5;
    // Indexed by eTab, so the order must follow the enum, and a new tab needs a title here.
    constexpr std::array TITLES{"scene_tournament_lobby_standings_text", "scene_tournament_lobby_payouts_text", "scene_tournament_lobby_minigame_text"};
    mRightPanelTitle->SetText(L(TITLES[shown]));
    for (std::size_t tab = 0; tab < TABS; ++tab) {
        if (!mTabs[tab]) continue;
        mTabButtons[tab]->SetEnabled(tab != shown);
        auto fade = timer().Animate(mTabs[tab], SECONDS);
        fade.To<&ui::Node::alpha>(tab == shown);
        // A tab that fades in must be visible from the start, one that fades out until the end.
        // The test of alpha keeps a tab visible that is above 0 by then, as it can be when chosen
        // again meanwhile.
        if (tab == shown) mTabs[tab]->visible = true;
        else fade.Done([faded = mTabs[tab].get()] { faded->visible = faded->alpha > 0; });
    }
}

// ---- standings

void sceneTournamentLobby::RefreshStandings() {
    std::vector<std::shared_ptr<rTournamentLeaderboardEntryData>> players;
    for (const cTournamentPlayerData& player : Tournament().Players) players.push_back(std::make_shared<rTournamentLeaderboardEntryData>(player));
    // Lowest rank first, and equal ranks by name: Cy with rank 2, Bo with 1 and Al with 1 give Al,
    // Bo, Cy.
    std::ranges::sort(players, {}, [](const auto& row) { return std::tie(row->TournamentPlayerData.Rank, row->TournamentPlayerData.PlayerInfo.PlayerName); });
    // Has to follow the sort, for GridIndex is the place in the order shown, from 0.
    for (std::size_t place = 0; place < players.size(); ++place) players[place]->GridIndex = int(place);
    mNumPlayers->SetText(replaceFirst(L("scene_tournament_num_players_text"), "[num]", std::to_string(players.size())));
    showRowsIn<rdrTournamentLeaderboardEntry>(mStandingsGrid, *mTabs[TAB_STANDINGS], {.X = 7, .Y = 30, .Rows = 8.3, .Gap = 2, .SliderOffset = -25},
                                              {players.begin(), players.end()});
}

// ---- prizes

// Most who come and go change no prize. A button that is pressed stays then.
void sceneTournamentLobby::CreatePayouts() {
    const cTournament& tournament = Tournament();
    const auto& schedule = tournament.ScheduleData;
    const bool isBetterHalfPaid = schedule && schedule->RewardTop50PercentWithCreditAmount > 0;
    // Everything that decides whether the prizes are built anew. The number of players counts only
    // if the better half is paid: from 9 to 10 players the last value stays 0 without such a
    // reward, but goes from 9 to 10 with one.
    const std::array depends{schedule ? schedule->PayoutDefId : -1, tournament.NumberOfRounds, isBetterHalfPaid ? int(tournament.Players.size()) : 0};
    // The new values are stored in any case and compared with the old ones. The test of mPayouts
    // makes the first call build the prizes even if the values happen to match.
    if (std::exchange(mPayoutsDepend, depends) == depends && mPayouts) return;
    discard(mPayouts);
    mPayouts = mTabs[TAB_PAYOUTS]->AddChildComponent(ui::New<cmpTournamentPrizes>(tournament));
}
