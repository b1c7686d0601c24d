#include "App.h"
#include "WebAddress.h"
#include "cGameError.h"
#include "cUtils.h"
#include "webServer.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace ui;

namespace {

struct HttpTest : testing::Test {
    WebServer server;                                   // outlives whoever talks to it
    App app;

    HttpReply Ask(HttpRequest request) {
        std::optional<HttpReply> reply;
        app.http.Send(std::move(request), [&](HttpReply came) { reply = std::move(came); });
        EXPECT_FALSE(reply) << "never within the call";
        while (!reply) {
            app.http.Wait(std::chrono::steady_clock::now() + std::chrono::seconds(1));
            app.Turn(0);
        }
        return *reply;
    }
};

TEST_F(HttpTest, CarriesBytesBothWays) {
    std::string bytes;
    for (int i = 0; i < 3'000'000; ++i) bytes += char(i * 7 + i / 256);
    server.Answer("post", {"ECHO"});
    double progress = 0;
    HttpReply reply = Ask({.url = server.Address() + "post", .method = HttpRequest::Post, .body = bytes, .contentType = "application/x-bytes",
                           .progress = [&](double came) { progress = came; }});
    EXPECT_EQ(reply.error, "");
    EXPECT_TRUE(reply.body == bytes);
    EXPECT_EQ(reply.size, double(bytes.size()));
    EXPECT_LE(progress, double(bytes.size()));

    server.Serve("file", "twelve bytes");
    reply = Ask({.url = server.Address() + "file", .method = HttpRequest::Head});
    EXPECT_EQ(reply.error + reply.body, "");
    EXPECT_EQ(reply.size, 12);
}

TEST_F(HttpTest, WhatFailsSaysWhy) {
    server.Answer("cut", {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this"});
    server.Answer("nonsense", {"Hello there, this is no answer\r\n\r\n"});
    server.Answer("silence", {""});
    server.Serve("long", std::string(5000, 'x'));
    server.Answer("away", {"HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n"});
    server.Answer("round", {"HTTP/1.1 302 Found\r\nLocation: /round\r\nContent-Length: 0\r\n\r\n"});
    for (std::string url : {"missing", "cut", "nonsense", "silence", "long", "away", "round"}) {
        HttpReply reply = Ask({.url = server.Address() + url, .patience = 1, .mostBytes = 4096});
        EXPECT_NE(reply.error, "") << url;
        EXPECT_EQ(reply.error.find("127.0.0.1"), std::string::npos) << "addresses may hold secrets: " << reply.error;
    }
    for (std::string url : {"http://127.0.0.1:1/", "file:///etc/hostname", "ftp://127.0.0.1/", "no address", ""})
        EXPECT_NE(Ask({.url = url}).error, "") << url;
}

TEST_F(HttpTest, ErrorsOfCallbacksStopNobody) {
    server.Serve("a", "a");
    std::string heard;
    App::onError = [&](std::exception_ptr) { heard += "error "; };
    int cancelled = 0;
    app.http.Send({.url = server.Address() + "a"}, [&](HttpReply) -> void {
        app.http.Cancel(cancelled);
        throw cGameError("broken callback");
    });
    cancelled = app.http.Send({.url = server.Address() + "a"}, [&](HttpReply) { heard += "cancelled "; });
    EXPECT_EQ(Ask({.url = server.Address() + "a"}).body, "a");
    App::onError = nullptr;
    EXPECT_EQ(heard, "error ");
}

// The line is kept for the next request, and dies while that is answered. What was bought is not bought again.
TEST(Http, SendsWhatIsPostedOnce) {
    sockaddr_in place{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
    socklen_t size = sizeof place;
    const int listening = socket(AF_INET, SOCK_STREAM, 0);
    bind(listening, reinterpret_cast<sockaddr*>(&place), size);
    getsockname(listening, reinterpret_cast<sockaddr*>(&place), &size);
    listen(listening, 9);
    std::atomic<int> bought = 0;
    std::thread shop([&] {
        std::vector<std::jthread> lines;
        for (int line; (line = accept(listening, nullptr, nullptr)) >= 0;)
            lines.emplace_back([line, &bought] {
                for (char text[999]; const auto count = recv(line, text, sizeof text, 0);) {
                    if (std::string_view(text, std::size_t(count)).ends_with("buy") && ++bought == 1) break;
                    send(line, "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", 38, 0);
                }
                close(line);
            });
    });
    {
        App app;
        for (const char* body : {"look", "buy"}) {
            bool isOver = false;
            app.http.Send({.url = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)), .method = HttpRequest::Post, .body = body},
                          [&](const HttpReply&) { isOver = true; });
            while (!isOver) {
                app.http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(9));
                app.Turn(0);
            }
        }
    }
    shutdown(listening, SHUT_RDWR);
    shop.join();
    close(listening);
    EXPECT_EQ(bought, 1);
}

TEST(WebAddress, KnowsItsHost) {
    const std::pair<const char*, const char*> cases[] = {
        {"https://Pictures.Example.com:8080/a?b=http://other.com/", "pictures.example.com"}, {"http://good.com@evil.com/", "evil.com"},
        {"HTTP://a.b", "a.b"}, {"ftp://a.b/", ""}, {"javascript:alert(1)", ""}, {"www.example.com", ""}, {"--help", ""}, {"", ""}};
    for (const auto& [address, host] : cases) EXPECT_EQ(WebHost(address), host) << address;
}

TEST(WebAddress, OpensInTheBrowserAndNowhereElse) {
    namespace fs = std::filesystem;
    fs::path folder = fs::temp_directory_path() / ("browser" + std::to_string(getpid()));
    fs::create_directories(folder);
    std::ofstream(folder / "xdg-open") << "#!/bin/sh\nprintf '%s|' \"$@\" > '" << (folder / "new").string() << "'\nmv '"
                                       << (folder / "new").string() << "' '" << (folder / "opened").string() << "'\n";
    fs::permissions(folder / "xdg-open", fs::perms::owner_all);
    std::string path = getenv("PATH");
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);

    std::string address = "http://example.com/?a=$(touch%20x);reboot&b='c'";
    OpenWebAddress(address);
    for (int wait = 0; wait < 500 && !fs::exists(folder / "opened"); ++wait) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(readFile(folder / "opened"), address + "|");
    EXPECT_THROW(OpenWebAddress("file:///etc/passwd"), cGameError);
    setenv("PATH", "/nowhere", 1);
    EXPECT_THROW(OpenWebAddress(address), cGameError) << "without a browser";

    setenv("PATH", path.c_str(), 1);
    fs::remove_all(folder);
}

}
