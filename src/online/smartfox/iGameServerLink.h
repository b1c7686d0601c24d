// The way to the game server. Another wire form would be another one of these.
#pragma once
#include "cSfsMessage.h"
#include <functional>

class iGameServerLink {
public:
    struct cPlace {
        std::string Host;
        int Port = 0, HttpPort = 0;                     // the second for those who cannot open the first
    };
    virtual ~iGameServerLink() = default;
    virtual void Connect(const cPlace& place) = 0;
    virtual void Send(const cSfsMessage& message) = 0;  // throws for what is too long

    // The server says it in its first message.
    std::size_t CompressAbove = cSfsMessage::NEVER, LongestRequest = cSfsReceiver::LONGEST_MESSAGE;
    std::size_t BytesSent = 0, BytesReceived = 0;

    // Never called from within the calls above, and never after the link is gone.
    std::function<void(bool success)> OnConnected;
    std::function<void(const cSfsMessage& message)> OnMessage;
    std::function<void()> OnLost;                       // once it has been connected
};
