// Speaks with the game server over a connection of its own, and waits for each answer.
#pragma once
#include "cServerErrors.h"
#include "cSfsRoom.h"
#include "cWebClient.h"
#include <boost/asio/ip/tcp.hpp>

// The number of a refusal; 0 for any other answer.
inline int errorIn(const cSfsObject& answer) { return answer.Has(cServerErrors::ERROR_ID) ? answer.GetInt(cServerErrors::ERROR_ID) : 0; }

class cGameClient {
public:
    explicit cGameClient(cWebClient& account);          // connects where the web services say, and shakes hands

    static int DataVersion();                           // of the site's archive
    cSfsMessage Login(int protocol = 84, int dataVersion = DataVersion());      // the game's own values of the answer, or the refusal
    void Send(const cSfsMessage& message) { Write(message.Encode(300)); }
    void Write(const std::string& bytes);
    cSfsMessage Next();                                 // throws when the server has hung up
    cSfsObject Next(cSfsMessage::eKind kind);           // skips all others
    // The answer to a command. Whatever comes before it is skipped.
    cSfsObject Do(const std::string& command, const cSfsObject& parameters = {}, int room = cSfsMessage::NO_ROOM);
    int EnterArena(int ladder);                         // the number of its room

private:
    cWebClient& mAccount;
    boost::asio::io_context mContext;
    boost::asio::ip::tcp::socket mSocket{mContext};
    cSfsReceiver mReceiver;
    std::string mSessionToken;
};
