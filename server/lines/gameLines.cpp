#include "gameLines.h"
#include "cUtils.h"
#include "percentDecoded.h"
#include "store/randomText.h"
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>

namespace asio = boost::asio;
namespace beast = boost::beast;
using boost::system::error_code;

// ------------------------------------------------------------------ the port
namespace {
class cTcpSession : public cGameSession {
public:
    cTcpSession(asio::ip::tcp::socket socket, cGameServer& game) : cGameSession(game, socket.get_executor()), mSocket(std::move(socket)) {}
    void Open() {
        Start();
        Read();
    }

private:
    std::shared_ptr<cTcpSession> Self() { return std::static_pointer_cast<cTcpSession>(shared_from_this()); }
    void Read() {
        if (IsClosed()) return;
        mSocket.async_read_some(asio::buffer(mBytes), [self = Self()](error_code failed, std::size_t count) {
            if (failed) return self->HangUp();
            self->Receive({self->mBytes.data(), count}, [self] { self->Read(); });
        });
    }
    void Write() override {
        asio::async_write(mSocket, asio::buffer(*mUnsent.front()), [self = Self()](error_code failed, std::size_t) { self->Written(bool(failed)); });
    }
    void Close() override {
        error_code gone;
        mSocket.close(gone);
    }

    asio::ip::tcp::socket mSocket;
    std::array<char, 4096> mBytes{};
};

// ------------------------------------------------------------------ the WebSocket: a packet is a message
class cWebSocketSession : public cGameSession {
public:
    cWebSocketSession(beast::tcp_stream stream, cGameServer& game) : cGameSession(game, stream.get_executor()), mSocket(std::move(stream)) {}
    void Open(const beast::http::request<beast::http::string_body>& request) {
        Start();
        mSocket.binary(true);
        mSocket.read_message_max(2 * LONGEST_REQUEST);
        mSocket.async_accept(request, [self = Self()](error_code failed) { failed ? self->HangUp() : self->Read(); });
    }

private:
    std::shared_ptr<cWebSocketSession> Self() { return std::static_pointer_cast<cWebSocketSession>(shared_from_this()); }
    void Read() {
        if (IsClosed()) return;
        mBytes.clear();
        mSocket.async_read(mBytes, [self = Self()](error_code failed, std::size_t) {
            if (failed) return self->HangUp();
            self->Receive({static_cast<const char*>(self->mBytes.data().data()), self->mBytes.size()}, [self] { self->Read(); });
        });
    }
    void Write() override {
        mSocket.async_write(asio::buffer(*mUnsent.front()), [self = Self()](error_code failed, std::size_t) { self->Written(bool(failed)); });
    }
    void Close() override { mSocket.next_layer().close(); }

    beast::websocket::stream<beast::tcp_stream> mSocket;
    beast::flat_buffer mBytes;
};
}

void startTcpSession(asio::ip::tcp::socket socket, cGameServer& game) { std::make_shared<cTcpSession>(std::move(socket), game)->Open(); }
void startWebSocketSession(beast::tcp_stream stream, beast::http::request<beast::http::string_body> request, cGameServer& game) {
    stream.expires_never();
    std::make_shared<cWebSocketSession>(std::move(stream), game)->Open(request);
}

// ------------------------------------------------------------------ the tunnel
// What it has to say waits until it is asked. Its last words, too: only then is it forgotten.
class cTunnelSession : public cGameSession {
public:
    cTunnelSession(const asio::any_io_executor& executor, cGameServer& game, std::string caller)
        : cGameSession(game, executor), Caller(std::move(caller)), mWait(executor) {}
    const std::string Caller;                           // where he comes from
    void Open(std::function<void()> forget) {
        mForget = std::move(forget);
        Start();
        WaitForQuestion();
    }
    using cGameSession::HangUp;
    void Hear(std::string_view bytes, std::function<void()> done) {             // clients wait for that before they say more
        if (++mUnheard > MOST_UNHEARD) HangUp();
        Receive(bytes, [self = std::static_pointer_cast<cTunnelSession>(shared_from_this()), done = std::move(done)] {
            --self->mUnheard;
            done();
        });
    }

    void Poll(cTunnels::cSend send) {
        AnswerWith("null");
        mAnswer = std::move(send);
        if (!mUnsent.empty() || IsClosed()) return Tell();
        After(1, [this] { AnswerWith("null"); });
    }

private:
    static constexpr int MOST_UNHEARD = 20;
    void Write() override {                             // with what is about to follow
        asio::post(mWait.get_executor(), [self = std::static_pointer_cast<cTunnelSession>(shared_from_this())] { self->Tell(); });
    }
    void Tell() {
        if (!mAnswer) return;
        std::string packets;
        for (const cPacket& packet : mUnsent) packets += *packet;
        AnswerWith(packets.empty() ? "null" : toBase64(packets));
        while (!mUnsent.empty()) Written(false);
        if (IsClosed()) mForget();
    }
    void AnswerWith(const std::string& data) {
        if (const auto answer = std::exchange(mAnswer, nullptr)) answer("poll|" + data);
        WaitForQuestion();
    }
    void WaitForQuestion() {                            // whoever does not ask any more is gone
        After(30, [this] {
            HangUp();
            mForget();
        });
    }
    void After(int seconds, std::function<void()> step) {
        mWait.expires_after(std::chrono::seconds(seconds));
        mWait.async_wait([session = weak_from_this(), step = std::move(step)](error_code cancelled) {
            if (const auto self = session.lock(); self && !cancelled) step();
        });
    }
    void Close() override { Write(); }

    asio::steady_timer mWait;
    int mUnheard = 0;                                   // deliveries
    cTunnels::cSend mAnswer;                            // to the question that waits
    std::function<void()> mForget;
};

cTunnels::~cTunnels() = default;

void cTunnels::Answer(std::string_view form, const std::string& caller, const asio::any_io_executor& executor, const cSend& send) {
    constexpr std::string_view FIELD = "sfsHttp=", UNKNOWN = "err01|null";
    constexpr std::size_t LONGEST = 64 << 10;
    constexpr int MOST_FROM_ONE_ADDRESS = 1000;
    if (!form.starts_with(FIELD) || form.size() > LONGEST) return send(std::string(UNKNOWN));
    const std::string question = percentDecoded(form.substr(FIELD.size()));
    const std::size_t first = question.find('|'), second = question.find('|', first + 1);
    if (second == std::string::npos) return send(std::string(UNKNOWN));
    const std::string id = question.substr(0, first), command = question.substr(first + 1, second - first - 1);

    if (command == "connect") {
        if (std::ranges::count(mSessions, caller, [](const auto& entry) { return entry.second->Caller; }) >= MOST_FROM_ONE_ADDRESS) return send(std::string(UNKNOWN));
        const std::string name = randomText(16);
        const auto session = mSessions[name] = std::make_shared<cTunnelSession>(executor, mGame, caller);
        session->Open([this, name] { mSessions.erase(name); });
        return send("connect|" + name);
    }
    const auto found = mSessions.find(id);
    if (found == mSessions.end()) return send(std::string(UNKNOWN));
    const std::shared_ptr<cTunnelSession> session = found->second;      // it may be forgotten on the way
    if (command == "poll") return session->Poll(send);
    if (command == "data" && !question.ends_with("|null")) {
        try {
            return session->Hear(fromBase64(question.substr(second + 1)), [send] { send("data|null"); });
        } catch (const cGameError&) {
            session->HangUp();
        }
    } else if (command == "disconnect") {
        session->HangUp();
        mSessions.erase(id);
    }
    send(command + "|null");
}
