#pragma once
#include <string>

namespace ui {

// A connection to a game server that nobody waits for: `Turn` moves what can be moved at the moment.
class Stream {
public:
    enum State { Connecting, Open, Closed };            // closed: it never came about, or has ended
    virtual ~Stream() = default;
    virtual State Turn() = 0;
    void Send(const std::string& bytes) { mToSend += bytes; }
    std::string& Received() { return mReceived; }       // its reader takes away what it has read

protected:
    State mState = Connecting;
    std::string mToSend, mReceived;
};

class TcpStream : public Stream {
public:
    TcpStream(const std::string& host, int port);
    ~TcpStream() override;
    TcpStream(const TcpStream&) = delete;
    State Turn() override;

private:
    void Connect();
    bool Move();                                        // false when the connection has ended
    void *mMulti, *mEasy;
};

}
