// One client's connection to the game server. It lives as long as something is read, written or waited for on it.
#pragma once
#include "cGameServer.h"
#include <boost/asio/steady_timer.hpp>
#include <deque>

class cGameSession : public std::enable_shared_from_this<cGameSession> {
public:
    cGameSession(boost::asio::ip::tcp::socket socket, cGameServer& server);
    void Start();
    void Send(const cSfsMessage& message);
    void SayGoodbye(const std::string& reason);
    const cSfsObject& UserVariables() const { return mUserVariables; }
    void ChangeUserVariables(const cSfsObject& changed);

private:
    static constexpr std::size_t MOST_UNSENT = 16 << 20;    // whoever reads so slowly is gone

    void Read();
    void Receive(std::string_view bytes);
    void Handle(const cSfsMessage& message);
    void Login(const cSfsMessage& message);
    void Welcome(const cAccount& account);
    void Refuse(int code, const std::string& why);
    void RunCommand(const cSfsMessage& message);
    void JoinRoom(const std::string& name);
    void Talk(int room, const std::string& text);
    void Write();
    void WaitForSilence();
    void Leave();
    void HangUp();

    boost::asio::ip::tcp::socket mSocket;
    boost::asio::steady_timer mSilence;
    cGameServer& mServer;
    cSfsReceiver mReceiver;
    std::array<char, 4096> mBytes{};
    std::deque<std::string> mUnsent;
    std::size_t mUnsentBytes = 0;
    bool mIsLeaving = false;

    int mPlayer = -1;                                   // -1 before the login
    std::int64_t mLoginTime = 0;
    cSfsObject mUserVariables;                          // go with everything that the player says
};
