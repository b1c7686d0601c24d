#pragma once
#include "iGameServerLink.h"
#include <map>
#include <memory>

enum class eConnectionState { DISCONNECTED, CONNECTION_PENDING, CONNECTED, LOGGED_IN, IN_ROOM, CONNECTION_LOST };

struct cSfsRoom {
    int Id = cSfsMessage::NO_ROOM, Users = 0;
    std::string Name, Group;
    cSfsObject Variables;
};

// The one connection to the game server. Each event goes to the callback that is set for it.
class cSfsConnection {
public:
    struct cConnectionData {                            // as the web services said
        std::string Host;
        int Port = 0;
        std::string Zone = "QuorvansZone";
    };
    static cConnectionData ConnectionData;
    static std::function<std::unique_ptr<iGameServerLink>()> MakeLink;          // tests set another

    void Connect();                                     // anew: nothing of a former connection arrives any more
    void Disconnect();                                  // reports a lost connection, without a reason
    void CleanUp();                                     // reports nothing
    eConnectionState State() const { return mState; }
    bool IsConnected() const;
    const cSfsRoom* GetRoomById(int id) const;
    struct cTraffic { std::size_t Sent = 0, Received = 0; };            // in bytes
    cTraffic Traffic() const { return mLink ? cTraffic{mLink->BytesSent, mLink->BytesReceived} : cTraffic(); }
    static inline std::function<void(const std::string& line)> OnLogCB;        // for developers: what comes and goes, without its contents

    void Send(const cSfsMessage& message);              // lost while there is no connection: screens still say goodbye
    void SendExtensionRequest(std::string command, cSfsObject parameters = {}, int room = cSfsMessage::NO_ROOM);
    void SendZoneLoginMessage(int playerId, const std::string& token, cSfsObject parameters);

    std::function<void(bool success)> OnConnectionCB;
    std::function<void(const std::string& reason)> OnConnectionLostCB;          // "ban", "idle", "kick", "manual" or ""
    std::function<void(const cSfsObject& reply)> OnLoginCB;
    std::function<void(int errorCode)> OnLoginFailedCB;
    std::function<void(const std::string& command, const cSfsObject& parameters)> OnResponseCB;
    std::function<void(const cSfsRoom&)> OnJoinRoomCB, OnExitRoomCB, OnRoomVarsUpdatedCB;
    std::function<void()> OnJoinRoomFailedCB;
    std::function<void(const cSfsMessage&)> OnPublicMessageReceivedCB, OnPrivateMessageReceivedCB, OnAdminMessageReceivedCB;
    std::function<void()> OnMessageSentCB;

private:
    void Receive(const cSfsMessage& message);
    void Lose(const std::string& reason);
    void JoinRoom(const cSfsMessage& message);

    std::shared_ptr<iGameServerLink> mLink;
    eConnectionState mState = eConnectionState::DISCONNECTED;
    std::map<int, cSfsRoom> mRooms;                     // that the player is in
    std::string mGoodbye;                               // why the server is about to hang up
};
