#pragma once
#include "Scheduler.h"
#include "Stream.h"
#include "iGameServerLink.h"

// Tries the game port, and then once the tunnel through the HTTP port.
class cGameServerLink : public iGameServerLink {
public:
    ~cGameServerLink() override { mTurns.Cancel(); }
    void Connect(const cPlace& place) override;
    void Send(const cSfsMessage& message) override;

private:
    void Turn();
    bool TryTunnel();
    cPlace mPlace;
    std::unique_ptr<ui::Stream> mStream;
    cSfsReceiver mReceiver;
    ui::Timer mTurns;
    bool mIsConnected = false, mHasTriedTunnel = false;
    std::shared_ptr<bool> mIsAlive = std::make_shared<bool>(true);  // false once a callback has ended this link
};
