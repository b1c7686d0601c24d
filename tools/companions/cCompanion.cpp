#include "cCompanion.h"
#include "ai/cPlayerAI.h"
#include "cBattleMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/cServerPlayerInfo.h"

using namespace std::chrono;

static cRealtimeBattleClient& client() { return cGlobals::ConnectionMgr->RealtimeBattleClient; }

cCompanion::cCompanion(const std::string& server, double secondsBetweenActions) : cUnseenGame(server), mPause(secondsBetweenActions) {
    constexpr double BETWEEN_PINGS = 240;
    mPing = App.time.Every(BETWEEN_PINGS, [] { cGlobals::ConnectionMgr->ZonePlayerClient.SendPing(); });
}
cCompanion::~cCompanion() = default;

void cCompanion::Live() {
    const auto started = steady_clock::now();
    App.http.Wait(started + (mPause > 0 ? 16ms : 1ms));
    App.Turn(mPause > 0 ? duration<double>(steady_clock::now() - started).count() : 1. / ui::Scheduler::STEPS_A_SECOND);
    if (mBattle) Act();
}

// He has no background, but the battle's random numbers must not know that.
void cCompanion::ShowBattle(std::shared_ptr<cCardBattle> battle) {
    mBattle = std::move(battle);
    mOpponent = mBattle->Data().OpponentServerPlayerInfo->PlayerId;
    mBattle->DrawSideOfBackground();
    mTurns = 0;
    mPlan = nullptr;
    mHasFailed = mHasSettledTie = false;
}

void cCompanion::Act() {
    if (!client().RealtimeBattle()) return EndBattle();
    if (mBattle->GameOver) return SettleTie();
    const bool isMyTurn = mBattle->CurrentPhase == ePhase::Main && mBattle->CurrentAttackingTeam == cBattleMgr::MY_TEAM;
    if (!isMyTurn || mBattle->IsActing() || client().IsSending() || client().EndedMyTurn || client().HoldsActions() || App.time.Now() < mNextAction) return;
    if (!mPlan) ++mTurns, mTurnBegan = App.time.Now();
    if (Forges && mTurns == 2) return Forge();
    mNextAction = App.time.Now() + mPause;
    constexpr double LONGEST_TURN = 38;
    const bool isLate = mPause > 0 && App.time.Now() - mTurnBegan > LONGEST_TURN;
    if (!isLate && DoNextStep()) return;
    client().EndedMyTurn = true;
    mPlan = nullptr;
    mBattle->AddBattleAction(std::make_shared<cEndTurnBattleAction>(cBattleMgr::MY_TEAM));
    mBattle->DoActions();
}

bool cCompanion::DoNextStep() {
    if (!mPlan) {
        const double thinking = mPause > 0 ? 500 : 10;
        mPlan = std::make_unique<cPlayerAI>(*mBattle, cTurnSearch::cLimits{.Milliseconds = thinking});
        mPlan->CalculateTurn([] {});
    }
    while (const cActionPtr step = mPlan->PeekAtNextSequenceStep())
        if (mPlan->ExecutePoppedAiAction(step)) return true;
    return false;
}

void cCompanion::Forge() {
    constexpr int BEHIND_THE_HAND = 20;
    cCastCardBattleAction forged(cBattleMgr::MY_TEAM, cBattleAction::CASTING_CREATURE, BEHIND_THE_HAND, cActionTarget::Slot({cBattleMgr::MY_TEAM, 0}));
    forged.InitialHash = forged.FinalHash = client().HashGame();
    client().EndedMyTurn = true;
    client().SendLocalAction(forged);
}

void cCompanion::SettleTie() {
    if (mBattle->GameWinner != cCardBattle::NO_WINNER || std::exchange(mHasSettledTie, true)) return;
    const eTeam winner = mBattle->WinnerOfTie();
    mBattle->GameWinner = winner == cBattleMgr::MY_TEAM ? cCardBattle::PLAYER_WON : cCardBattle::COMPUTER_WON;
    client().SendRealtimeBattleWinnerMessage(client().HashGame(), winner, false, mBattle->GetBattleStats());
}

void cCompanion::EndBattle() {
    const eEnding ending = mHasFailed ? FAILED : mBattle->GameWinner == cCardBattle::PLAYER_WON ? WON : LOST;
    mPlan = nullptr;
    mBattle = nullptr;
    if (client().RoomState() == eRoomState::IN_ROOM) client().SendLeaveRoomMessage();
    if (OnBattleOver) OnBattleOver(ending);
}
