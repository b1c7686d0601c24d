#include "cRealtimeBattleClient.h"
#include "cBattleMgr.h"
#include "cUtils.h"

namespace {
enum eRealtimeBattleRoomCommands : char { GAME_OVER = 'g', START_TURN = 's', WINNER = 'w' };
namespace eRealtimeBattleRoomParameters {
constexpr const char *BONUS_COINS_EARNED = "b", *COINS_EARNED = "c", *RANK_DELTA = "d", *WINNING_HASH = "h", *WAS_FORFEIT = "j",
    *CURRENCY_OBJECT_STRING = "k", *BONUS_WINS_LEFT = "m", *RANK = "r", *WINNING_TEAM = "w", *WEEKLY_LADDER_ROLLED_OVER = "C",
    *BATTLE_STATS = "D", *QUEST_PROGRESS_DELTA = "F", *QUEST_COINS_REWARDED = "G", *WAS_TIMEOUT = "J";
}
using namespace eRealtimeBattleRoomParameters;
}

std::string cRealtimeBattleClient::HashGame() {
    return sha256Hex(cGlobals::BattleManager ? manager().OriginalBattle().toString() : "NULL");
}

void cRealtimeBattleClient::SendRealtimeBattleWinnerMessage(const std::string& hash, eTeam winner, bool wasForfeit,
                                                            const smartfox::cBattleStats& stats) {
    cSfsObject parameters;
    parameters.PutText(WINNING_HASH, hash).PutByte(WINNING_TEAM, std::int8_t(winner)).PutBool(WAS_FORFEIT, wasForfeit)
        .PutText(BATTLE_STATS, SerializeJson(stats));
    Send(WINNER, std::move(parameters));
}

void cRealtimeBattleClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    if (command == GAME_OVER) ProcessGameOver(parameters);
    else if (command == START_TURN) EndedMyTurn = false;
}

// Without a forfeit the winner is the one whom both machines have found by themselves.
void cRealtimeBattleClient::ProcessGameOver(const cSfsObject& parameters) {
    if (!cGlobals::BattleManager) return;               // the player has left
    cCardBattle& battle = manager().OriginalBattle();
    const auto winner = eTeam(parameters.GetInt(WINNING_TEAM));
    const bool wasForfeit = parameters.GetBool(WAS_FORFEIT), wasTimeout = parameters.Has(WAS_TIMEOUT) && parameters.GetBool(WAS_TIMEOUT);
    OpponentForfeitted = wasForfeit && winner == cBattleMgr::MY_TEAM;
    if (battle.BattleType() == eBattleType::LADDER)
        LadderResult = {.NewRating = parameters.GetInt(RANK), .RatingDelta = parameters.GetInt(RANK_DELTA),
            .CurrencyOneReward = parameters.GetInt(COINS_EARNED), .BonusCurrencyReward = parameters.GetInt(BONUS_COINS_EARNED),
            .BonusWinsLeft = parameters.GetInt(BONUS_WINS_LEFT), .Currency = JsonOrNull(parameters, CURRENCY_OBJECT_STRING),
            .WeeklyLadderRolledOver = parameters.GetBool(WEEKLY_LADDER_ROLLED_OVER),
            .QuestProgressDelta = parameters.GetInt(QUEST_PROGRESS_DELTA), .QuestCoinsRewarded = parameters.GetInt(QUEST_COINS_REWARDED)};
    // After a skirmish both stay until they have said whether they want another one.
    if (battle.BattleType() != eBattleType::SKIRMISH && RoomState() == eRoomState::IN_ROOM) SendLeaveRoomMessage();
    if (wasForfeit || wasTimeout) battle.ForfeitLivePlay(otherTeam(winner));
    else battle.FinishBattleLivePlay();
}
