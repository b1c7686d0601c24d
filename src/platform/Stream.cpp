#include "Stream.h"
#include "WebAddress.h"
#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

using namespace ui;

// A network that goes away says nothing. So the system asks now and then whether the other end is still there, and gives up
// when what was sent is not confirmed.
static int watch(void*, curl_socket_t socket, curlsocktype) {
    const auto set = [socket](int level, int option, int value) { setsockopt(socket, level, option, &value, sizeof value); };
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
    set(IPPROTO_TCP, TCP_KEEPIDLE, 15);
    set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30'000);
    return CURL_SOCKOPT_OK;
}

TcpStream::TcpStream(const std::string& host, int port) : mMulti(curl_multi_init()), mEasy(curl_easy_init()) {
    constexpr long PATIENCE = 10;                       // seconds; there may be another way
    const std::string address = WebPlace(host, port);
    curl_easy_setopt(mEasy, CURLOPT_URL, address.c_str());
    curl_easy_setopt(mEasy, CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(mEasy, CURLOPT_CONNECTTIMEOUT, PATIENCE);
    curl_easy_setopt(mEasy, CURLOPT_PROXY, "");
    curl_easy_setopt(mEasy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(mEasy, CURLOPT_SOCKOPTFUNCTION, watch);
    curl_multi_add_handle(mMulti, mEasy);
}

TcpStream::~TcpStream() {
    curl_multi_remove_handle(mMulti, mEasy);
    curl_easy_cleanup(mEasy);
    curl_multi_cleanup(mMulti);
}

Stream::State TcpStream::Turn() {
    if (mState == Connecting) Connect();
    if (mState == Open && !Move()) mState = Closed;
    return mState;
}

void TcpStream::Connect() {
    int running = 0, waiting = 0;
    curl_multi_perform(mMulti, &running);
    if (const CURLMsg* message = curl_multi_info_read(mMulti, &waiting); message && message->msg == CURLMSG_DONE)
        mState = message->data.result == CURLE_OK ? Open : Closed;
}

bool TcpStream::Move() {
    while (!mToSend.empty()) {
        std::size_t sent = 0;
        const CURLcode result = curl_easy_send(mEasy, mToSend.data(), mToSend.size(), &sent);
        if (result == CURLE_AGAIN) break;
        if (result != CURLE_OK) return false;
        mToSend.erase(0, sent);
    }
    for (char part[16384];;) {
        std::size_t count = 0;
        const CURLcode result = curl_easy_recv(mEasy, part, sizeof part, &count);
        if (result == CURLE_AGAIN) return true;
        if (result != CURLE_OK || count == 0) return false;
        mReceived.append(part, count);
    }
}
