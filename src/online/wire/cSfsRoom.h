// Rooms of the game server and the people in them, as messages describe them.
#pragma once
#include "cSfsMessage.h"

// Values that everybody hears of when they change. A null value removes its variable.
void applySfsVariables(cSfsObject& variables, const cSfsObject& changed);
cSfsObject readSfsVariables(const cSfsArray& list);

struct cSfsUser {
    int Id = -1;                                        // in this session of the server; not the player's id
    std::string Name{};                                 // with which he has logged in
    int Privilege = 1;                                  // 2 for moderators, 3 for administrators
    cSfsObject Variables{};

    cSfsArray Encode() const;
    cSfsArray EncodeVariables() const { return EncodeVariables(Variables); }
    static cSfsArray EncodeVariables(const cSfsObject& variables);
    static cSfsUser Read(cSfsArray fields);
};

struct cSfsRoom {
    int Id = cSfsMessage::NO_ROOM, Users = 0;
    std::string Name{}, Group{};
    cSfsObject Variables{};
    int MostUsers = 0;

    cSfsArray Encode() const;
    static cSfsArray EncodeVariables(const cSfsObject& variables);
    static cSfsRoom Read(cSfsArray fields);
};
