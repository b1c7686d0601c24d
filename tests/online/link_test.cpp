#include "../shared/gameServerTalk.h"
#include "App.h"
#include "smartfox/cSfsConnection.h"
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {
using namespace std::string_literals;

// Takes one connection, lets the other speak first, says something, and hangs up.
class cRudeServer {
public:
    explicit cRudeServer(const std::string& says) {
        sockaddr_in place{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof place;
        bind(mListening, reinterpret_cast<sockaddr*>(&place), size);
        getsockname(mListening, reinterpret_cast<sockaddr*>(&place), &size);
        listen(mListening, 1);
        Port = ntohs(place.sin_port);
        mThread = std::jthread([this, says] {
            const int connection = accept(mListening, nullptr, nullptr);
            char heard[1000];
            if (recv(connection, heard, sizeof heard, 0) > 0) send(connection, says.data(), says.size(), MSG_NOSIGNAL);
            close(connection);
        });
    }
    ~cRudeServer() {
        mThread.join();
        close(mListening);
    }
    int Port = 0;

private:
    const int mListening = socket(AF_INET, SOCK_STREAM, 0);
    std::jthread mThread;
};

TEST(GameServerLink, EndsWithWhoeverMakesNoSense) {
    const std::string hello = handshakeReply().Encode(), goodbye = cSfsMessage{cSfsMessage::GOODBYE, cSfsObject().PutByte("dr", 1)}.Encode();
    const std::string unknown = cSfsMessage{cSfsMessage::eKind(999)}.Encode(), incomplete = cSfsMessage{cSfsMessage::TALK}.Encode();
    ui::App app;
    std::string told;
    ui::App::onError = [&](std::exception_ptr) { told += "error "; };
    for (const auto& [says, heard] : std::initializer_list<std::pair<std::string, std::string>>{
             {"", "no "}, {"HTTP/1.1 400 Bad Request", "no "}, {hello, "in lost() "}, {hello + goodbye, "in lost(kick) "},
             {hello + goodbye.substr(0, goodbye.size() - 1), "in lost() "}, {hello + "\x88\x7f\xff\xff\xff"s, "in lost() "},
             {hello + unknown + goodbye, "in lost(kick) "}, {hello + incomplete + goodbye, "in error lost(kick) "}}) {
        const cRudeServer server(says);
        cSfsConnection::ConnectionData.Place = {"127.0.0.1", server.Port};
        cSfsConnection connection;
        connection.OnConnectionCB = [&](bool success) { told += success ? "in " : "no "; };
        connection.OnConnectionLostCB = [&](const std::string& reason) { told += "lost(" + reason + ") "; };
        told.clear();
        connection.Connect();
        for (int turn = 0; turn < 2000 && told.find("lost") == std::string::npos && told.find("no") == std::string::npos; ++turn) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            app.Turn(1. / ui::Scheduler::STEPS_A_SECOND);
        }
        EXPECT_EQ(told, heard) << testing::PrintToString(says);
    }
    ui::App::onError = nullptr;
}

}
