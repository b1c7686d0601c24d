// What a battle asks of the tutorial that may run around it.
#pragma once
#include <string_view>

class iTutorial {
public:
    virtual ~iTutorial() = default;
    virtual bool IsTutorialInProgress() const = 0;
    virtual std::string_view SequenceName() const = 0;   // of the one in progress
    virtual void ActionComplete() = 0;                   // what the tutorial waited for has happened
};
