#pragma once
#include "cAchievementDef.h"
#include "cmpSlideOut.h"

// Tells that the player has reached one of the account's goals, and what it pays.
class cmpAchievementPopup : public cmpSlideOut {
public:
    explicit cmpAchievementPopup(const cAchievementDef& goal);
    std::string_view ClassName() const override { return "cmpAchievementPopup"; }

private:
    void Report(std::function<void(const cServiceResult&)> answered) override;
    void OpenScreen() override;

    const int mAchievementId;
};
