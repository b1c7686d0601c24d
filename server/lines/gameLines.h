// The ways to the game server: its own port, a WebSocket, and a tunnel of single HTTP requests for networks that let nothing
// else pass. The HTTP server carries the last two.
#pragma once
#include "cGameSession.h"
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/string_body.hpp>
#include <map>

void startTcpSession(boost::asio::ip::tcp::socket socket, cGameServer& game);
void startWebSocketSession(boost::beast::tcp_stream stream, boost::beast::http::request<boost::beast::http::string_body> request, cGameServer& game);

class cTunnelSession;

class cTunnels {
public:
    static constexpr const char *TUNNEL_PATH = "/BlueBox/BlueBox.do", *WEBSOCKET_PATH = "/BlueBox/websocket";
    explicit cTunnels(cGameServer& game) : mGame(game) {}
    ~cTunnels();

    // `form` is what was posted, `caller` the address that it comes from. A question for news is answered when there are some, or after
    // a moment.
    using cSend = std::function<void(std::string answer)>;
    void Answer(std::string_view form, const std::string& caller, const boost::asio::any_io_executor& executor, const cSend& send);

private:
    cGameServer& mGame;
    std::map<std::string, std::shared_ptr<cTunnelSession>, std::less<>> mSessions;
};
