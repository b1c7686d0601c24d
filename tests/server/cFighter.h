// A player in the live battles of Palace Yard, as far as the server sees him.
#pragma once
#include "cGameClient.h"
#include <filesystem>

class cFighter {
public:
    enum eAction : std::int8_t { MOVE_CREATURE = 6, FORFEIT = 7 };
    // The file from which the server makes them when it is started with --players.
    static std::string File(const std::filesystem::path& folder, int count);
    cFighter(const std::string& address, int number);   // in the arena

    int Rating() { return Game.Do("l.a", {}, mArena).GetInt("r"); }     // -1 before his first battle
    void Say(char command, const cSfsObject& data = {}) { Game.Send(cSfsMessage::Request({'g', '.', command}, data, Battle)); }
    cSfsObject Hear(char command);                      // skips whatever comes before it
    void Act(eAction action) { Say('t', cSfsObject().PutByte("a", action).PutByte("b", std::int8_t(Side))); }
    static void Meet(cFighter& one, cFighter& other);   // gives them the first turn in which one of them may act

    cWebClient Web;
    cGameClient Game;
    int Battle = -1, Side = -1, Turn = -1;              // once they have met

private:
    cFighter(const std::string& address, const std::string& email);
    int mArena = -1;
};
