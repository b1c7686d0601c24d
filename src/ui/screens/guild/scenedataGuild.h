#pragma once
#include "frame/scenedataBase.h"

// The scene's memory while a battle, the store or another scene lies over it.
struct scenedataGuild : scenedataBase {
    static constexpr int TAB_INDEX_MAIN = 0, TAB_INDEX_MEMBERS = 1, TAB_INDEX_LEADERBOARD = 2, TAB_INDEX_WAR = 3, TAB_INDEX_LEAGUE = 4,
        TAB_INDEX_ADMIN = 5;
    explicit scenedataGuild(int selectedTabIndex = -1) : scenedataBase(true, true, true, false), SelectedTabIndex(selectedTabIndex) {}

    int SelectedTabIndex;                               // -1: the main tab
    int WarSelectedIndex = -1;                          // of the war that was chosen by hand, -1 for none
    bool CheckForDefendBonus = true;                    // and for the end of a season: once for each opening
};
