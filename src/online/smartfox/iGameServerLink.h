// The way to the game server. Another wire form would be another one of these.
#pragma once
#include "cSfsMessage.h"
#include <functional>

class iGameServerLink {
public:
    virtual ~iGameServerLink() = default;
    virtual void Connect(const std::string& host, int port) = 0;
    virtual void Send(const cSfsMessage& message) = 0;

    std::size_t BytesSent = 0, BytesReceived = 0;

    // Never called from within the calls above, and never after the link is gone.
    std::function<void(bool success)> OnConnected;
    std::function<void(const cSfsMessage& message)> OnMessage;
    std::function<void()> OnLost;                       // once it has been connected
};
