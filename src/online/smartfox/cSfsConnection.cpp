#include "cSfsConnection.h"
#include "cGameError.h"
#include "cGameServerLink.h"
#include "json.h"

using enum eConnectionState;

cSfsConnection::cConnectionData cSfsConnection::ConnectionData;
std::function<std::unique_ptr<iGameServerLink>()> cSfsConnection::MakeLink = [] { return std::make_unique<cGameServerLink>(); };

// Callbacks replace themselves, so a copy is called.
template<class Callback, class... Arguments> static void call(const Callback& callback, const Arguments&... arguments) {
    if (const Callback copy = callback) copy(arguments...);
}

void cSfsConnection::Connect() {
    CleanUp();
    mLink = MakeLink();
    mState = CONNECTION_PENDING;
    mLink->OnConnected = [this](bool success) {
        mState = success ? CONNECTED : DISCONNECTED;
        call(OnConnectionCB, success);
    };
    mLink->OnMessage = [this](const cSfsMessage& message) { Receive(message); };
    mLink->OnLost = [this] { Lose(mGoodbye); };
    mLink->Connect(ConnectionData.Host, ConnectionData.Port);
}

void cSfsConnection::CleanUp() {
    mLink = nullptr;
    mState = DISCONNECTED;
    mRooms.clear();
    mGoodbye.clear();
}

void cSfsConnection::Disconnect() { Lose(""); }

void cSfsConnection::Lose(const std::string& reason) {
    const std::string why = reason;                     // it may be a part of what goes now
    CleanUp();
    call(OnConnectionLostCB, why);
}

bool cSfsConnection::IsConnected() const { return mState == CONNECTED || mState == LOGGED_IN || mState == IN_ROOM; }

const cSfsRoom* cSfsConnection::GetRoomById(int id) const {
    const auto room = mRooms.find(id);
    return room == mRooms.end() ? nullptr : &room->second;
}

static void log(const char* what, const cSfsMessage& message) {
    if (!cSfsConnection::OnLogCB) return;
    const bool isCommand = message.Kind == cSfsMessage::EXTENSION;       // the text of others may be private
    cSfsConnection::OnLogCB(what + (isCommand ? message.Text : "message of kind " + std::to_string(int(message.Kind))));
}

void cSfsConnection::Send(const cSfsMessage& message) {
    if (!IsConnected()) return;
    log("Sent ", message);
    mLink->Send(message);
    call(OnMessageSentCB);
}

void cSfsConnection::SendExtensionRequest(std::string command, cSfsObject parameters, int room) {
    Send({.Kind = cSfsMessage::EXTENSION, .Text = std::move(command), .Room = room, .Data = std::move(parameters)});
}

void cSfsConnection::SendZoneLoginMessage(int playerId, const std::string& token, cSfsObject parameters) {
    cSfsObject login;
    login.PutText(cSfsMessage::LOGIN_TOKEN, token).PutText(cSfsMessage::LOGIN_ZONE, ConnectionData.Zone)
        .PutObject(cSfsMessage::LOGIN_PARAMETERS, std::move(parameters));
    Send({.Kind = cSfsMessage::LOGIN, .Text = std::to_string(playerId), .Data = std::move(login)});
}

void cSfsConnection::JoinRoom(const cSfsMessage& message) {
    mState = IN_ROOM;
    const cSfsObject& data = message.Data;
    const cSfsRoom room{message.Room, data.GetInt(cSfsMessage::ROOM_USERS), data.GetText(cSfsMessage::ROOM_NAME),
                        data.GetText(cSfsMessage::ROOM_GROUP), data.GetObject(cSfsMessage::ROOM_VALUES)};
    mRooms[message.Room] = room;
    call(OnJoinRoomCB, room);
}

void cSfsConnection::Receive(const cSfsMessage& message) {
    log("Received ", message);
    switch (message.Kind) {
    case cSfsMessage::LOGIN:
        mState = LOGGED_IN;
        return call(OnLoginCB, message.Data);
    case cSfsMessage::LOGIN_ERROR: {
        const int errorCode = message.Data.GetInt(cSfsMessage::ERROR_CODE);
        CleanUp();
        return call(OnLoginFailedCB, errorCode);
    }
    case cSfsMessage::EXTENSION: return call(OnResponseCB, message.Text, message.Data);
    case cSfsMessage::JOIN_ROOM: return JoinRoom(message);
    case cSfsMessage::JOIN_ERROR: return call(OnJoinRoomFailedCB);
    case cSfsMessage::LEAVE_ROOM:
        if (const auto left = mRooms.extract(message.Room)) call(OnExitRoomCB, left.mapped());
        return;
    case cSfsMessage::ROOM_VARIABLES:
        if (const auto room = mRooms.find(message.Room); room != mRooms.end()) {
            for (const auto& [key, value] : message.Data.Entries()) room->second.Variables.Put(key, value);
            call(OnRoomVarsUpdatedCB, cSfsRoom(room->second));
        }
        return;
    case cSfsMessage::PUBLIC_MESSAGE: return call(OnPublicMessageReceivedCB, message);
    case cSfsMessage::PRIVATE_MESSAGE: return call(OnPrivateMessageReceivedCB, message);
    case cSfsMessage::ADMIN_MESSAGE: return call(OnAdminMessageReceivedCB, message);
    case cSfsMessage::GOODBYE: mGoodbye = message.Text; return;
    }
    throw cGameError("The game server sent a message of an unknown kind");
}
