#include "cRealtimeBattle.h"
#include "App.h"
#include "battleHost.h"
#include "cBattleMgr.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"
#include "opponentStats.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"

template<class Player> static cDeckDef deckOf(const Player& player, const cDeckData& decks, const cLiveBattleSetup& setup) {
    const auto deck = setup.Type == eBattleType::LADDER ? decks.GetLadderDeckForBattle(setup.Ladder) : player.GetSkirmishDeck();
    if (!deck) throw cGameError("A live battle has begun without a deck");
    return *deck;
}

static cDeckDef myDeck(const cLiveBattleSetup& setup) {
    const auto& tournament = cGlobals::ConnectionMgr->TournamentClient.Tournament;
    if (setup.Type == eBattleType::TOURNAMENT && tournament.TournamentDeck) return *tournament.TournamentDeck;
    const cPlayerData& player = cGlobals::PlayerDataMgr->PlayerData();
    return deckOf(player, player.DeckData, setup);
}

static int ratingIn(int ladder, const cServerPlayerInfo& player) {
    constexpr int BEGINNERS = 6, LIMITED = 7, STANDARD = 8;
    return ladder == BEGINNERS ? player.BeginnerRating : ladder == LIMITED ? player.LimitedRating : ladder == STANDARD ? player.PvpRating : -1;
}

cRealtimeBattle::cRealtimeBattle(const cLiveBattleSetup& setup, cMe me, const cOpponent& opponent, iLiveBattle& client) : mTurn(setup.Starting) {
    cDeckDef theirs = opponent.Deck ? *opponent.Deck : deckOf(*opponent.Data, opponent.Data->DeckData, setup);
    cDeckDef mine = myDeck(setup);
    mine.HeroId = me.Hero.value_or(mine.HeroId);
    const auto data = liveBattleData(setup, std::move(mine), std::move(theirs));
    data->OpponentPlayerData = statsOfOpponent(opponent.Data);
    data->OpponentServerPlayerInfo = std::make_shared<const cServerPlayerInfo>(opponent.Info);
    if (setup.Type == eBattleType::LADDER) {
        auto& ladder = static_cast<cLadderBattleData&>(*data);
        ladder.OpponentId = opponent.Info.PlayerId;
        ladder.MyRank = me.Rank;
        ladder.OpponentRank = opponent.Rank;
        ladder.MyRating = me.Rating;
        ladder.OpponentRating = ratingIn(setup.Ladder, opponent.Info);
    }
    if (const auto& match = cGlobals::ConnectionMgr->TournamentClient.Tournament.CurrentMatch; setup.Type == eBattleType::TOURNAMENT && match)
        static_cast<cTournamentBattleData&>(*data).IsFirstOfMatch = match->State <= cTournamentMatch::STATE_BATTLE_1;
    cBattleMgr::SetTeams(me.Team);
    mBattle = cCardBattle::Start(data, playersBattleHost(nullptr, &client));
    onlineScreen().ShowBattle(mBattle);
    ShowTime(-1);
}

// ------------------------------------------------------------------ turns
void cRealtimeBattle::TestTurn(eTeam team) const {
    if (team != mTurn) throw cGameError("Playing turn when its not my turn!");
}

void cRealtimeBattle::PlayTurn(const cActionPtr& action, eTeam team) {
    TestTurn(team);
    mBattle->AddBattleAction(action);
    mBattle->DoActions();
    if (IsDead(eTeam::T0) || IsDead(eTeam::T1)) State = eRealtimeBattleState::WAITING_FOR_GAME_OVER;
}

void cRealtimeBattle::FinishTurn(eTeam team) {
    TestTurn(team);
    StopClock();
}

void cRealtimeBattle::StartTurn(eTeam team) {
    mTurn = team;
    mBattle->LivePlayStartTurn();
}

// ------------------------------------------------------------------ the clock. It ends nothing: that is the server's
void cRealtimeBattle::SetTurn(eTeam team, int seconds) {
    mTurn = team;
    StopClock();
    mSeconds = seconds;
    mClock = ui::App::Current().time.Every(1, [this] { ShowTime(mSeconds = std::max(mSeconds - 1, 0)); });
}

void cRealtimeBattle::StopClock() {
    mClock.Cancel();
    ShowTime(-1);
}

void cRealtimeBattle::ShowTime(int seconds) const {
    if (iBattleScreen* const screen = mBattle->Screen()) screen->UpdateTurnTimeLivePlay(seconds);
}
