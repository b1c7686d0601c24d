// The game server: players who are online, the room in which they chat, and the commands that they may give.
#pragma once
#include "cSfsMessage.h"
#include "commands.h"
#include <boost/asio/ip/tcp.hpp>
#include <memory>

class cGameSession;

class cGameServer {
public:
    cGameServer(boost::asio::io_context& loop, cStore& store, int idleSeconds);
    int Port() const { return mAcceptor.local_endpoint().port(); }

private:
    friend class cGameSession;
    void Accept();

    boost::asio::ip::tcp::acceptor mAcceptor;
    cStore& mStore;
    const int mIdleSeconds;                             // a connection that is silent for so long ends
    cCommands mCommands;
    std::map<int, cGameSession*> mOnline;               // by player
};
