#include "cLadderClient.h"

using namespace eLadderRoomParameters;

cQuestion<const cLadderOpponentData&> cLadderClient::SendLadderStartBattle(bool isLesson) {
    mState = eLadderState::WAITING_FOR_LADDER_BATTLE_START;
    return AskAndWait(OnGetOpponentCB, FIND_OPPONENT, cSfsObject().PutBool(IS_TUTORIAL, isLesson));
}

cQuestion<const cLadderBattleResult&> cLadderClient::SendLadderBattleResult(int opponentId, smartfox::eBattleResult result, int weeklyId, const smartfox::cBattleStats& stats) {
    mState = eLadderState::WAITING_FOR_BATTLE_RESULT;
    return Ask(OnBattleResultsCB, BATTLE_RESULT, cSfsObject().PutInt(OPPONENT_ID, opponentId).PutByte(RESULT, std::int8_t(result)).PutInt(WEEKLY_ID, weeklyId)
        .PutText(BATTLE_STATS, SerializeJson(stats)));
}

void cLadderClient::OpponentFound(const cSfsObject& parameters) {
    cLadderOpponentData opponent{
        .MyRank = parameters.GetInt(MY_RANK), .OpponentId = parameters.GetInt(OPPONENT_ID), .OpponentRank = parameters.GetInt(OPPONENT_RANK),
        .OpponentRating = parameters.GetInt(OPPONENT_RATING), .OpponentName = parameters.GetText(OPPONENT_NAME),
        .OpponentData = Json(parameters, OPPONENT_DATA), .OpponentServerInfo = Json(parameters, OPPONENT_SERVER_INFO),
        .CurrencyDataObject = JsonOrNull(parameters, CURRENCY_DATA), .WeeklyId = parameters.GetInt(WEEKLY_ID)};
    mState = eLadderState::IN_LADDER_BATTLE;
    OnGetOpponentCB.Call(opponent);
}

void cLadderClient::BattleEnded(const cSfsObject& parameters) {
    mState = eLadderState::NORMAL;
    OnBattleResultsCB.Call({.NewRating = parameters.GetInt(RATING), .RatingDelta = parameters.GetInt(RATING_DELTA),
        .CurrencyOneReward = parameters.GetInt(CURRENCY_ONE_DELTA), .BonusCurrencyReward = parameters.GetInt(BONUS_COINS_EARNED),
        .BonusWinsLeft = parameters.GetInt(BONUS_WINS_LEFT), .Currency = JsonOrNull(parameters, CURRENCY_DATA),
        .QuestProgressDelta = parameters.GetInt(QUEST_PROGRESS_DELTA), .QuestCoinsRewarded = parameters.GetInt(QUEST_COINS_REWARDED)});
}

void cLadderClient::LeaderboardReceived(const cSfsObject& parameters) {
    std::vector<cLeaderboardEntry> entries;
    for (const cJson& row : JsonOrNull(parameters, LEADERBOARD))
        entries.push_back({.PlayerInfo = cServerPlayerInfo(member(row, 0)), .DisplayRank = asInt(member(row, 1)), .Rating = asInt(member(row, 2))});
    OnGetLadderLeaderboardCB.Call(LadderIdOfRoom(), parameters.GetInt(NUM_ACTIVE_PLAYERS), entries);
}

void cLadderClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case FIND_OPPONENT: return OpponentFound(parameters);
    case BATTLE_RESULT: return BattleEnded(parameters);
    case GET_LADDER_STATS: return OnGetLadderStatsCB.Call(LadderIdOfRoom(), parameters.GetInt(RATING), parameters.GetInt(RANKING));
    case GET_LADDER_LEADERBOARD: return LeaderboardReceived(parameters);
    case JOIN_LIVEPLAY_POOL: return OnJoinLiveplayPoolCB.Call(parameters.GetBool(JOINED_POOL));
    case LEAVE_LIVEPLAY_POOL: return OnLeaveLiveplayPoolCB.Call(parameters.GetBool(LEFT_POOL));
    case CAN_FIGHT_AI: return OnCanFightAiCB.Call();
    default: ThrowUnknown(command);
    }
}
