// What players and game server say to each other beside the chat itself. A private line also names its receiver by these keys.
#pragma once

namespace eZoneChatCommands { enum eCommand : char {
    GROUP = 'E', SEND_PRIVATE_MESSAGE = 'a', BAN_PLAYER_FROM_CHAT = 'b', NOTIFY_PRIVATE_MESSAGE_FAILED = 'A', NOTIFY_BAN_CHANGED = 'B'
}; }
namespace eZoneChatParameters { using namespace eZoneChatCommands;
inline constexpr const char *RECEIVER_NAME = "a", *RECEIVER_PLAYER_ID = "b", *MESSAGE = "c", *BAN_USER_NAME = "d", *BAN_TIME = "e", *PLAYER_FLAGS = "f";
}
