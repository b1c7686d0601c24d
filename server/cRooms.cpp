#include "cRooms.h"
#include "cGameServer.h"

int cRooms::Open(std::string name, std::string group, cSfsObject variables, std::size_t mostPeople) {
    const int id = ++mLastId;
    mRooms[id] = {.Id = id, .Name = std::move(name), .Group = std::move(group), .MostPeople = mostPeople, .Variables = std::move(variables), .People = {}};
    return id;
}

void cRooms::Close(int room) {
    if (const cRoom* place = Find(room))
        for (const int player : place->People) Leave(player, room);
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

void cRooms::Enter(int player, int room) {
    mGame.Store.Afterwards([=, this] {
        const auto found = mRooms.find(room);
        if (found == mRooms.end() || found->second.Has(player) || !mGame.IsOnline(player)) return;
        found->second.People.push_back(player);
        cSfsObject values;
        values.PutText(cSfsMessage::ROOM_NAME, found->second.Name).PutText(cSfsMessage::ROOM_GROUP, found->second.Group)
            .PutInt(cSfsMessage::ROOM_USERS, int(found->second.People.size())).PutObject(cSfsMessage::ROOM_VALUES, found->second.Variables);
        mGame.Send(player, {.Kind = cSfsMessage::JOIN_ROOM, .Room = room, .Data = std::move(values)});
    });
}

void cRooms::Leave(int player, int room) {
    mGame.Store.Afterwards([=, this] {
        const auto found = mRooms.find(room);
        if (found == mRooms.end() || std::erase(found->second.People, player) == 0) return;
        mGame.Send(player, {.Kind = cSfsMessage::LEAVE_ROOM, .Room = room});
        const cRoom left = found->second;               // a feature may close it
        for (const auto& hear : OnLeft) hear(player, left);
    });
}

void cRooms::LeaveAll(int player) {
    for (const auto& [id, room] : std::map(mRooms))
        if (room.Has(player)) Leave(player, id);
}

void cRooms::Set(int room, cSfsObject changed) {
    mGame.Store.Afterwards([=, this, changed = std::move(changed)] {
        const auto found = mRooms.find(room);
        if (found == mRooms.end()) return;
        for (const auto& [key, value] : changed.Entries()) found->second.Variables.Put(key, value);
        for (const int player : std::vector(found->second.People))
            mGame.Send(player, {.Kind = cSfsMessage::ROOM_VARIABLES, .Room = room, .Data = changed});
    });
}

void cRooms::AllowJoining(std::string group, cMayJoin mayJoin) { mOpenGroups[std::move(group)] = std::move(mayJoin); }

bool cRooms::MayJoin(int player, const cRoom& room) const {
    const auto rule = mOpenGroups.find(room.Group);
    return rule != mOpenGroups.end() && room.People.size() < room.MostPeople && rule->second(player, room);
}
