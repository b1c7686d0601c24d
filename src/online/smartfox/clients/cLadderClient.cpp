#include "cLadderClient.h"

namespace {
enum eLadderRoomCommands : char { BATTLE_RESULT = 'b' };
namespace eLadderRoomParameters {
constexpr const char *RESULT = "b", *CURRENCY_DATA = "c", *RATING_DELTA = "d", *CURRENCY_ONE_DELTA = "h", *OPPONENT_ID = "i", *RATING = "r",
    *BONUS_COINS_EARNED = "t", *BONUS_WINS_LEFT = "u", *WEEKLY_ID = "v", *BATTLE_STATS = "w", *QUEST_PROGRESS_DELTA = "y",
    *QUEST_COINS_REWARDED = "z";
}
using namespace eLadderRoomParameters;
}

void cLadderClient::SendLadderBattleResult(int opponentId, smartfox::eBattleResult result, int weeklyId, const smartfox::cBattleStats& stats) {
    cSfsObject parameters;
    parameters.PutInt(OPPONENT_ID, opponentId).PutByte(RESULT, std::int8_t(result)).PutInt(WEEKLY_ID, weeklyId)
        .PutText(BATTLE_STATS, SerializeJson(stats));
    Send(BATTLE_RESULT, std::move(parameters));
}

void cLadderClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    if (command != BATTLE_RESULT) ThrowUnknown(command);
    OnBattleResultsCB.Call({.NewRating = parameters.GetInt(RATING), .RatingDelta = parameters.GetInt(RATING_DELTA),
        .CurrencyOneReward = parameters.GetInt(CURRENCY_ONE_DELTA), .BonusCurrencyReward = parameters.GetInt(BONUS_COINS_EARNED),
        .BonusWinsLeft = parameters.GetInt(BONUS_WINS_LEFT), .Currency = JsonOrNull(parameters, CURRENCY_DATA),
        .QuestProgressDelta = parameters.GetInt(QUEST_PROGRESS_DELTA), .QuestCoinsRewarded = parameters.GetInt(QUEST_COINS_REWARDED)});
}
