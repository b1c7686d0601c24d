// Speaks with the game server over a connection of its own, and waits for each answer.
#pragma once
#include "cSfsMessage.h"
#include "cWebClient.h"
#include <boost/asio/ip/tcp.hpp>

class cGameClient {
public:
    explicit cGameClient(cWebClient& account);          // connects where the web services say

    static int DataVersion();                           // of the site's archive
    cSfsMessage Login(int protocol = 84, int dataVersion = DataVersion());      // the first answer
    void Send(const cSfsMessage& message);
    cSfsMessage Next();                                 // throws when the server has hung up
    // The answer to a command. Whatever comes before it is skipped.
    cSfsObject Do(const std::string& command, const cSfsObject& parameters = {});

private:
    cWebClient& mAccount;
    boost::asio::io_context mContext;
    boost::asio::ip::tcp::socket mSocket{mContext};
    cSfsReceiver mReceiver;
};
