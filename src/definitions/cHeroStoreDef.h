// One hero's place in the store.
#pragma once
#include "json.h"
#include <string>

struct cHeroStoreDef {
    explicit cHeroStoreDef(const cJson& object);
    void RecalculateTimes();                            // the launch stays 0 until the server's time zone is known
    bool IsReleased() const;

    int HeroDefId = 0, Price1 = 0, Price2 = 0;
    bool ShowNewFlag = false;
    bool UnlocksInCampaign = false;                     // not sold: the campaign unlocks the hero
    std::int64_t LaunchDateTimeStamp = 0;               // 0 for none

private:
    std::string mLaunchDateString;
};
