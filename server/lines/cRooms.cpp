#include "cRooms.h"
#include "cGameSession.h"

using enum cSfsMessage::eKind;
using enum cSfsMessage::eError;
using namespace eSfsKey;

int cRooms::Open(std::string name, std::string group, cSfsObject variables, std::size_t mostPeople) {
    const int id = ++mLastId;
    mRooms[id] = {.Id = id, .Name = std::move(name), .Group = std::move(group), .MostPeople = mostPeople, .Variables = std::move(variables), .People = {}};
    return id;
}

void cRooms::Close(int room) {
    if (const cRoom* place = Find(room))
        for (const int player : std::vector(place->People)) Leave(player, room);
    mGame.Store.Afterwards([this, room] { mRooms.erase(room); });
}

const cRoom* cRooms::Find(int room) const {
    const auto found = mRooms.find(room);
    return found == mRooms.end() ? nullptr : &found->second;
}
const cRoom* cRooms::Find(std::string_view name) const {
    const auto found = std::ranges::find(mRooms, name, [](const auto& entry) -> const std::string& { return entry.second.Name; });
    return found == mRooms.end() ? nullptr : &found->second;
}
std::vector<const cRoom*> cRooms::OfGroup(std::string_view group) const {
    std::vector<const cRoom*> rooms;
    for (const auto& [id, room] : mRooms)
        if (room.Group == group) rooms.push_back(&room);
    return rooms;
}

std::set<int> cRooms::PeopleAround(int player) const {
    std::set<int> people{player};
    if (const cGameSession* session = mGame.SessionOf(player))
        for (const int room : session->Rooms) people.insert(mRooms.at(room).People.begin(), mRooms.at(room).People.end());
    return people;
}

void cRooms::Enter(int player, int room) {
    mGame.Store.Afterwards([=, this] {
        const auto found = mRooms.find(room);
        cGameSession* session = mGame.SessionOf(player);
        if (found == mRooms.end() || found->second.Has(player) || !session) return;
        cRoom& place = found->second;
        const std::vector<int> others = place.People;
        place.People.push_back(player);
        session->Rooms.push_back(room);
        cSfsArray users;
        for (const int other : place.People)
            if (const cGameSession* here = mGame.SessionOf(other)) users.push_back(here->User.Encode());
        const cSfsRoom joined{room, int(place.People.size()), place.Name, place.Group, place.Variables, int(place.MostPeople)};
        session->Send({JOIN_ROOM, cSfsObject().PutArray(ROOM, joined.Encode()).PutArray(USERS, std::move(users))});
        mGame.SendToAll(others, {USER_ENTERED, cSfsObject().PutInt(ROOM, room).PutArray(USER, session->User.Encode())});
    });
}

void cRooms::Leave(int player, int room) {
    mGame.Store.Afterwards([=, this] {
        const auto found = mRooms.find(room);
        cGameSession* session = mGame.SessionOf(player);
        if (found == mRooms.end() || !session || !found->second.Has(player)) return;
        const std::vector<int> people = found->second.People;
        std::erase(found->second.People, player);
        std::erase(session->Rooms, room);
        const cRoom left = found->second;               // a feature may close it
        mGame.SendToAll(people, {USER_LEFT, cSfsObject().PutInt(ROOM, room).PutInt(USER, session->User.Id)});
        for (const auto& hear : OnLeft) hear(player, left);
    });
}

void cRooms::LeaveAll(int player) {
    if (const cGameSession* session = mGame.SessionOf(player))
        for (const int room : std::vector(session->Rooms)) Leave(player, room);
}

void cRooms::LeaveGroup(int player, std::string_view group) {
    for (const cRoom* room : OfGroup(group))
        if (room->Has(player)) Leave(player, room->Id);
}

void cRooms::SetSilently(int room, cSfsObject changed) {
    mGame.Store.Afterwards([=, this, changed = std::move(changed)] {
        if (const auto found = mRooms.find(room); found != mRooms.end()) applySfsVariables(found->second.Variables, changed);
    });
}
void cRooms::Set(int room, cSfsObject changed) {
    SetSilently(room, changed);
    mGame.Store.Afterwards([=, this, changed = std::move(changed)] {
        const auto found = mRooms.find(room);
        if (found == mRooms.end()) return;
        mGame.SendToAll(found->second.People, {ROOM_VARIABLES, cSfsObject().PutInt(ROOM, room).PutArray(VARIABLES, cSfsRoom::EncodeVariables(changed))});
    });
}

cSfsObject cRooms::Changes(const cSfsObject& told, const cSfsObject& now) {
    cSfsObject changed;
    for (std::size_t i = 0; i < now.Entries().size(); ++i)
        if (const auto& entry = now.Entries()[i]; entry != told.Entries()[i]) changed.Put(entry.Key, entry.Value);
    return changed;
}

void cRooms::AllowJoining(std::string group, cMayJoin mayJoin) { mOpenGroups[std::move(group)] = std::move(mayJoin); }

std::optional<cSfsMessage::eError> cRooms::WhyNot(int player, const cRoom* room) const {
    const auto rule = room ? mOpenGroups.find(room->Group) : mOpenGroups.end();
    if (rule == mOpenGroups.end()) return NO_SUCH_ROOM;
    if (room->Has(player)) return ALREADY_IN_ROOM;
    if (room->People.size() >= room->MostPeople) return ROOM_FULL;
    return rule->second(player, *room) ? std::nullopt : std::optional(ROOM_LOCKED);
}
