// What takes long, on threads of its own. Whoever has much of it keeps nobody waiting but himself: next comes what has the least before
// it of the same account, then of the same address.
#pragma once
#include <algorithm>
#include <boost/asio/io_context.hpp>
#include <boost/asio/thread_pool.hpp>
#include <functional>
#include <map>
#include <string>
#include <thread>

class cSlowWork {
public:
    explicit cSlowWork(boost::asio::io_context& loop) : mLoop(loop) {}
    struct cOrigin {
        std::string Address, Account{};                 // none yet: all newcomers from there are one
    };
    // Calls `work` on another thread, then `done` on this one. False where too much is waiting for that account already.
    bool Add(const cOrigin& origin, std::function<void()> work, std::function<void()> done);

private:
    static constexpr int MOST_WAITING = 300;            // the last one gets his answer before his patience ends
    struct cPlace {
        int OfAccount, OfAddress;
        std::uint64_t Number;
        auto operator<=>(const cPlace&) const = default;
    };
    struct cJob { std::function<void()> Work, Done; };
    void Begin();
    void Forget(const std::string& origin) {
        if (--mCounts[origin] == 0) mCounts.erase(origin);
    }

    boost::asio::io_context& mLoop;
    std::map<cPlace, cJob> mWaiting;
    std::map<std::string, int> mCounts;                 // of what is not done yet, by address, and by account there
    std::uint64_t mLast = 0;
    int mBegun = 0;
    const int mThreadCount = std::max(2, int(std::thread::hardware_concurrency()) / 2);         // the other cores are for the game
    boost::asio::thread_pool mThreads{std::size_t(mThreadCount)};
};
