#pragma once
#include "ActivityDetector.h"
#include "cGlobals.h"
#include "cSfsConnection.h"

class cChatClient;
class cGuildClient;
class cLadderClient;
class cRealtimeBattleClient;
class cSfsRoomClientBase;
class cSfsZoneClientBase;
class cSkirmishClient;
class cTournamentClient;
class cTournamentPrepClient;
class cWarClient;
class cZoneAdminClient;
class cZoneCampaignClient;
class cZoneChatClient;
class cZoneClient;
class cZoneCraftingClient;
class cZoneFriendClient;
class cZoneGuildClient;
class cZoneLadderClient;
class cZonePlayerClient;
class cZoneSocialClient;
class cZoneTournamentClient;
class cZoneWarClient;

// Owns all that the client has on the game server: the connection and a client for each kind of command or room. What
// arrives goes to them by its group. There is a new one for each start of the game. Whoever speaks with a client includes that
// client's header: this one is read nearly everywhere, and they change often.
class cConnectionMgr {
public:
    explicit cConnectionMgr(ui::Stage& stage);          // needs the definitions
    ~cConnectionMgr();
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

private:
    std::vector<std::unique_ptr<cSfsZoneClientBase>> mClients;
    std::vector<cSfsRoomClientBase*> mRoomClients;      // those of them that stand for a room

public:
    cZoneClient& ZoneClient;
    cZoneAdminClient& ZoneAdminClient;
    cZoneChatClient& ZoneChatClient;
    cZoneCraftingClient& ZoneCraftingClient;
    cZoneGuildClient& ZoneGuildClient;
    cZonePlayerClient& ZonePlayerClient;
    cZoneFriendClient& ZoneFriendClient;
    cZoneSocialClient& ZoneSocialClient;
    cZoneCampaignClient& ZoneCampaignClient;
    cZoneLadderClient& ZoneLadderClient;
    cSkirmishClient& SkirmishClient;
    cChatClient& GlobalChatClient;
    cRealtimeBattleClient& RealtimeBattleClient;
    cGuildClient& GuildClient;
    cTournamentClient& TournamentClient;
    cTournamentPrepClient& TournamentPrepClient;
    cZoneTournamentClient& ZoneTournamentClient;
    cWarClient& WarClient;
    cZoneWarClient& ZoneWarClient;
    cLadderClient* GetArenaClient(int ladder) const;    // none for a ladder that is closed

private:
    void OnExtensionResponse(const std::string& command, const cSfsObject& parameters, int room);
    void OnLost(const std::string& reason);
    cSfsRoomClientBase* ClientOf(const cSfsRoom& room) const;       // none for a group that nobody deals with
    template <class Client, class... Arguments> Client& Make(Arguments&&... arguments);

    std::vector<cLadderClient*> mArenaClients;          // they share one group
    std::unique_ptr<ActivityDetector> mActivityDetector;
};
