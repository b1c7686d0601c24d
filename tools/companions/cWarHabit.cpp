#include "cWarHabit.h"
#include "ai/cAutoPlayer.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cWarClient.h"
#include "smartfox/clients/cZoneWarClient.h"

static constexpr int MOST_ATTACKS = 3;                  // in a war
static constexpr double SHORTEST_BATTLE = 120, LONGEST_BATTLE = 240;

static cWarClient& room() { return cGlobals::ConnectionMgr->WarClient; }

cWarHabit::cWarHabit(cCompanion& companion, std::size_t number, int hurry)
    : mCompanion(companion), mHurry(hurry), mChance(unsigned(number) + 1), mNextAttack(companion.App.time.Now() + Between(5, 60)) {
    room().OnJoinRoomCB = [](const cSfsRoom&) { room().SendStartBattle(); };
    room().OnStartBattleCB = [this](const cWarClient::cDefender& defender) { FightAfter(Between(SHORTEST_BATTLE, LONGEST_BATTLE), defender); };
    room().OnFinishBattleCB = [this](const cWarClient::cFinishBattleReply&) { ComeHome(1); };
    room().OnErrorCB = [this](int, char) {              // he has come to his guild too late for this war, or the war is over
        ComeHome(MOST_ATTACKS);
        return true;
    };
    room().OnExitRoomCB = [this](const cSfsRoom&) {
        mBattle.Cancel();
        mWar.reset();
    };
    Look();
}

void cWarHabit::Look() {
    constexpr double BETWEEN_LOOKS = 5;
    mCompanion.App.time.After(BETWEEN_LOOKS / mHurry, [this] { Look(); });
    if (mWar || room().RoomState() != eRoomState::NOT_IN_ROOM || mCompanion.App.time.Now() < mNextAttack) return;
    const std::vector<cGuildWar>& wars = cGlobals::ConnectionMgr->GuildClient.Guild->Wars;
    const auto war = std::ranges::min_element(wars, {}, [this](const cGuildWar& each) { return AttacksIn(each); });
    if (war == wars.end() || AttacksIn(*war) >= MOST_ATTACKS) return;
    mWar = *war;
    cGlobals::ConnectionMgr->ZoneWarClient.SendJoinWar(war->InitiatorGuildId, war->OpponentGuildId);
}

void cWarHabit::FightAfter(double seconds, const cWarClient::cDefender& defender) {
    mBattle = mCompanion.App.time.After(seconds, [this, defender] {
        constexpr double WHILE_HE_PLAYS_ELSEWHERE = 5;  // a process has one battle
        if (mCompanion.IsFighting()) FightAfter(WHILE_HE_PLAYS_ELSEWHERE, defender);
        else Fight(defender);
    });
}

void cWarHabit::Fight(const cWarClient::cDefender& defender) {
    constexpr int LONGEST_GAME = 100;                   // turns; then it is lost
    const cPlayerData owner(defender.Name, defender.PlayerData);
    cBattleMgr::ResetTeams();
    const auto battle = cCardBattle::Start(std::make_shared<cWarBattleData>(*cGlobals::PlayerDataMgr->GetWarDeck(eWarDeckType::WAR_DECK_OFFENSIVE),
        *owner.GetWarDeck(eWarDeckType::WAR_DECK_DEFENSIVE), std::make_shared<cGuildWar>(*mWar), defender.Id));
    std::array sides{cAutoPlayer(*battle), cAutoPlayer(*battle)};
    while (!battle->GameOver && battle->CurrentTurnNumber < LONGEST_GAME) sides[std::size_t(battle->CurrentAttackingTeam)].PlayTurn();
    const bool isWon = battle->GameOver && battle->GameWinner == cCardBattle::PLAYER_WON;
    room().SendFinishBattle(defender.Id, isWon ? smartfox::WON : smartfox::LOST, battle->GetBattleStats());
    battle->CleanUp();
}

// The attacks that are left to him are spread over the round.
void cWarHabit::ComeHome(int attacksMade) {
    if (!mWar) return;
    AttacksIn(*mWar) += attacksMade;
    const double left = double(mWar->InitiatedTimestamp + cGlobals::GameData->GuildWarDurationSeconds - cGlobals::TimeMgr->CurrentTime());
    int attacksLeft = 0;
    for (const cGuildWar& war : cGlobals::ConnectionMgr->GuildClient.Guild->Wars) attacksLeft += std::max(MOST_ATTACKS - AttacksIn(war), 0);
    const double pause = std::max(left / (attacksLeft + 1) - LONGEST_BATTLE, 0.);
    mNextAttack = mCompanion.App.time.Now() + Between(pause + 5, pause + 30);
    mWar.reset();
    if (room().RoomState() == eRoomState::IN_ROOM) room().SendLeaveRoomMessage();
}
