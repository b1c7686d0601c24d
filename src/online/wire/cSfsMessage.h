// What client and game server say to each other: a SmartFoxServer 2X's binary protocol.
//
// A packet is a byte of flags, its size, and one object that names a controller ("c"), an action ("a") and its values ("p").
// Controller 0 is the server itself, controller 1 the game's own commands. Whoever reads a message ignores values that it does
// not know: a server may send more than these.
#pragma once
#include "cSfsObject.h"

namespace eSfsKey {
inline constexpr const char *LIBRARY = "api", *CLIENT = "cl", *TOKEN = "tk", *COMPRESSION = "ct", *LONGEST_REQUEST = "ms", *ZONE = "zn",
    *USER_NAME = "un", *PASSWORD = "pw", *DATA = "p", *ID = "id", *PRIVILEGE = "pi", *SECONDS_TO_RESUME = "rs", *ROOMS = "rl", *NAME = "n",
    *ROOM = "r", *ROOM_TO_LEAVE = "rl", *USER = "u", *USERS = "ul", *VARIABLES = "vl", *TALK_KIND = "t", *TEXT = "m", *SENDER = "sd",
    *COMMAND_NAME = "c", *REASON = "dr", *ERROR_CODE = "ec", *ERROR_PARAMETERS = "ep";
}

struct cSfsMessage {
    enum eKind : std::int16_t {
        //                       from the client                    from the server
        HANDSHAKE = 0,        // LIBRARY, CLIENT                    TOKEN, COMPRESSION, LONGEST_REQUEST
        LOGIN = 1,            // ZONE, USER_NAME, PASSWORD, DATA    ID, USER_NAME, ZONE, PRIVILEGE, SECONDS_TO_RESUME, ROOMS, DATA; or an error
        JOIN_ROOM = 4,        // NAME or ROOM id, ROOM_TO_LEAVE     ROOM as a list, USERS; or an error
        TALK = 7,             // ROOM, TEXT                         TALK_KIND, TEXT, and ROOM, USER, SENDER, DATA as far as there are any
        ROOM_VARIABLES = 11,  //                                    ROOM, VARIABLES: those that changed
        USER_VARIABLES = 12,  //                                    USER, VARIABLES
        COMMAND = 13,         // COMMAND_NAME, ROOM, DATA           the same; ROOM only if it speaks
        LEAVE_ROOM = 14,      // ROOM
        NO_RETURN = 26,       // before a disconnection: nobody will resume this session
        PING = 29,            // nothing                            the same
        USER_ENTERED = 1000,  //                                    ROOM, USER as a list
        USER_GONE = 1002,     //                                    USER: has left the server
        ROOM_CLOSED = 1003,   //                                    ROOM
        USER_LEFT = 1004,     //                                    ROOM, USER: oneself, too
        GOODBYE = 1005,       //                                    REASON; then the line ends
        NOT_RESUMED = 1006,
        UNKNOWN = -1,
    };
    static constexpr int NO_ROOM = -1;                  // of a command to the zone
    enum eTalk : std::int8_t { PUBLIC, PRIVATE, MODERATOR, ADMINISTRATOR };
    enum eReason : std::int8_t { IDLE, KICK, BAN };
    enum eError : std::int16_t {                        // of a login or a room
        UNKNOWN_ZONE = 1, WRONG_PASSWORD = 3, IS_BANNED = 4, ALREADY_IN_ROOM = 19, ROOM_FULL = 20, NO_SUCH_ROOM = 22, ROOM_LOCKED = 23, WRONG_CLIENT_VERSION = 1000, WRONG_DATA_VERSION = 1001
    };

    eKind Kind = UNKNOWN;
    cSfsObject Data{};

    static cSfsMessage Request(std::string command, cSfsObject parameters = {}, int room = NO_ROOM);
    static cSfsMessage Answer(std::string command, cSfsObject parameters = {}, int room = NO_ROOM);     // also unasked
    int Room() const { return Data.Has(eSfsKey::ROOM) ? Data.GetInt(eSfsKey::ROOM) : NO_ROOM; }

    static constexpr std::size_t NEVER = -1;
    std::string Encode(std::size_t compressAbove = NEVER, std::size_t longest = NEVER) const;       // the packet; throws if it is longer
};

// What a login sends in place of the account's token, which itself never travels this way.
std::string sfsLoginDigest(const std::string& sessionToken, const std::string& loginToken);

// Makes messages of what a line brings, in whatever pieces it comes.
class cSfsReceiver {
public:
    static constexpr std::size_t LONGEST_MESSAGE = 1 << 20;
    explicit cSfsReceiver(std::size_t longest = LONGEST_MESSAGE) : mLongest(longest) {}
    void Add(std::string_view bytes) { mBytes += bytes; }
    std::optional<cSfsMessage> Next();                  // none until the next one is complete; throws cWireError
private:
    const std::size_t mLongest;                         // also when it is unpacked
    std::string mBytes;
    std::size_t mRead = 0;
};
