#pragma once
#include "cPlayerDataMgr.h"
#include "cSfsZoneClientBase.h"
#include "chatCommands.h"

// Words from one player to another, and what moderators do about bad ones.
class cZoneChatClient : public cSfsZoneClientBase {
public:
    explicit cZoneChatClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneChatClient", GROUP) {}

    void SendPrivateMessage(const std::string& receiver, const std::string& text) {         // reaches both, as a private line
        Send(SEND_PRIVATE_MESSAGE, cSfsObject().PutText(eZoneChatParameters::RECEIVER_NAME, receiver).PutText(eZoneChatParameters::MESSAGE, text));
    }
    cReplyCB<const std::string&> OnPrivateMessageFailedCB;          // the name that nobody online has

    auto SendBanPlayerFromChat(const std::string& name, int hours) {
        return Ask(OnBanPlayerFromChatCB, BAN_PLAYER_FROM_CHAT, cSfsObject().PutText(eZoneChatParameters::BAN_USER_NAME, name).PutInt(eZoneChatParameters::BAN_TIME, hours));
    }
    cReplyCB<> OnBanPlayerFromChatCB;

private:
    using enum eZoneChatCommands::eCommand;
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override {
        switch (command) {
        case BAN_PLAYER_FROM_CHAT: return OnBanPlayerFromChatCB.Call();
        case NOTIFY_PRIVATE_MESSAGE_FAILED: return OnPrivateMessageFailedCB.Call(parameters.GetText(eZoneChatParameters::RECEIVER_NAME));
        case NOTIFY_BAN_CHANGED: return cGlobals::PlayerDataMgr->UpdatePlayerFlags(parameters.GetInt(eZoneChatParameters::PLAYER_FLAGS));
        default: ThrowUnknown(command);
        }
    }
};
