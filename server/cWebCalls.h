// The web services: what a client may ask of the server outside a battle.
#pragma once
#include "cServiceResult.h"
#include "cStore.h"
#include <boost/asio/io_context.hpp>
#include <boost/asio/thread_pool.hpp>

class cWebCalls {
public:
    cWebCalls(cStore& store, boost::asio::io_context& loop, std::string siteAddress, int gamePort);

    // Hands over the reply to an encoded call: at once, or after a password has been worked on. `caller` is where the
    // call comes from. Throws cWireError for what is no call.
    using cSend = std::function<void(std::string reply)>;
    void Answer(std::string_view call, const std::string& caller, cSend send);

private:
    struct cCall {
        const cJson& Arguments;
        const std::string& Caller;
        std::size_t Own = 0;                            // where the method's own arguments begin
        const cJson& operator[](std::size_t i) const { return member(Arguments, Own + i); }
    };
    using cReply = std::function<void(const cServiceResult&)>;

    template<class Method> void Open(std::string_view service, std::string_view name, Method method);
    template<class Method> void SignedIn(std::string_view service, std::string_view name, Method method);
    void OfferAccounts();
    void OfferGame();
    void OfferLogs();

    void Login(const cCall& call, cReply reply);
    void Register(const cCall& call, cReply reply);
    template<class Work, class Done> void OnWorker(Work work, Done done);
    cServiceResult Welcome(int player, const std::string& caller);
    std::string NewName();

    cStore& mStore;
    boost::asio::io_context& mLoop;
    const std::string mSiteAddress;
    const int mGamePort;
    std::map<std::string, std::function<void(const cCall&, cReply)>, std::less<>> mMethods;
    boost::asio::thread_pool mWorkers{2};               // passwords are slow to work on, by design
};
