// What players and game server say to each other about friends: those in the game, and those whom players have on a portal.
#pragma once

namespace eZoneFriendCommands { enum eCommand : char {
    GROUP = 'D', SEND_FRIEND_REQUEST = 'a', SEND_UNFRIEND_REQUEST = 'b', NOTIFY_FRIEND_ADDED = 'A', NOTIFY_FRIEND_REMOVED = 'B',
    NOTIFY_FRIEND_DATA_CHANGED = 'C', NOTIFY_FRIEND_ONLINE_STATE_CHANGED = 'D'
}; }
namespace eZoneFriendParameters { using namespace eZoneFriendCommands;
inline constexpr const char *FRIEND_INFO = "a", *FRIEND_ONLINE_STATUS = "b", *FRIEND_ID = "c";
}

namespace eZoneSocialCommands { enum eCommand : char {
    GROUP = 'I', GET_SOCIAL_FRIEND_INFO = 'a', GET_SOCIAL_FRIEND_STARS = 'b', GET_SOCIAL_FRIEND_PVP_RATINGS = 'c', CACHE_IPAD_FRIEND_INVITES = 'd',
    PROCESS_QUEUED_APP_FRIEND_REQUESTS = 'e'
}; }
namespace eZoneSocialParameters { using namespace eZoneSocialCommands;
inline constexpr const char *PORTAL_FRIEND_IDS = "a", *PORTAL = "b", *FRIEND_DATA = "c", *FRIEND_PLAYER_IDS = "d", *FRIEND_STARS = "e",
    *FRIEND_PVP_RATINGS = "f", *IPAD_FACEBOOK_REQUEST_ID = "g", *IPAD_FACEBOOK_ID = "h";
}
