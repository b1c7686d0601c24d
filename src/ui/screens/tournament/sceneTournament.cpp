#include "sceneTournament.h"
#include "cKivoTextInput.h"
#include "cPlayerDataMgr.h"
#include "cUtils.h"
#include "cardface/cSwfCache.h"
#include "cmpPurchaseTournamentCreditsPopup.h"
#include "cmpTournamentHelpPopup.h"
#include "frame/cTooltipMgr.h"
#include "frame/cmpHeader.h"
#include "frame/firstVisit.h"
#include "frame/shortcuts.h"
#include "rdrRecentTournament.h"
#include "rdrTournament.h"
#include "rdrTournamentPlayer.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentPrepClient.h"
#include "smartfox/clients/cZoneTournamentClient.h"
#include "tournamentParts.h"

using Look = cQuorvansUiConstants;

static constexpr double PANEL_WIDTH = 514, PANEL_HEIGHT = 684;

static void showPopup(ui::Ref<cKivoComponent> popup) { popups().ShowGenericKivoComponentPopup(std::move(popup)); }

sceneTournament::sceneTournament(std::shared_ptr<scenedataTournament> data) : sceneBase(data, "arena_background") {
    cGlobals::Header->SetTournamentCreditsVisible(true);
    CreateRightPanel();
    room().OnNotifyTournamentListChangedCB = Bind([this] { CreateTournamentGrid(); });
    room().OnNotifyRecentTournamentListChangedCB = Bind([this] { RecentTournamentsChanged(); });
    room().OnRoomVariablesUpdatedCB = Bind([this](const cSfsRoom&) { TournamentPrepRoomVariablesUpdatedCB(); });
    EnterRoom();
    if (isFirstVisit(eFeatureFlags::VIEWED_TOURNAMENT_HELP_POPUP)) showPopup(ui::New<cmpTournamentHelpPopup>());
}

void sceneTournament::CleanUp() {
    if (!CleanedUp()) {
        cGlobals::Header->SetTournamentCreditsVisible(false);
        LeaveRoom();
        SafeCleanUpSwf(mSparkle);
    }
    sceneBase::CleanUp();
}

// ---- the room

void sceneTournament::EnterRoom() {
    cTournamentPrepClient& client = room();
    const auto join = [] { server().ZoneTournamentClient.SendJoinTournamentPrepRoom(); };
    if (client.RoomState() == eRoomState::NOT_IN_ROOM) return join();
    if (client.RoomState() == eRoomState::JOINING_ROOM) {               // another visit asked for it, and has ended since
        client.OnJoinRoomCB = nullptr;
        return;
    }
    client.OnExitRoomCB = Bind([&client, join](const cSfsRoom&) {
        client.OnExitRoomCB = nullptr;
        join();                                         // the lists come with each visit only
    });
    if (client.RoomState() == eRoomState::IN_ROOM) client.SendLeaveRoomMessage();
}

void sceneTournament::LeaveRoom() {
    cTournamentPrepClient& client = room();
    if (client.RoomState() == eRoomState::IN_ROOM) client.SendLeaveRoomMessage();
    if (client.RoomState() == eRoomState::JOINING_ROOM)
        client.OnJoinRoomCB = [&client](const cSfsRoom&) {
            client.OnJoinRoomCB = nullptr;
            client.SendLeaveRoomMessage();
        };
}

void sceneTournament::CreateTournamentGrid() {
    constexpr int SLOTS = 3;
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const auto& tournament : room().TournamentList.Tournaments)
        rows->push_back(std::make_shared<rTournamentData>(tournament, [this](const cTournamentInfo& chosen) { JoinTournament(chosen); }, int(rows->size())));
    if (!mTournamentGrid) {
        mTournamentGrid = mMainContainer->AddChildComponent(mUiFactory.CreateHGrid(Scale(8), Scale(73), RendererClass<rdrTournament>(), rows, SLOTS, 1, {.vGap = Scale(1)}));
        return;
    }
    const auto slots = mTournamentGrid->AllChildren();
    for (std::size_t slot = 0; slot < std::min(slots.size(), rows->size()); ++slot) slots[slot]->UpdateData((*rows)[slot]);
}

// ---- the right panel

void sceneTournament::CreateRightPanel() {
    constexpr double CUP = 62, PICTURE = 150;
    mRightPanel = mMainContainer->AddChildComponent(ui::New<cKivoContainer>(Scale(PANEL_WIDTH), Scale(PANEL_HEIGHT)));
    mRightPanel->x = Scale(502), mRightPanel->y = Scale(76);
    mRightPanel->AddChildComponent(mUiFactory.CreateImage(0, 0, "tournament_panel"));
    for (const int side : {1, -1}) {
        const auto cup = mRightPanel->AddChildComponent(mUiFactory.CreateImage(0, Scale(8), "tournament_cupRoses", {.bitmapDataScale = CUP / PICTURE}));
        cup->scaleX = side;
        cup->x = Scale(side == 1 ? 18 : 434 + CUP);
    }
    mTitle = AddText(*mRightPanel, {84, 14, 346, 48}, Look::LabelStyleHeaderKelmScot, 34, L("scene_tournament_recent_text"));
    CreateRightPanelFooter();
    CreateAdminTools();
}

void sceneTournament::CreateRightPanelFooter() {
    mFooter = CreateView(true);
    mFooter->AddChildComponent(mUiFactory.CreateImage(Scale(40), Scale(505), "page_break"))->Resize(Scale(434), Scale(12));
    const auto add = [this](double x, const char* icon, const char* tooltipKey, std::function<void()> clicked) {
        auto button = mFooter->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(x), Scale(526), Look::BUTTON_SIZE_60_60,
            [run = std::move(clicked)](cComponentData&) { run(); }, "", {}, buttonOptions(icon)));
        button->AddChildComponent(mUiFactory.CreateImage(0, 0, icon, {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
        button->SetTooltip(cTooltipMgr::CreateTitleTextTooltip("", L(tooltipKey)));
        return button;
    };
    mLeaderboardButton = add(147, "leaderboard", "scene_tournament_leaderboard_button_tooltip", [this] { LeaderboardClickedCB(); });
    mLeaderboardButton->SetEnabled(false);              // until there is a room to ask in
    add(227, "recent", "scene_touranment_recent_button_tooltip", [] {})->SetEnabled(false);
    add(307, "battle_help", "scene_tournament_help_button_tooltip", [] { showPopup(ui::New<cmpTournamentHelpPopup>()); });

    mFooter->AddChildComponent(centreIn({Scale(54), Scale(610), Scale(196), Scale(50)}, mUiFactory.CreateLabelIconArray(
        L("scene_tournament_need_some_more_text"), {"icon"}, {mUiFactory.CreateImage(0, 0, "tournament_credit")}, Look::LabelStyleHeaderKomika, Scale(22)), Scale(2)));
    auto credits = mFooter->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(262), Scale(605), Look::BUTTON_SIZE_60_219_GREEN,
        [](cComponentData&) { showPopup(ui::New<cmpPurchaseTournamentCreditsPopup>()); }, L("scene_tournament_add_credits_text"), {.fontSizeOverride = Scale(27)},
        buttonOptions("add_credits")));
    const auto show = Bind([button = credits.get()](cKivoSwf& sparkle) {
        sparkle.x = (button->Width() - sparkle.Width()) / 2, sparkle.y = (button->Height() - sparkle.Height()) / 2;
        sparkle.Play();
    });
    mSparkle = credits->Add(cGlobals::SwfCache->GetSwf("assets/swf/gems_button_sparkle", show));
    mSparkle->pointer = mSparkle->pointerChildren = false;
    if (mSparkle->HasClip()) show(*mSparkle);
}

void sceneTournament::CreateAdminTools() {
    if (!SHOW_START_TOURNAMENT_BUTTON || !player().IsAdmin()) return;
    auto number = mMainContainer->AddChildComponent(ui::New<cKivoTextInput>("Komika", Scale(19), Look::COLOR_WHITE, cKivoTextInputOptions{.restrict = "0-9", .width = Scale(60)}));
    number->x = Scale(640), number->y = Scale(20);
    mMainContainer->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(520), Scale(12), Look::BUTTON_SIZE_44_110, [field = number.get()](cComponentData&) {
        if (const std::string text = field->Text(); !text.empty()) room().SendADMIN_StartTournament(std::stoi(text));
    }, "StartTournament", {.fontSizeOverride = Scale(14)}, buttonOptions("start_tournament")));
}

ui::Ref<cKivoContainer> sceneTournament::CreateView(bool isShown) {
    auto view = mRightPanel->AddChildComponent(ui::New<cKivoContainer>(Scale(PANEL_WIDTH), Scale(PANEL_HEIGHT)));
    view->visible = isShown;
    view->alpha = isShown;
    return view;
}

ui::Ref<cBoxLabel> sceneTournament::AddText(cKivoContainer& view, ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, eKivoHAlign align) {
    return addText(view, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), {.hAlign = align, .text = text});
}

// The foot of a list that goes on below lies in the dark.
void sceneTournament::AddFadeStrip(cKivoContainer& view, double y, double height) {
    constexpr double EDGE = 8;
    ui::Bitmap strip(1, int(height));
    for (int row = 0; row < strip.h; ++row) strip.Write()[row] = std::uint32_t(0xFF * row / strip.h) << 24;
    auto image = view.AddChildComponent(mUiFactory.CreateImageFromBitmapData(Scale(EDGE), Scale(y), std::make_shared<ui::Bitmap>(std::move(strip)), {}, {.mouseEnabled = false}));
    image->scaleX = Scale(PANEL_WIDTH - 2 * EDGE);
}

void sceneTournament::AddNobodyYet(cKivoContainer& view) {
    AddText(view, {20, 300, 474, 60}, Look::LabelStyleHeaderKomika, 22, L("scene_tournament_leaderboard_empty"));
}

void sceneTournament::AddOkayButton(cKivoContainer& view, std::function<void()> clicked) {
    view.AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(182), Scale(608), Look::BUTTON_SIZE_60_150, [run = std::move(clicked)](cComponentData&) { run(); }, L("okay"), {},
                                                           buttonOptions("view_okay")));
}

void sceneTournament::ChangeView(eView view, const char* titleKey) {
    mView = view;
    mTitle->SetText(L(titleKey));
    Fade(mRecent, view == eView::RECENT);
    Fade(mFooter, view == eView::RECENT);
    Fade(mDetails, view == eView::DETAILS);
    Fade(mLeaderboard, view == eView::LEADERBOARD);
}

void sceneTournament::Fade(const ui::Ref<cKivoContainer>& part, bool isIn) {
    constexpr double SECONDS = .5;
    if (!part || (!isIn && !part->visible)) return;
    timer().KillTweens(part);
    part->visible = true;
    part->pointer = part->pointerChildren = isIn;
    timer().Animate(part, SECONDS).To<&ui::Node::alpha>(isIn).Done(part->Bind([node = part.get(), isIn] { node->visible = isIn; }));
}

// ---- recent tournaments

void sceneTournament::RecentTournamentsChanged() {
    CreateRecentTournamentsDisplay();
    if (!room().RecentTournaments.empty() || mView == eView::LEADERBOARD) return;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);                // as if he had asked for it
    LeaderboardClickedCB();
}

void sceneTournament::CreateRecentTournamentsDisplay() {
    constexpr std::size_t SHOWN = 5;
    constexpr double GAP = 4;
    discard(mRecent);
    mRecent = CreateView(mView == eView::RECENT);
    if (room().RecentTournaments.empty()) return AddNobodyYet(*mRecent);
    AddText(*mRecent, {20, 72, 474, 28}, Look::LabelStyleHeaderKomika, 19, L("scene_tournament_view_details_text"));
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const cRecentTournamentInfo& tournament : room().RecentTournaments)
        rows->push_back(std::make_shared<rRecentTournamentData>(tournament, [this](const cRecentTournamentInfo& chosen) { ShowTournamentDetails(chosen); }));
    std::ranges::stable_sort(*rows, std::greater(), [](const cKivoRow& row) { return static_cast<const rRecentTournamentData&>(*row).TournamentInfo.EndTime; });
    auto list = mRecent->AddChildComponent(ui::New<cKivoSmoothGrid>(RendererClass<rdrRecentTournament>(), rows, int(std::min(rows->size(), SHOWN)), 1,
                                                                    cKivoSmoothGridOptions{.vGap = Scale(GAP)}));
    list->x = Scale(6), list->y = Scale(108);
    list->DisableScrolling();
}

void sceneTournament::ShowTournamentDetails(const cRecentTournamentInfo& tournament) {
    constexpr double LIST_Y = 168, LIST_HEIGHT = 431 - rdrTournamentPlayer::RDR_HEIGHT / 2, STRIP = 50;
    const bool isOver = tournament.EndTime != -1;
    discard(mDetails);
    mDetails = CreateView(false);
    const auto write = [this](double y, const std::string& left, const std::string& right, const cKivoLabelStyleDef& style, double size) {
        AddText(*mDetails, {24, y, 290, 30}, style, size, left, eKivoHAlign::LEFT);
        AddText(*mDetails, {270, y, 220, 30}, Look::LabelStyleHeaderKomika, 19, right, eKivoHAlign::RIGHT);
    };
    write(70, L("tournament_name_" + std::to_string(tournament.TournamentDefId)),
          replaceFirst(L("scene_tournament_num_players_text"), "[num]", std::to_string(tournament.Players.size())), Look::LabelStyleGoldKelmScot, 26);
    write(102, L("scene_tournament_start_time_text"), GetIsoFormattedDate(tournament.StartTime), Look::LabelStyleHeaderKomika, 19);
    if (isOver) write(130, L("scene_tournament_end_time_text"), GetIsoFormattedDate(tournament.EndTime), Look::LabelStyleHeaderKomika, 19);

    std::vector<cRecentTournamentPlayerInfo> players = tournament.Players;
    if (!isOver) std::ranges::stable_sort(players, {}, [](const cRecentTournamentPlayerInfo& player) { return player.PlayerServerInfo.PlayerName; });
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (cRecentTournamentPlayerInfo& player : players) rows->push_back(std::make_shared<rTournamentPlayerData>(std::move(player), isOver, tournament));
    auto list = mDetails->AddChildComponent(ui::New<cKivoTouchGrid>(Scale(rdrTournamentPlayer::RDR_WIDTH), Scale(LIST_HEIGHT), 1, RendererClass<rdrTournamentPlayer>(), rows,
                                                                    cKivoTouchGridOptions{.showSlider = false}));
    list->x = Scale((PANEL_WIDTH - rdrTournamentPlayer::RDR_WIDTH) / 2), list->y = Scale(LIST_Y);
    if (double(rows->size()) * rdrTournamentPlayer::RDR_HEIGHT > LIST_HEIGHT) AddFadeStrip(*mDetails, LIST_Y + LIST_HEIGHT - STRIP, STRIP);
    AddOkayButton(*mDetails, [this] { ChangeView(eView::RECENT, "scene_tournament_recent_text"); });
    ChangeView(eView::DETAILS, "scene_tournament_details_text");
}
