#include "cConnectionMgr.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cLadderRules.h"
#include "clients/cGuildClient.h"
#include "clients/cRealtimeBattleClient.h"
#include "clients/cSkirmishClient.h"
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
#include "iOnlineScreen.h"

template <class Client, class... Arguments> Client& cConnectionMgr::Make(Arguments&&... arguments) {
    auto made = std::make_unique<Client>(Connection, std::forward<Arguments>(arguments)...);
    Client& client = *made;
    if constexpr (std::is_base_of_v<cSfsRoomClientBase, Client>) mRoomClients.push_back(&client);
    mClients.push_back(std::move(made));
    return client;
}

cConnectionMgr::cConnectionMgr(ui::Stage& stage)
    : ZoneClient(Make<cZoneClient>()),
      ZoneAdminClient(Make<cZoneAdminClient>()),
      ZoneChatClient(Make<cZoneChatClient>()),
      ZoneCraftingClient(Make<cZoneCraftingClient>()),
      ZoneGuildClient(Make<cZoneGuildClient>()),
      ZonePlayerClient(Make<cZonePlayerClient>()),
      ZoneFriendClient(Make<cZoneFriendClient>()),
      ZoneSocialClient(Make<cZoneSocialClient>()),
      ZoneCampaignClient(Make<cZoneCampaignClient>()),
      ZoneLadderClient(Make<cZoneLadderClient>()),
      SkirmishClient(Make<cSkirmishClient>()),
      GlobalChatClient(Make<cChatClient>("GlobalChatClient", '\0', "Chat")),
      RealtimeBattleClient(Make<cRealtimeBattleClient>()),
      GuildClient(Make<cGuildClient>()),
      TournamentClient(Make<cTournamentClient>()),
      TournamentPrepClient(Make<cTournamentPrepClient>(TournamentClient)),
      ZoneTournamentClient(Make<cZoneTournamentClient>(TournamentPrepClient)),
      WarClient(Make<cWarClient>()),
      ZoneWarClient(Make<cZoneWarClient>(WarClient)) {
    const cJson& ladders = member(cGlobals::GameData->LadderData, "Ladders");
    for (int ladder = 0; ladder < cLadderRules::NUMBER_OF_LADDERS; ++ladder)
        if (has(ladders, "Ladder" + std::to_string(ladder)) && cLadderRules::GetLadderRules(ladder).Enabled)
            mArenaClients.push_back(&Make<cLadderClient>(ladder));

    constexpr double SECONDS_WITHOUT_A_WORD = 90;
    mActivityDetector = std::make_unique<ActivityDetector>(stage, SECONDS_WITHOUT_A_WORD, [this] { ZonePlayerClient.SendPing(); },
        [] { return onlineScreen().CurrentScene() == "sceneBattle"; });

    Connection.OnConnectionLostCB = [this](const std::string& reason) { OnLost(reason); };
    Connection.OnResponseCB = [this](const std::string& command, const cSfsObject& parameters, int room) { OnExtensionResponse(command, parameters, room); };
    Connection.OnJoinRoomCB = [this](const cSfsRoom& room) {
        cSfsRoomClientBase* client = ClientOf(room);
        if (!client) return;
        client->RoomJoined(room);
        client->RoomVariablesUpdated(room);
    };
    Connection.OnExitRoomCB = [this](const cSfsRoom& room) {
        if (cSfsRoomClientBase* client = ClientOf(room)) client->RoomExited(room);
    };
    Connection.OnRoomVarsUpdatedCB = [this](const cSfsRoom& room) {
        if (cSfsRoomClientBase* client = ClientOf(room)) client->RoomVariablesUpdated(room);
    };
    Connection.OnPublicMessageReceivedCB = [this](const cSfsTalk& talk) {
        const cSfsRoom* room = Connection.GetRoomById(talk.Room);
        cSfsRoomClientBase* client = room ? ClientOf(*room) : nullptr;
        if (client && client->SfsRoom() == room) client->ReceivePublicMessage(talk);
    };
    Connection.OnPrivateMessageReceivedCB = [this](const cSfsTalk& talk) {
        for (cSfsRoomClientBase* client : mRoomClients) client->ReceivePrivateMessage(talk);
        onlineScreen().FlashSlideOutButton();
    };
    Connection.OnAdminMessageReceivedCB = [this](const cSfsTalk& talk) { AdminMessageReceived(talk); };
}

void cConnectionMgr::AdminMessageReceived(const cSfsTalk& talk) {
    for (cSfsRoomClientBase* client : mRoomClients) client->ReceivedAdminMessage(talk);
    onlineScreen().FlashSlideOutButton();
    onlineScreen().ShowAdminMessage(talk.Text);
}

cConnectionMgr::~cConnectionMgr() { CleanUp(); }

void cConnectionMgr::CleanUp() {
    Connection.CleanUp();
    mActivityDetector = nullptr;
}

cLadderClient* cConnectionMgr::GetArenaClient(int ladder) const {
    const auto client = std::ranges::find(mArenaClients, ladder, &cLadderClient::Ladder);
    return client == mArenaClients.end() ? nullptr : *client;
}

cSfsRoomClientBase* cConnectionMgr::ClientOf(const cSfsRoom& room) const {
    const auto client = std::ranges::find(mRoomClients, room.Group, &cSfsRoomClientBase::RoomGroup);
    return client == mRoomClients.end() ? nullptr : *client;
}

void cConnectionMgr::SendConnect() {
    ZoneClient.Listen();
    const eConnectionState state = Connection.State();
    if (state != eConnectionState::DISCONNECTED && state != eConnectionState::CONNECTION_LOST) return;
    for (const auto& client : mClients) client->ForgetQuestions();
    Connection.Connect();
}

void cConnectionMgr::SendDisconnect() {
    if (!IsConnected()) return;
    Connection.Disconnect();
    CleanUpAfterConnectionLost();
}

void cConnectionMgr::CleanUpAfterConnectionLost() {
    for (cSfsRoomClientBase* client : mRoomClients) client->CleanUpAfterConnectionLost();
    onlineScreen().HandleServerDisconnect();
}

void cConnectionMgr::OnLost(const std::string& reason) {
    const auto callback = OnConnectionLostCB;
    if (!callback) return;
    const std::string key = "server_connection_lost_" + reason;
    const bool isKnown = reason == "ban" || reason == "idle" || reason == "kick" || reason == "manual";
    CleanUpAfterConnectionLost();
    onlineScreen().FreeTaps();
    callback(isKnown ? L(key) : L("server_connection_lost_unknown"));
}

void cConnectionMgr::OnExtensionResponse(const std::string& command, const cSfsObject& parameters, int room) {
    if (command.size() != 3 || command[1] != '.') throw cGameError("Invalid command from server: " + command);
    if (command[0] == eLadderRoomCommands::GROUP) {
        if (cLadderClient* client = GetArenaClient(parameters.GetInt(eLadderRoomParameters::LADDER_ID))) client->OnExtensionResponse(command[2], parameters, room);
        return;
    }
    const auto client = std::ranges::find(mClients, command[0], &cSfsZoneClientBase::Group);
    if (client == mClients.end())
        throw cGameError("cConnectionMgr tried to handle message for handlerType " + command.substr(0, 1) + " which isn't valid");
    (*client)->OnExtensionResponse(command[2], parameters, room);
}

// ---- signs of life

void cConnectionMgr::StartActivityDetector() {
    if (!mActivityDetector) return;
    mActivityDetector->WaitForActivity(true);
    Connection.OnMessageSentCB = [this] { mActivityDetector->ResetWaitTime(); };
}

void cConnectionMgr::StopActivityDetector() {
    if (!mActivityDetector) return;
    mActivityDetector->WaitForActivity(false);
    Connection.OnMessageSentCB = nullptr;
}

void cConnectionMgr::SetInTournamentMode(bool on) {
    if (mActivityDetector) mActivityDetector->SetInTournamentMode(on);
}
