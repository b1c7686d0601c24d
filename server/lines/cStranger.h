// The place of a connection on which nobody has signed in yet. Together they take half of the files that the machine allows: then the one
// that has said nothing for longest must go, and there is always room for the next.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <sys/resource.h>

class cStranger {
public:
    explicit cStranger(std::function<void()> hangUp) : mNumber(++Newest) {
        HangUps.emplace(mNumber, std::move(hangUp));
        rlimit files{};
        getrlimit(RLIMIT_NOFILE, &files);
        if (HangUps.size() > files.rlim_cur / 2) HangUps.extract(HangUps.begin()).mapped()();
    }
    cStranger(const cStranger&) = delete;
    ~cStranger() { HangUps.erase(mNumber); }

private:
    static inline std::map<std::uint64_t, std::function<void()>> HangUps;       // the oldest first
    static inline std::uint64_t Newest = 0;
    const std::uint64_t mNumber;
};
