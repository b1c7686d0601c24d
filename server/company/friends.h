// Who is whose friend, and who of them is there.
#pragma once
#include "notices.h"

class cFriends {
public:
    cFriends(cGameServer& game, cNotices& notices);
    bool AreFriends(int player, int other) const;

private:
    static constexpr int MOST_FRIENDS = 100;
    std::vector<int> Of(int player) const;
    std::optional<cSfsObject> Ask(const cRequest& request);
    std::optional<cSfsObject> End(const cRequest& request);
    bool IsFull(int player) const { return int(Of(player).size()) >= MOST_FRIENDS; }
    void Join(int player, int other);                   // or a refusal, to the first, when either has no room
    void TellFriends(int player, const cCommandName& command, const cSfsObject& news) const;
    void TellWhoHeIs(int player) const;
    void Came(int player);
    void Gone(int player);

    cGameServer& mGame;
    cNotices& mNotices;
    std::set<int> mPresent;                             // online, or away for a moment only
    std::map<int, cWait> mLeaving;
};
