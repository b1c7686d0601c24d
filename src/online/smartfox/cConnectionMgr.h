#pragma once
#include "ActivityDetector.h"
#include "clients/cGuildClient.h"
#include "clients/cRealtimeBattleClient.h"
#include "clients/cSkirmishClient.h"
#include "clients/cTournamentClient.h"
#include "clients/cTournamentPrepClient.h"
#include "clients/cWarClient.h"
#include "clients/cZoneAdminClient.h"
#include "clients/cZoneCampaignClient.h"
#include "clients/cZoneChatClient.h"
#include "clients/cZoneClient.h"
#include "clients/cZoneCraftingClient.h"
#include "clients/cZoneFriendClient.h"
#include "clients/cZoneGuildClient.h"
#include "clients/cZoneLadderClient.h"
#include "clients/cZonePlayerClient.h"
#include "clients/cZoneSocialClient.h"
#include "clients/cZoneTournamentClient.h"
#include "clients/cZoneWarClient.h"

// Owns all that the client has on the game server: the connection and a client for each kind of command or room. What
// arrives goes to them by its group. There is a new one for each start of the game.
class cConnectionMgr {
public:
    explicit cConnectionMgr(ui::Stage& stage);          // needs the definitions
    ~cConnectionMgr() { CleanUp(); }
    cConnectionMgr(const cConnectionMgr&) = delete;
    void CleanUp();                                     // ends the connection without a word to anybody

    void SendConnect();                                 // nothing while there is a connection, or one is coming
    void SendDisconnect();
    void CleanUpAfterConnectionLost();
    bool IsConnected() const { return Connection.IsConnected(); }
    std::function<void(const std::string& reason)> OnConnectionLostCB;          // in the player's language
    std::function<void()> ReconnectToSmartfox;          // logs the player in anew, with what has changed of him

    void AdminMessageReceived(const cSfsTalk&);         // news from the house: in every chat, and as a notice

    void StartActivityDetector();
    void StopActivityDetector();
    bool InTournamentMode() const { return mActivityDetector && mActivityDetector->InTournamentMode(); }
    void SetInTournamentMode(bool on);

    cSfsConnection Connection;
    cZoneClient ZoneClient{Connection};
    cZoneAdminClient ZoneAdminClient{Connection};
    cZoneChatClient ZoneChatClient{Connection};
    cZoneCraftingClient ZoneCraftingClient{Connection};
    cZoneGuildClient ZoneGuildClient{Connection};
    cZonePlayerClient ZonePlayerClient{Connection};
    cZoneFriendClient ZoneFriendClient{Connection};
    cZoneSocialClient ZoneSocialClient{Connection};
    cZoneCampaignClient ZoneCampaignClient{Connection};
    cZoneLadderClient ZoneLadderClient{Connection};
    cSkirmishClient SkirmishClient{Connection};
    cChatClient GlobalChatClient{Connection, "GlobalChatClient", 0, "Chat"};
    cRealtimeBattleClient RealtimeBattleClient{Connection};
    cGuildClient GuildClient{Connection};
    cTournamentClient TournamentClient{Connection};
    cTournamentPrepClient TournamentPrepClient{Connection, TournamentClient};
    cZoneTournamentClient ZoneTournamentClient{Connection, TournamentPrepClient};
    cWarClient WarClient{Connection};
    cZoneWarClient ZoneWarClient{Connection, WarClient};
    cLadderClient* GetArenaClient(int ladder) const;    // none for a ladder that is closed

private:
    void OnExtensionResponse(const std::string& command, const cSfsObject& parameters, int room);
    void OnLost(const std::string& reason);
    cSfsRoomClientBase* ClientOf(const cSfsRoom& room) const;       // none for a group that nobody deals with

    const std::vector<cSfsZoneClientBase*> mClients;    // without those of the ladders, which share one group
    std::vector<cSfsRoomClientBase*> mRoomClients;
    std::vector<std::unique_ptr<cLadderClient>> mArenaClients;
    std::unique_ptr<ActivityDetector> mActivityDetector;
};
