// Players who meet in guilds, as tests see them over the line.
#pragma once
#include "cGameClient.h"
#include "cServerErrors.h"
#include "cServerProcess.h"
#include "guildRooms.h"
#include <gtest/gtest.h>

using enum cSfsMessage::eKind;
using enum cServerErrors::eError;

// A new guild is at war within a second, except towards the end of a round.
inline const std::vector<std::string> IN_PEACE{"--time", "2027-02-08 12:10:30"}, AT_WAR{"--time", "2027-02-08 12:00:10"};

inline cSfsObject number(const char* key, int value) { return cSfsObject().PutInt(key, value); }
inline cSfsObject text(const char* key, const std::string& value) { return cSfsObject().PutText(key, value); }
inline cSfsObject flag(const char* key, bool value) { return cSfsObject().PutBool(key, value); }

// Somebody who is in a guild, and what he hears of it.
struct cGuildPlayer {
    cGuildPlayer(const cServerProcess& server, const std::string& email, bool isKnown = false)
        : Web(server.Address()), Name(asText((isKnown ? Web.Login(email) : Web.Register(email))["displayName"])), Game(Web), Id(Web.Player) {
        const cSfsMessage welcome = Game.Login();
        Guild = welcome.Data.GetInt("a");
        Honour = welcome.Data.GetInt("i");
        User = Game.Next(USER_VARIABLES).GetInt("u");
    }
    void Send(const std::string& command, const cSfsObject& parameters = {}) {
        Game.Send(cSfsMessage::Request(command, parameters, command[0] == 'w' ? mWarRoom : int(cSfsMessage::NO_ROOM)));
    }
    cSfsObject Do(const std::string& command, const cSfsObject& parameters = {}) {
        Send(command, parameters);
        return Answer(command);
    }
    cSfsObject Answer(const std::string& command) {     // all that comes before it is noted
        for (;;) {
            const cSfsMessage message = Game.Next();
            if (message.Kind == COMMAND && message.Data.GetText("c") == command) return message.Data.GetObject("p");
            Note(message);
        }
    }
    int Error(const std::string& command, const cSfsObject& parameters = {}) { return errorIn(Do(command, parameters)); }
    cJson Ask(const std::string& command, const char* key, const cSfsObject& parameters = {}) { return cJson::parse(Do(command, parameters).GetText(key)); }

    // What he has heard of guilds since the last time: "in", "out", names of variables, pushes.
    std::string Hears() {
        Game.Send({PING});
        for (;;) {
            const cSfsMessage message = Game.Next();
            if (message.Kind == PING) return std::exchange(mHeard, "");
            Note(message);
        }
    }
    void Enter() {
        Game.Send(cSfsMessage::Request("B.k"));
        Hears();
    }
    int Found(const std::string& name, bool paysGems = false) { return Error("B.g", text("c", name).PutBool("j", paysGems)); }

    int Coins() { return asInt(Web.Do("SetPlayerData", {cJson::array({"name"}), nullptr}).at("currencyData").at(0)); }

    cJson Seen(const char* variable) const { return cJson::parse(Variables.GetText(variable)); }
    std::string Members() const {                       // "3:0 7:3": ids and ranks
        std::string all;
        const cJson slots = Seen("b");
        for (const cJson& member : slots[0]) all += (all.empty() ? "" : " ") + member[0][0].dump() + ":" + member[1].dump();
        return all;
    }
    std::string News() const {
        std::string all;
        for (const cJson& news : Seen("f")) all += (all.empty() ? "" : " ") + news[1].dump();
        return all;
    }
    std::string Letters() {
        std::string all;
        for (const cJson& letter : Ask("C.m", "d")) all += (all.empty() ? "" : " ") + letter[1].dump();
        return all;
    }

    cWebClient Web;
    std::string Name;
    cGameClient Game;
    int Id, Guild = 0, Honour = 0, User = 0, Icon = 0;              // the icon that others see beside what he says
    cSfsObject Variables, War;                          // of his guild's room, and of the war's where he was last

private:
    void Note(const cSfsMessage& message) {
        const auto hear = [this](const std::string& what) { mHeard += (mHeard.empty() ? "" : " ") + what; };
        if (message.Kind == JOIN_ROOM) {
            const cSfsRoom room = cSfsRoom::Read(message.Data.GetArray("r"));
            if (room.Group == "Wars") {
                mWarRoom = room.Id;
                War = room.Variables;
                hear("war");
            }
            if (room.Group != "Guilds") return;
            mRoom = room.Id;
            Variables = room.Variables;
            hear("in");
        } else if (message.Kind == ROOM_VARIABLES && message.Data.GetInt("r") == mRoom) {
            const cSfsObject changed = readSfsVariables(message.Data.GetArray("vl"));
            applySfsVariables(Variables, changed);
            std::string names;
            for (const auto& entry : changed.Entries()) names += entry.Key;
            hear(names);
        } else if (message.Kind == ROOM_VARIABLES && message.Data.GetInt("r") == mWarRoom) applySfsVariables(War, readSfsVariables(message.Data.GetArray("vl")));
        else if (message.Kind == USER_LEFT && message.Data.GetInt("r") == mRoom && message.Data.GetInt("u") == User) hear("out");
        else if (message.Kind == USER_LEFT && message.Data.GetInt("r") == mWarRoom && message.Data.GetInt("u") == User) hear("peace");
        else if (message.Kind == COMMAND) hear(message.Data.GetText("c"));
        else if (message.Kind == USER_VARIABLES && message.Data.GetInt("u") == User)
            Icon = readSfsVariables(message.Data.GetArray("vl")).GetInt("ChatIcon");
    }
    std::string mHeard;
    int mRoom = -1, mWarRoom = -1;
};

inline std::string member(const cGuildPlayer& player, int rank) { return std::to_string(player.Id) + ":" + std::to_string(rank); }

// Lets somebody in as an application would.
inline void admit(cGuildPlayer& leader, cGuildPlayer& player) {
    ASSERT_EQ(player.Error("B.b", number("b", leader.Variables.GetInt("a"))), 0);
    ASSERT_EQ(leader.Error("h.f", number("e", asInt(leader.Ask("h.e", "g").back()[0])).PutBool("f", true)), 0);
    player.Enter();
    leader.Hears();
}
