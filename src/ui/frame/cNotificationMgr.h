#pragma once
#include "cTimeMgr.h"
#include "texts.h"
#include <memory>

// The device's reminders while the game is not running. A new one takes the place of the one with its code.
class iDeviceNotifications {
public:
    virtual ~iDeviceNotifications() = default;
    virtual void Schedule(const std::string& code, const std::string& title, const std::string& body, const std::string& action,
                          std::int64_t time) = 0;
    virtual void Cancel(const std::string& code) = 0;
};

// What the game reminds of. On a device without notifications nothing happens.
class cNotificationMgr {
public:
    explicit cNotificationMgr(std::unique_ptr<iDeviceNotifications> device = nullptr) : mDevice(std::move(device)) {}

    void UpdateEnergyRefillNotification(std::int64_t time) { Schedule(ENERGY_REFILLED, "notification_energy_refilled", time); }
    void CancelEnergyRefillNotification() { Cancel(ENERGY_REFILLED); }
    void UpdateLadderQuestExpireNotification(std::int64_t time) {
        Schedule("LADDER_QUEST_REFRESHED", "notification_ladder_new_ladder_quests", time);
    }
    void UpdateGuildWarsEndingSoonNotification(std::int64_t warEndTime);
    void CancelGuildWarsEndingSoonNotification() { Cancel(GUILD_WARS_END_SOON); }
    void SetGuildWarBattlesLeft(int count) { mGuildWarBattlesLeft = count; }
    void DecrementGuildWarBattlesLeft() {
        if (--mGuildWarBattlesLeft <= 0) CancelGuildWarsEndingSoonNotification();
    }

private:
    static constexpr const char *ENERGY_REFILLED = "ENERGY_REFILLED", *GUILD_WARS_END_SOON = "GUILD_WARS_END_SOON";
    void Schedule(const char* code, const char* bodyKey, std::int64_t time);
    void Cancel(const char* code) { if (mDevice) mDevice->Cancel(code); }
    const std::unique_ptr<iDeviceNotifications> mDevice;
    int mGuildWarBattlesLeft = 0;
};
