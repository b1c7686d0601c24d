#include "Stream.h"
#include "WebAddress.h"
#include "watchLine.h"
#include <curl/curl.h>

using namespace ui;

static int watch(void*, curl_socket_t socket, curlsocktype) {
    watchLine(socket);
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
