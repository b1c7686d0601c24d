// Music and reminders.
#include "cGameTest.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "frame/cNotificationMgr.h"
#include "frame/cQuorvansAudioMgr.h"

using Device = cGameTest;

TEST_F(Device, MusicEndsOrBeginsAgain) {
    for (const char* track : {"BATTLE_VICTORY", "MAIN_MENU"}) {
        const std::string path = BUILD_DIR "/site/assets/music/" + std::string(track) + ".mp3";
        app().assets->AddAsset(path, readFile(path));
    }
    constexpr double LONGER_THAN_ANY = 600;
    cQuorvansAudioMgr music;
    int ended = 0;
    music.PlayMusic(cQuorvansMusic::BATTLE_VICTORY, [&] {
        ++ended;
        music.PlayMusic(cQuorvansMusic::MAIN_MENU, [&] { ++ended; });
    });
    Pass(LONGER_THAN_ANY);
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(music.IsPlayingMusic());                // a loop, without an end
    constexpr int NONE = 99;
    music.PlayMusic(NONE);
    EXPECT_TRUE(music.IsPlayingMusic());
    music.PlayMusic(cQuorvansMusic::BATTLE_VICTORY);
    Pass(LONGER_THAN_ANY);
    EXPECT_FALSE(music.IsPlayingMusic());
    EXPECT_EQ(ended, 1);
}

TEST_F(Device, RemindersReplaceEachOther) {
    struct cCalendar : iDeviceNotifications {
        explicit cCalendar(std::map<std::string, std::int64_t>& entries) : Entries(entries) {}
        void Schedule(const std::string& code, const std::string&, const std::string&, const std::string&, std::int64_t time) override {
            Entries[code] = time;
        }
        void Cancel(const std::string& code) override { Entries.erase(code); }
        std::map<std::string, std::int64_t>& Entries;
    };
    std::map<std::string, std::int64_t> due;
    using cDue = std::map<std::string, std::int64_t>;
    cNotificationMgr reminders(std::make_unique<cCalendar>(due));
    constexpr int HOUR = 3600;
    reminders.UpdateLadderQuestExpireNotification(NOW);
    reminders.UpdateLadderQuestExpireNotification(NOW + 5);
    reminders.SetGuildWarBattlesLeft(2);
    reminders.UpdateGuildWarsEndingSoonNotification(NOW + 6 * HOUR);
    reminders.DecrementGuildWarBattlesLeft();
    EXPECT_EQ(due, (cDue{{"GUILD_WARS_END_SOON", NOW + 2 * HOUR}, {"LADDER_QUEST_REFRESHED", NOW + 5}}));
    reminders.DecrementGuildWarBattlesLeft();
    EXPECT_FALSE(due.contains("GUILD_WARS_END_SOON"));
    reminders.UpdateGuildWarsEndingSoonNotification(NOW + 6 * HOUR);
    reminders.UpdateGuildWarsEndingSoonNotification(NOW + 3 * HOUR);            // too late to remind of it
    EXPECT_FALSE(due.contains("GUILD_WARS_END_SOON"));
}
