// What client and game server say to each other: one kind of message for a request, its reply and what comes unasked.
#pragma once
#include "cSfsObject.h"

struct cSfsMessage {
    enum eKind : std::int8_t {
        //                 from the client                           from the server
        LOGIN,          // Text: player id; Data: LOGIN_*            Data: the reply's values
        LOGIN_ERROR,    //                                           Text: why; Data: ERROR_CODE
        EXTENSION,      // Text: command; Data: its parameters       the same
        JOIN_ROOM,      // Text: the room's name                     Data: ROOM_*; Room: its id
        JOIN_ERROR,     //                                           Text: why
        LEAVE_ROOM,     // Room                                      Room: which the player has left
        ROOM_VARIABLES, //                                           Room; Data: those that changed
        PUBLIC_MESSAGE, // Room; Text                                Room; Text; Data: the sender's variables
        PRIVATE_MESSAGE,//                                           Text; Data: the sender's variables
        ADMIN_MESSAGE,  //                                           Text
        GOODBYE,        //                                           Text: "ban", "idle", "kick" or "manual"; then it hangs up
    };
    static constexpr int NO_ROOM = -1;                  // of a command to the zone
    static constexpr const char *LOGIN_TOKEN = "token", *LOGIN_ZONE = "zone", *LOGIN_PARAMETERS = "parameters";
    static constexpr const char* ERROR_CODE = "code";
    static constexpr const char *ROOM_NAME = "name", *ROOM_GROUP = "group", *ROOM_USERS = "users", *ROOM_VALUES = "variables";

    eKind Kind = EXTENSION;
    std::string Text{};
    int Room = NO_ROOM;
    cSfsObject Data{};

    std::string Encode() const {
        cSfsObject message;
        message.PutByte("k", Kind).PutText("t", Text).PutInt("r", Room).PutObject("d", Data);
        return encodeSfsMessage(message);
    }
    static cSfsMessage Read(const cSfsObject& message) {            // throws when something is missing
        return {eKind(message.GetInt("k")), message.GetText("t"), message.GetInt("r"), message.GetObject("d")};
    }
};
