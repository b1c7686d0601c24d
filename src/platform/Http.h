#pragma once
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace ui {

struct HttpRequest {
    enum Method { Get, Post, Head };
    std::string url;                                    // http or https, nothing else is asked
    Method method = Get;
    std::string body = {}, contentType = {};            // of a Post
    std::function<void(double bytes)> progress = {};    // what has arrived so far
    int patience = 30;                                  // seconds without a byte, then it fails
    std::size_t mostBytes = std::size_t{128} << 20;     // a longer answer fails
};

struct HttpReply {
    std::string error;                                  // why it failed, without addresses or what was sent; else empty
    std::string body;
    double size = 0;                                    // as announced, also for a Head; 0 when it was not
    bool isSilence = false;                             // the server took too long
    bool isFinal = false;                               // no use in trying again
};

// Talks to web servers, with any number at once. Every request ends in one reply: in the app's turn, never within `Send`.
class Http {
public:
    using Done = std::function<void(HttpReply)>;
    Http();
    ~Http();
    int Send(HttpRequest, Done);
    void Cancel(int request);                           // then there is no reply
    void Turn();
    void Wait(std::chrono::steady_clock::time_point until);             // or until a reply is in

private:
    struct Transfer;
    bool Receive();                                     // true when a reply has come

    void* mMulti;
    std::map<int, std::shared_ptr<Transfer>> mTransfers;
    int mLast = 0;
};

}
