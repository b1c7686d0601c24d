#include "cGameServerLink.h"
#include "App.h"
#include "bytes.h"
#include "cTunnel.h"

void cGameServerLink::Connect(const cPlace& place) {
    mPlace = place;
    mStream = std::make_unique<ui::TcpStream>(place.Host, place.Port);
    mTurns = ui::App::Current().time.Every(0, [this] { Turn(); });
}

bool cGameServerLink::TryTunnel() {
    if (!mPlace.HttpPort || std::exchange(mHasTriedTunnel, true)) return false;
    mStream = std::make_unique<cTunnel>(mPlace.Host, mPlace.HttpPort);
    return true;
}

void cGameServerLink::Send(const cSfsMessage& message) {
    const std::string bytes = message.Encode(CompressAbove, LongestRequest);
    BytesSent += bytes.size();
    mStream->Send(bytes);
}

// Whoever is called may end this link, and then nothing of it can be touched any more.
void cGameServerLink::Turn() {
    ui::Stream::State state = mStream->Turn();
    if (state == ui::Stream::Connecting) return;
    const std::weak_ptr<bool> alive = mIsAlive;
    if (!mIsConnected) {
        mIsConnected = state == ui::Stream::Open;
        if (!mIsConnected && TryTunnel()) return;
        if (!mIsConnected) mTurns.Cancel();
        const auto connected = OnConnected;
        return connected(mIsConnected);
    }
    auto received = std::exchange(mStream->Received(), {});
    BytesReceived += received.size();
    mReceiver.Add(std::move(received));
    try {
        while (const std::optional<cSfsMessage> message = mReceiver.Next()) {
            const auto receive = OnMessage;
            receive(*message);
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
