#include "cGameServerLink.h"
#include "App.h"
#include "bytes.h"

void cGameServerLink::Connect(const std::string& host, int port) {
    mStream = std::make_unique<ui::Stream>(host, port);
    mTurns = ui::App::Current().time.Every(0, [this] { Turn(); });
}

void cGameServerLink::Send(const cSfsMessage& message) {
    auto bytes = message.Encode();
    BytesSent += bytes.size();
    mStream->Send(std::move(bytes));
}

// Whoever is called may end this link, and then nothing of it can be touched any more.
void cGameServerLink::Turn() {
    ui::Stream::State state = mStream->Turn();
    if (state == ui::Stream::Connecting) return;
    const std::weak_ptr<bool> alive = mIsAlive;
    if (!mIsConnected) {
        mIsConnected = state == ui::Stream::Open;
        if (!mIsConnected) mTurns.Cancel();
        const auto connected = OnConnected;
        return connected(mIsConnected);
    }
    auto received = std::exchange(mStream->Received(), {});
    BytesReceived += received.size();
    mReceiver.Add(std::move(received));
    try {
        while (const std::optional<cSfsObject> message = mReceiver.Next()) {
            const auto receive = OnMessage;
            receive(cSfsMessage::Read(*message));
            if (alive.expired()) return;
        }
    } catch (const cWireError&) {                       // who speaks so is no game server
        state = ui::Stream::Closed;
    }
    if (state == ui::Stream::Open) return;
    mTurns.Cancel();
    const auto lost = OnLost;
    lost();
}
