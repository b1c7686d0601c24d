#include "App.h"
#include "cGameError.h"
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
    const std::string goodbye = cSfsMessage{.Kind = cSfsMessage::GOODBYE, .Text = "kick"}.Encode();
    const std::string unknown = cSfsMessage{.Kind = cSfsMessage::eKind(99)}.Encode();
    const std::string incomplete = encodeSfsMessage(cSfsObject().PutByte("k", cSfsMessage::EXTENSION));
    ui::App app;
    std::string told;
    ui::App::onError = [&](std::exception_ptr) { told += "error "; };
    for (const auto& [says, heard] : std::initializer_list<std::pair<std::string, std::string>>{
             {"", "in lost() "}, {goodbye, "in lost(kick) "}, {goodbye.substr(0, goodbye.size() - 1), "in lost() "},
             {"HTTP/1.1 400 Bad Request", "in lost() "}, {"\x7f\xff\xff\xff"s, "in lost() "}, {"\0\0\0\4\0\0\0\1"s, "in lost() "},
             {unknown + goodbye, "in error lost(kick) "}, {incomplete + goodbye, "in error lost(kick) "}}) {
        const cRudeServer server(says);
        cSfsConnection::ConnectionData = {"127.0.0.1", server.Port};
        cSfsConnection connection;
        connection.OnConnectionCB = [&](bool success) {
            told += success ? "in " : "no ";
            connection.SendExtensionRequest("C.p");
        };
        connection.OnConnectionLostCB = [&](const std::string& reason) { told += "lost(" + reason + ") "; };
        told.clear();
        connection.Connect();
        for (int turn = 0; turn < 2000 && told.find("lost") == std::string::npos; ++turn) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            app.Turn(1. / ui::Scheduler::STEPS_A_SECOND);
        }
        EXPECT_EQ(told, heard) << testing::PrintToString(says);
    }
    ui::App::onError = nullptr;
}

}
