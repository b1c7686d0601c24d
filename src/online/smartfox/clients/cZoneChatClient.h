#pragma once
#include "cSfsZoneClientBase.h"

// Words from one player to another, and what moderators do about bad ones.
class cZoneChatClient : public cSfsZoneClientBase {
public:
    explicit cZoneChatClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneChatClient", 'E') {}
    static constexpr const char *RECEIVER_NAME = "a", *RECEIVER_PLAYER_ID = "b";            // also of the line that arrives

    void SendPrivateMessage(const std::string& receiver, const std::string& text) {         // reaches both, as a private line
        Send(SEND_PRIVATE_MESSAGE, cSfsObject().PutText(RECEIVER_NAME, receiver).PutText(MESSAGE, text));
    }
    cReplyCB<const std::string&> OnPrivateMessageFailedCB;          // the name that nobody online has

    void SendBanPlayerFromChat(const std::string& name, int hours) {
        Send(BAN_PLAYER_FROM_CHAT, cSfsObject().PutText(BAN_USER_NAME, name).PutInt(BAN_TIME, hours));
    }
    cReplyCB<> OnBanPlayerFromChatCB;

private:
    static constexpr char SEND_PRIVATE_MESSAGE = 'a', BAN_PLAYER_FROM_CHAT = 'b', NOTIFY_PRIVATE_MESSAGE_FAILED = 'A';
    static constexpr const char *MESSAGE = "c", *BAN_USER_NAME = "d", *BAN_TIME = "e";
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override {
        switch (command) {
        case BAN_PLAYER_FROM_CHAT: return OnBanPlayerFromChatCB.Call();
        case NOTIFY_PRIVATE_MESSAGE_FAILED: return OnPrivateMessageFailedCB.Call(parameters.GetText(RECEIVER_NAME));
        default: ThrowUnknown(command);
        }
    }
};
