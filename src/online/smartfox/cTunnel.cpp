#include "cTunnel.h"
#include "App.h"
#include "WebAddress.h"
#include "cGameError.h"
#include "cUtils.h"

static constexpr double PAUSE = .05;                    // seconds between an answer and the next question
static constexpr const char* NOTHING = "null";

cTunnel::cTunnel(const std::string& host, int port) : mAddress(ui::WebPlace(host, port) + "/BlueBox/BlueBox.do") {
    mPoll = Ask("connect", "", &cTunnel::Connected);
}

cTunnel::~cTunnel() {
    mPause.Cancel();
    for (const int request : {mPoll, mDelivery}) ui::App::Current().http.Cancel(request);
    if (mState == Open) ui::App::Current().http.Send(Request("disconnect", ""), [](const ui::HttpReply&) {});
}

ui::HttpRequest cTunnel::Request(const std::string& command, const std::string& data) const {
    const std::string text = mSession + "|" + command + "|" + (data.empty() ? NOTHING : toBase64(data));
    return {.url = mAddress, .method = ui::HttpRequest::Post, .body = "sfsHttp=" + ui::FormText(text), .contentType = "application/x-www-form-urlencoded"};
}

int cTunnel::Ask(const std::string& command, const std::string& data, cAnswered answered) {
    return ui::App::Current().http.Send(Request(command, data), [this, answered](const ui::HttpReply& reply) {
        const std::size_t sign = reply.body.find('|');
        if (!reply.error.empty() || sign == std::string::npos || reply.body.starts_with("err")) mState = Closed;
        else (this->*answered)(reply.body.substr(sign + 1));
    });
}

void cTunnel::Connected(const std::string& session) {
    mSession = session;
    mState = Open;
    Polled(NOTHING);
}

void cTunnel::Polled(const std::string& data) {
    try {
        if (data != NOTHING) mReceived += fromBase64(data);
    } catch (const cGameError&) {                       // who speaks so is no game server
        mState = Closed;
    }
    mPause = ui::App::Current().time.After(PAUSE, [this] { mPoll = Ask("poll", "", &cTunnel::Polled); });
}

ui::Stream::State cTunnel::Turn() {
    if (mState == Open && !mDelivery && !mToSend.empty())
        mDelivery = Ask("data", std::exchange(mToSend, {}), &cTunnel::Delivered);      // one at a time, or they may overtake each other
    return mState;
}
