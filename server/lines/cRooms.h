// Where players are together: the chat, a battle, a guild. A room has variables that all within it know, and people; a player
// can be in several. Whoever changes something here says it within a change of the store or outside of one: it happens, and is
// told, once that change is on the disk.
#pragma once
#include "cSfsMessage.h"
#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

class cGameServer;

struct cRoom {
    int Id = 0;
    std::string Name, Group;                            // the group says which of the client's parts deals with it
    std::size_t MostPeople = 0;
    cSfsObject Variables;                               // each keeps its type
    std::vector<int> People;                            // in the order in which they came
    bool Has(int player) const { return std::ranges::find(People, player) != People.end(); }
};

class cRooms {
public:
    static constexpr std::size_t ANY_NUMBER = 1000;
    explicit cRooms(cGameServer& game) : mGame(game) {}

    int Open(std::string name, std::string group, cSfsObject variables = {}, std::size_t mostPeople = ANY_NUMBER);   // at once; its id
    void Close(int room);                               // everybody leaves first
    const cRoom* Find(int room) const;                  // none where there is no such room any more
    const cRoom* Find(std::string_view name) const;
    std::vector<const cRoom*> OfGroup(std::string_view group) const;

    std::set<int> PeopleAround(int player) const;       // everybody who is in a room with him, and he himself

    void Enter(int player, int room);                   // brings him its variables and people; nothing for who is away or in it
    void Leave(int player, int room);
    void LeaveAll(int player);
    void LeaveGroup(int player, std::string_view group);            // its rooms
    void Set(int room, cSfsObject changed);             // variables; those inside hear of them. A null value removes one
    void SetSilently(int room, cSfsObject changed);     // for whoever enters next

    // Of variables that are always the same ones: those that somebody does not know yet.
    static cSfsObject Changes(const cSfsObject& told, const cSfsObject& now);

    // Rooms that players may join by themselves, by their names.
    using cMayJoin = std::function<bool(int player, const cRoom& room)>;
    void AllowJoining(std::string group, cMayJoin mayJoin = [](int, const cRoom&) { return true; });
    std::optional<cSfsMessage::eError> WhyNot(int player, const cRoom* room) const;

    // Features hear of everybody who has left a room, whatever the reason. `room` still has its variables.
    std::vector<std::function<void(int player, const cRoom& room)>> OnLeft;

private:
    cGameServer& mGame;
    std::map<int, cRoom> mRooms;
    std::map<std::string, cMayJoin, std::less<>> mOpenGroups;
    int mLastId = 0;
};
