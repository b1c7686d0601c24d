#pragma once
#include "adminCommands.h"
#include "cSfsZoneClientBase.h"
#include "smartfox/crafting/craftingRecords.h"
#include <map>

// What administrators do to players, tournaments and the whole game; and what reaches those concerned.
class cZoneAdminClient : public cSfsZoneClientBase {
public:
    using enum eZoneAdminCommands::eCommand;
    using eCommand = eZoneAdminCommands::eCommand;
    explicit cZoneAdminClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneAdminClient", GROUP) {}

    // ---- for administrators; all others get an error, and nothing is sent
    void SendADMIN_ResetCampaignProgress(int player);
    void SendADMIN_ResetCampginCooldowns(int player);
    void SendADMIN_AddCampaignProgress(int player, int map, int node);
    void SendADMIN_SpawnTournament(int tournament);
    void SendADMIN_ForceRegisterState(int slot);
    void SendADMIN_GetSmartfoxPlayerData(int player);
    void SendADMIN_AddStones(int player, int stone, int amount);
    void SendADMIN_AddEssence(int player, int essence, int amount);
    void SendADMIN_AddHonour(int player, int amount);
    void SendADMIN_SetGuildNewKing(int guild, int player);
    void SendADMIN_AddCampaignKey(int player, int key);
    struct cChangedData { bool Ladders = false, Guilds = false, Tournaments = false; };
    void SendADMIN_DataUpdate(int seconds, cChangedData changed);               // until everybody's game loads it
    void SendADMIN_ServerMessage(const std::string& message);

    struct cPlayerFacts {                               // only in answers to GET_PLAYER_DATA
        cCraftingData Crafting;
        int Honour = 0;
    };
    using cAnsweredCB = std::function<void(const cPlayerFacts&)>;
    void SetCallback(eCommand command, cAnsweredCB answered) { mCallbacks[command] = std::move(answered); }    // for all its answers
    void ClearCallback(eCommand command) { mCallbacks.erase(command); }

    cReplyCB<int> OnDataUpdateCB;                       // the game has to close now, and starts again after so many seconds

private:
    void SendAbout(eCommand command, const char* function, int player, cSfsObject parameters = {});
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void CommandReceived(char command, const cSfsObject& parameters);
    std::map<char, cAnsweredCB> mCallbacks;
};
