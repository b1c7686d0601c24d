#include "cWarClient.h"
#include "cGuildClient.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"
#include "smartfox/cConnectionMgr.h"

using namespace eWarRoomCommands;
using namespace eWarRoomParameters;

auto cWarClient::SendFinishBattle(int opponentId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats) -> cQuestion<const cFinishBattleReply&> {
    return Ask(OnFinishBattleCB, FINISH_BATTLE, cSfsObject().PutInt(OPPONENT_ID, opponentId).PutInt(BATTLE_RESULT, result).PutText(BATTLE_STATS, SerializeJson(stats)));
}

void cWarClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case START_BATTLE:
        onlineScreen().WarBattleStarted();
        return OnStartBattleCB.Call({parameters.GetInt(OPPONENT_ID), parameters.GetText(OPPONENT_NAME), Json(parameters, OPPONENT_DATA),
                                     cServerPlayerInfo(Json(parameters, OPPONENT_SERVER_INFO))});
    case FINISH_BATTLE:
        return OnFinishBattleCB.Call({parameters.GetInt(HONOR_DELTA), parameters.GetInt(HONOR), parameters.GetInt(LIFETIME_HONOR),
                                      parameters.GetInt(COINS_DELTA), Json(parameters, CURRENCY_DATA)});
    default: ThrowUnknown(command);
    }
}

void cWarClient::HandleRoomVariablesUpdated(const cSfsRoom& room) {
    const cSfsObject& variables = room.Variables;
    const auto read = [&](cWar::cSide& side, const eWarRoomVars::cSide& names) {
        side.GuildId = variables.GetInt(names.GuildId);
        side.GuildInfo = cGuildInfo(Json(variables, names.GuildInfo));
        side.NumWins = variables.GetInt(names.Wins);
        side.NumLosses = variables.GetInt(names.Losses);
        side.Ranking = variables.GetInt(names.Ranking);
    };
    read(War->Initiator, eWarRoomVars::INITIATOR);
    read(War->Opponent, eWarRoomVars::OPPONENT);
    War->InitiatedTimestamp = variables.GetInt(eWarRoomVars::WAR_INITIATED_TIMESTAMP);

    const cJson rows = JsonOrNull(variables, eWarRoomVars::WAR_PARTICIPANTS_DATA);            // empty: nothing has changed
    if (rows.is_null()) return;
    const bool haveBegunIt = cGlobals::ConnectionMgr->GuildClient.Guild->GuildId == War->Initiator.GuildId;
    War->Initiator.Participants = warParticipants(member(rows, 0), War->Initiator.GuildId, haveBegunIt);
    War->Opponent.Participants = warParticipants(member(rows, 1), War->Opponent.GuildId, !haveBegunIt);
    War->Initiator.NumPlayers = asInt(member(rows, 2));
    War->Opponent.NumPlayers = asInt(member(rows, 3));
}
