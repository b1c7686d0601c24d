#pragma once
#include <cstdint>
#include <string>

// A line of chat, made by the client of its room.
struct rChatData {
    enum eMessageType {                                 // a private one came or went; the last three are notices
        MESSAGE_TYPE_NORMAL, MESSAGE_TYPE_PRIVATE, MESSAGE_TYPE_ADMIN, MESSAGE_TYPE_FRIEND_ONLINE, MESSAGE_TYPE_FRIEND_OFFLINE,
        MESSAGE_TYPE_TOURNAMENT
    };
    int Icon;                                           // the sender's chat icon
    std::string PlayerName;                             // "" of a notice of the client's own
    int PlayerId;                                       // 0 or -1 for notices; of a private line that the player sent, its receiver's
    std::string Message;
    eMessageType MessageType = MESSAGE_TYPE_NORMAL;
    std::uint32_t OverrideBackgroundColour = 0;         // 0: as its kind has it
    int MessageIndex = 0;                               // counted by the client
    std::string PrivateMessagePlayerName{};             // the receiver's
    bool HtmlEscape = true;                             // not of the client's own texts that have markup
};
