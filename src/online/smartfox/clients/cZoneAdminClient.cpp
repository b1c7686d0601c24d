#include "cZoneAdminClient.h"
#include "cPlayerDataMgr.h"
#include "cZoneCampaignClient.h"
#include "smartfox/cConnectionMgr.h"

using namespace eZoneAdminParameters;

void cZoneAdminClient::SendAbout(eCommand command, const char* function, int player, cSfsObject parameters) {
    SendAsAdmin(command, function, parameters.PutInt(TARGET_PLAYER_ID, player));
}
void cZoneAdminClient::SendADMIN_ResetCampaignProgress(int player) { SendAbout(RESET_CAMPAIGN_PROGRESS, "SendADMIN_ResetCampaignProgress", player); }
void cZoneAdminClient::SendADMIN_ResetCampginCooldowns(int player) { SendAbout(RESET_CAMPAIGN_COOLDOWNS, "SendADMIN_ResetCampginCooldowns", player); }
void cZoneAdminClient::SendADMIN_AddCampaignProgress(int player, int map, int node) {
    SendAbout(ADD_CAMPAIGN_PROGRESS, "SendADMIN_AddCampaignProgress", player,
              cSfsObject().PutInt(CAMPAIGN_MAP_DEF_ID, map).PutInt(CAMPAIGN_NODE_DEF_ID, node));
}
void cZoneAdminClient::SendADMIN_SpawnTournament(int tournament) {
    SendAsAdmin(SPAWN_TOURNAMENT, "SendADMIN_SpawnTournament", cSfsObject().PutInt(DEF_ID, tournament));
}
void cZoneAdminClient::SendADMIN_ForceRegisterState(int slot) {
    SendAsAdmin(FORCE_TOURNAMENT_REGISTER_STATE, "SendADMIN_ForceRegisterState", cSfsObject().PutInt(SLOT, slot));
}
void cZoneAdminClient::SendADMIN_GetSmartfoxPlayerData(int player) { SendAbout(GET_PLAYER_DATA, "SendADMIN_GetSmartfoxPlayerData", player); }
void cZoneAdminClient::SendADMIN_AddStones(int player, int stone, int amount) {
    SendAbout(ADD_STONES, "SendADMIN_AddStones", player, cSfsObject().PutInt(DEF_ID, stone).PutInt(AMOUNT, amount));
}
void cZoneAdminClient::SendADMIN_AddEssence(int player, int essence, int amount) {
    SendAbout(ADD_ESSENCE, "SendADMIN_AddEssence", player, cSfsObject().PutInt(DEF_ID, essence).PutInt(AMOUNT, amount));
}
void cZoneAdminClient::SendADMIN_AddHonour(int player, int amount) {
    SendAbout(ADD_HONOUR, "SendADMIN_AddHonour", player, cSfsObject().PutInt(AMOUNT, amount));
}
void cZoneAdminClient::SendADMIN_SetGuildNewKing(int guild, int player) {
    SendAsAdmin(SET_GUILD_NEW_KING, "SendADMIN_SetGuildNewKing", cSfsObject().PutInt(GUILD_ID, guild).PutInt(NEW_KING_PLAYER_ID, player));
}
void cZoneAdminClient::SendADMIN_AddCampaignKey(int player, int key) {
    SendAbout(ADD_CAMPAIGN_KEY, "SendADMIN_AddCampaignKey", player, cSfsObject().PutInt(DEF_ID, key));
}
void cZoneAdminClient::SendADMIN_DataUpdate(int seconds, cChangedData changed) {
    SendAsAdmin(DATA_UPDATE, "SendADMIN_DataUpdate", cSfsObject().PutInt(REFRESH_SECONDS, seconds).PutBool(LADDER_DATA_CHANGED, changed.Ladders)
        .PutBool(GUILD_DATA_CHANGED, changed.Guilds).PutBool(TOURNAMENT_DATA_CHANGED, changed.Tournaments));
}
void cZoneAdminClient::SendADMIN_ServerMessage(const std::string& message) {
    SendAsAdmin(SEND_SERVER_MESSAGE, "SendADMIN_ServerMessage", cSfsObject().PutText(MESSAGE, message));
}

void cZoneAdminClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    if (command == ADMIN_COMMAND_RECEIVED) return CommandReceived(parameters.GetText(ADMIN_COMMAND).c_str()[0], parameters);
    if (command == ADMIN_RECEIVED_SERVER_MESSAGE) return cGlobals::ConnectionMgr->AdminMessageReceived({.Text = parameters.GetText(MESSAGE)});
    if (command < RESET_CAMPAIGN_PROGRESS || command > SEND_SERVER_MESSAGE || command == DATA_UPDATE) ThrowUnknown(command);
    const auto callback = mCallbacks.find(command);
    if (callback == mCallbacks.end()) return;
    const cAnsweredCB answered = callback->second;      // it may replace itself
    answered(command == GET_PLAYER_DATA ? cPlayerFacts{cCraftingData(Json(parameters, CRAFTING_DATA)), parameters.GetInt(HONOUR)} : cPlayerFacts());
}

// An administrator has changed something of this player, or of everybody's game.
void cZoneAdminClient::CommandReceived(char command, const cSfsObject& parameters) {
    switch (command) {
    case RESET_CAMPAIGN_PROGRESS: return cGlobals::PlayerDataMgr->ResetFogOfWarRegions();
    case RESET_CAMPAIGN_COOLDOWNS: return cGlobals::ConnectionMgr->ZoneCampaignClient.MapNodes.ADMIN_ResetCooldowns();
    case DATA_UPDATE: return OnDataUpdateCB.Call(parameters.GetInt(REFRESH_SECONDS));
    default: return;
    }
}
