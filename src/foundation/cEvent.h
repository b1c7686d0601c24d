// Something that others want to hear of.
#pragma once
#include <functional>
#include <memory>
#include <vector>

// Whoever keeps it hears of the event; letting go of it ends that.
using cListener = std::shared_ptr<const void>;

template<class... Arguments> class cEvent {
    using cRun = std::function<void(Arguments...)>;
public:
    [[nodiscard]] cListener Listen(cRun run) {
        auto listener = std::make_shared<cRun>(std::move(run));
        mListeners.push_back(listener);
        return listener;
    }
    // Listeners may come and go meanwhile: new ones hear of the next time, ended ones are skipped.
    void Dispatch(Arguments... arguments) {
        std::erase_if(mListeners, [](const auto& listener) { return listener.expired(); });
        for (const auto& listener : std::vector(mListeners))
            if (const auto run = listener.lock()) (*run)(arguments...);
    }
private:
    std::vector<std::weak_ptr<cRun>> mListeners;
};
