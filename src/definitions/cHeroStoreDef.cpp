/*
 * Reads a hero's store entry and tells whether its launch has come. The date is kept as text until
 * RecalculateTimes turns it into a time.
 */
#include "cHeroStoreDef.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "cTimeMgr.h"
#include "json.h"

cHeroStoreDef::cHeroStoreDef(const cJson& object) {
    cRecordReader(object, "cHeroStoreDef")
        .Need("HeroDefId", HeroDefId)
        .Need("Price1", Price1)
        .Need("Price2", Price2)
        .Need("ShowNewFlag", ShowNewFlag)
        .Need("UnlocksInCampaign", UnlocksInCampaign)
        .May("LaunchDate", mLaunchDateString);
}

void cHeroStoreDef::RecalculateTimes() {
    if (!mLaunchDateString.empty()) LaunchDateTimeStamp = cTimeMgr::ParseDate(mLaunchDateString);
}

bool cHeroStoreDef::IsReleased() const {
    // No date, or one not yet worked out, counts as released. The launch moment itself does too.
    return LaunchDateTimeStamp <= 0 || cGlobals::TimeMgr->CurrentTime() >= LaunchDateTimeStamp;
}
