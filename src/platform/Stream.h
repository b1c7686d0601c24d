#pragma once
#include <string>

namespace ui {

// A connection to a game server that nobody waits for: `Turn` moves what can be moved at the moment.
class Stream {
public:
    enum State { Connecting, Open, Closed };            // closed: it never came about, or has ended
    Stream(const std::string& host, int port);
    ~Stream();
    Stream(const Stream&) = delete;
    State Turn();
    void Send(const std::string& bytes) { mToSend += bytes; }
    std::string& Received() { return mReceived; }       // its reader takes away what it has read

private:
    void Connect();
    bool Move();                                        // false when the connection has ended
    void *mMulti, *mEasy;
    State mState = Connecting;
    std::string mToSend, mReceived;
};

}
