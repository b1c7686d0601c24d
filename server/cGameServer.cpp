#include "cGameServer.h"
#include "cGameSession.h"
#include <iostream>

namespace asio = boost::asio;

cGameServer::cGameServer(asio::io_context& loop, cStore& store, cSettings settings)
    : Store(store), mAcceptor(loop, {asio::ip::address_v4::loopback(), 0}), mSettings(settings) {
    offerCampaign(Commands);
    offerSideNodes(Commands);
    offerCrafting(Commands, store);
    offerMarket(Commands, store);
    offerDecks(Commands);
    mFeatures = startFeatures(*this);
    Accept();
}
cGameServer::~cGameServer() = default;

void cGameServer::Accept() {
    mAcceptor.async_accept([this](boost::system::error_code failed, asio::ip::tcp::socket socket) {
        if (failed == asio::error::operation_aborted) return;
        if (!failed) {
            boost::system::error_code gone;             // each message leaves at once
            socket.set_option(asio::ip::tcp::no_delay(true), gone);
            std::make_shared<cGameSession>(std::move(socket), *this)->Start();
        }
        Accept();
    });
}

std::vector<int> cGameServer::Online() const {
    std::vector<int> players;
    for (const auto& [player, session] : mOnline) players.push_back(player);
    return players;
}

cWait cGameServer::AfterExactly(double seconds, std::function<void()> step) {
    const auto timer = std::make_shared<asio::steady_timer>(mAcceptor.get_executor());
    timer->expires_after(std::chrono::duration_cast<asio::steady_timer::duration>(std::chrono::duration<double>(seconds)));
    timer->async_wait([step = std::move(step)](boost::system::error_code cancelled) {
        if (!cancelled) step();
    });
    return cWait(timer);
}

// ------------------------------------------------------------------ what players are told
void cGameServer::Send(int player, const cSfsMessage& message) {
    if (const auto online = mOnline.find(player); online != mOnline.end()) online->second->Send(message);
}

void cGameServer::Push(int player, std::string command, cSfsObject data) {
    Store.Afterwards([this, player, message = cSfsMessage{.Text = std::move(command), .Data = std::move(data)}] { Send(player, message); });
}

void cGameServer::PushToRoom(int room, std::string command, cSfsObject data) {
    Store.Afterwards([this, room, message = cSfsMessage{.Text = std::move(command), .Room = room, .Data = std::move(data)}] {
        if (const cRoom* place = Rooms.Find(room))
            for (const int player : std::vector(place->People)) Send(player, message);
    });
}

void cGameServer::SendPrivately(int from, int to, std::string text, cSfsObject data) {
    Store.Afterwards([=, this, text = std::move(text), data = std::move(data)] {
        const auto sender = mOnline.find(from);
        if (sender == mOnline.end()) return;
        cSfsObject values = sender->second->UserVariables();
        for (const auto& [key, value] : data.Entries()) values.Put(key, value);
        const cSfsMessage message{.Kind = cSfsMessage::PRIVATE_MESSAGE, .Text = text, .Data = std::move(values)};
        Send(to, message);
        if (to != from) Send(from, message);
    });
}

void cGameServer::SendNews(int player, std::string text) {
    Store.Afterwards([=, this, text = std::move(text)] { Send(player, {.Kind = cSfsMessage::ADMIN_MESSAGE, .Text = text}); });
}

void cGameServer::SetUserVariables(int player, cSfsObject changed) {
    Store.Afterwards([=, this, changed = std::move(changed)] {
        if (const auto online = mOnline.find(player); online != mOnline.end()) online->second->ChangeUserVariables(changed);
    });
}

void cGameServer::HangUp(int player, std::string reason) {
    Store.Afterwards([=, this, reason = std::move(reason)] {
        if (const auto online = mOnline.find(player); online != mOnline.end()) online->second->SayGoodbye(reason);
    });
}
