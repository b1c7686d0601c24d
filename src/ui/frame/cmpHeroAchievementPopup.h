#pragma once
#include "cmpSlideOut.h"

// Tells that one of the player's heroes has earned a star, and what it pays.
class cmpHeroAchievementPopup : public cmpSlideOut {
public:
    cmpHeroAchievementPopup(int heroId, int starDefId);
    std::string_view ClassName() const override { return "cmpHeroAchievementPopup"; }

private:
    void Report(std::function<void(const cServiceResult&)> answered) override;
    void OpenScreen() override;

    const int mHeroId, mStarDefId;
};
