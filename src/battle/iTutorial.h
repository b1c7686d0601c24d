// What a battle asks of the tutorial that may run around it.
#pragma once

class iTutorial {
public:
    virtual ~iTutorial() = default;
    virtual bool IsTutorialInProgress() const = 0;
    virtual void ActionComplete() = 0;                   // what the tutorial waited for has happened
};
