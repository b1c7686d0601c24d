#include "cGameServer.h"
#include "cGameSession.h"

namespace asio = boost::asio;

cGameServer::cGameServer(asio::io_context& loop, cStore& store, int idleSeconds)
    : mAcceptor(loop, {asio::ip::address_v4::loopback(), 0}), mStore(store), mIdleSeconds(idleSeconds) {
    offerCampaign(mCommands);
    offerSideNodes(mCommands);
    offerCrafting(mCommands, store);
    Accept();
}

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
