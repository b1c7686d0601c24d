#pragma once
#include "Http.h"
#include "Scheduler.h"
#include "Stream.h"

// The way to the game server through its HTTP port, for networks that let nothing else pass: what is sent goes in one request
// after another, and the server is asked again and again for what it has to say.
class cTunnel : public ui::Stream {
public:
    cTunnel(const std::string& host, int port);
    ~cTunnel() override;
    State Turn() override;

private:
    using cAnswered = void (cTunnel::*)(const std::string& data);
    ui::HttpRequest Request(const std::string& command, const std::string& data) const;
    int Ask(const std::string& command, const std::string& data, cAnswered answered);
    void Connected(const std::string& session);
    void Polled(const std::string& data);
    void Delivered(const std::string&) { mDelivery = 0; }

    const std::string mAddress;
    std::string mSession = "null";
    int mPoll = 0, mDelivery = 0;                       // the requests that are under way
    ui::Timer mPause;
};
