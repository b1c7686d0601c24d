#include "cWarClient.h"

namespace {
enum eWarRoomCommands : char { FINISH_BATTLE = 'b' };
namespace eWarRoomParameters {
constexpr const char *OPPONENT_ID = "a", *BATTLE_RESULT = "d", *BATTLE_STATS = "f", *HONOR_DELTA = "h", *HONOR = "i", *LIFETIME_HONOR = "j",
    *COINS_DELTA = "l", *CURRENCY_DATA = "m";
}
namespace eWarRoomVars {
constexpr const char *WAR_INITIATOR_GUILD_ID = "a", *WAR_PARTICIPANTS_DATA = "j";
}
using namespace eWarRoomParameters;

std::vector<cWarParticipant> participants(const cJson& rows) {
    constexpr std::size_t WINS = 2, LOSSES = 3, PLAYER_ID = 5;
    std::vector<cWarParticipant> list;
    for (const cJson& row : rows) list.push_back({asInt(member(row, PLAYER_ID)), asInt(member(row, WINS)), asInt(member(row, LOSSES))});
    return list;
}
}

void cWarClient::SendFinishBattle(int opponentId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats) {
    cSfsObject parameters;
    parameters.PutInt(OPPONENT_ID, opponentId).PutInt(BATTLE_RESULT, result).PutText(BATTLE_STATS, SerializeJson(stats));
    Send(FINISH_BATTLE, std::move(parameters));
}

void cWarClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    if (command != FINISH_BATTLE) ThrowUnknown(command);
    OnFinishBattleCB.Call({parameters.GetInt(HONOR_DELTA), parameters.GetInt(HONOR), parameters.GetInt(LIFETIME_HONOR),
                           parameters.GetInt(COINS_DELTA), Json(parameters, CURRENCY_DATA)});
}

void cWarClient::HandleRoomVariablesUpdated(const cSfsRoom& room) {
    War->InitiatorGuildId = room.Variables.GetInt(eWarRoomVars::WAR_INITIATOR_GUILD_ID);
    const cJson rows = JsonOrNull(room.Variables, eWarRoomVars::WAR_PARTICIPANTS_DATA);
    if (rows.is_null()) return;
    War->InitiatorParticipants = participants(member(rows, 0));
    War->OpponentParticipants = participants(member(rows, 1));
}
