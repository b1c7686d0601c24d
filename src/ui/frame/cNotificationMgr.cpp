#include "cNotificationMgr.h"
#include "cConstants.h"

void cNotificationMgr::Schedule(const char* code, const char* bodyKey, std::int64_t time) {
    Cancel(code);
    if (mDevice) mDevice->Schedule(code, "VezozudiRED", L(bodyKey), L("notification_view"), time);
}

void cNotificationMgr::UpdateGuildWarsEndingSoonNotification(std::int64_t warEndTime) {
    constexpr int HOURS_BEFORE = 4;
    const std::int64_t time = warEndTime - HOURS_BEFORE * cConstants::SECONDS_IN_HOUR;
    if (time < cGlobals::TimeMgr->CurrentTime()) Cancel(GUILD_WARS_END_SOON);
    else Schedule(GUILD_WARS_END_SOON, "notification_guild_wars_end_soon", time);
}
