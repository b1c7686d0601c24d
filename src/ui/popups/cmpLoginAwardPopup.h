#pragma once
#include "frame/cmpSlideOut.h"

// What a player finds who has been away for long.
class cmpLoginAwardPopup : public cmpSlideOut {
public:
    cmpLoginAwardPopup(const std::string& kind, int card, int amount);          // "CARD", "COINS" or "GEMS"
    std::string_view ClassName() const override { return "cmpLoginAwardPopup"; }

private:
    void Report(std::function<void(const cServiceResult&)> answered) override { answered({}); }     // the server knows
    void OpenScreen() override;
};
