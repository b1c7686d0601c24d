#pragma once
#include "Scheduler.h"
#include "Stream.h"
#include "iGameServerLink.h"

class cGameServerLink : public iGameServerLink {
public:
    ~cGameServerLink() override { mTurns.Cancel(); }
    void Connect(const std::string& host, int port) override;
    void Send(const cSfsMessage& message) override;

private:
    void Turn();
    std::unique_ptr<ui::Stream> mStream;
    cSfsReceiver mReceiver;
    ui::Timer mTurns;
    bool mIsConnected = false;
    std::shared_ptr<bool> mIsAlive = std::make_shared<bool>(true);  // false once a callback has ended this link
};
