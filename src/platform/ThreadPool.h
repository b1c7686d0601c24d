#pragma once
#include <functional>
#include <memory>

namespace ui {

class ThreadPool {
public:
    explicit ThreadPool(int threads);                   // the caller's own counts as one
    ~ThreadPool();
    int Threads() const { return mThreads; }
    void Run(int jobs, const std::function<void(int)>& job);            // returns when all are done; throws what one has thrown
private:
    struct State;
    const int mThreads;
    std::unique_ptr<State> mState;
};

}
