// Something that others want to hear of.
#pragma once
#include <functional>
#include <memory>
#include <vector>

// Letting go of a listener leaves it listening; `Cancel` ends it.
class cListener {
public:
    cListener() = default;
    explicit cListener(std::shared_ptr<bool> isLive) : mIsLive(std::move(isLive)) {}
    void Cancel() {
        if (mIsLive) *mIsLive = false;
        mIsLive.reset();
    }
private:
    std::shared_ptr<bool> mIsLive;
};

template<class... Arguments> class cEvent {
public:
    cListener Listen(std::function<void(Arguments...)> run) {
        auto isLive = std::make_shared<bool>(true);
        mEntries.push_back({isLive, std::move(run)});
        return cListener(isLive);
    }
    // Listeners may come and go meanwhile: new ones hear of the next time, ended ones are skipped.
    void Dispatch(Arguments... arguments) {
        std::erase_if(mEntries, [](const cEntry& entry) { return !*entry.IsLive; });
        for (const cEntry& entry : std::vector<cEntry>(mEntries))
            if (*entry.IsLive) entry.Run(arguments...);
    }
private:
    struct cEntry {
        std::shared_ptr<bool> IsLive;
        std::function<void(Arguments...)> Run;
    };
    std::vector<cEntry> mEntries;
};
