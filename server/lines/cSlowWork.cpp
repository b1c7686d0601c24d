#include "cSlowWork.h"
#include <boost/asio/post.hpp>

bool cSlowWork::Add(const cOrigin& origin, std::function<void()> work, std::function<void()> done) {
    const std::string account = origin.Address + ' ' + origin.Account;
    if (mCounts[account] >= MOST_WAITING) return false;
    const cPlace place{mCounts[account]++, mCounts[origin.Address]++, ++mLast};
    mWaiting[place] = {std::move(work), [this, address = origin.Address, account, done = std::move(done)] {
        Forget(account);
        Forget(address);
        done();
    }};
    Begin();
    return true;
}

// One more than there are threads, so that none waits for the loop.
void cSlowWork::Begin() {
    if (mBegun > mThreadCount || mWaiting.empty()) return;
    ++mBegun;
    boost::asio::post(mThreads, [this, job = std::move(mWaiting.extract(mWaiting.begin()).mapped())] {
        job.Work();
        boost::asio::post(mLoop, [this, done = job.Done] {
            --mBegun;
            Begin();
            done();
        });
    });
}
