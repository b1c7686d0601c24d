#include "cArenaHabit.h"
#include "cGameError.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cLadderClient.h"
#include "smartfox/clients/cZoneLadderClient.h"

static cLadderClient& arena(int ladder) {
    if (cLadderClient* client = cGlobals::ConnectionMgr->GetArenaClient(ladder)) return *client;
    throw cGameError("This arena is closed: " + std::to_string(ladder));
}

cArenaHabit::cArenaHabit(int ladder) : mLadder(ladder) {
    arena(ladder).OnJoinRoomCB = [this](const cSfsRoom&) { arena(mLadder).SendJoinLiveplayPool(); };
}

void cArenaHabit::Begin() {
    cLadderClient& room = arena(mLadder);
    if (room.RoomState() == eRoomState::IN_ROOM) room.SendJoinLiveplayPool();
    else if (room.RoomState() != eRoomState::JOINING_ROOM) cGlobals::ConnectionMgr->ZoneLadderClient.SendJoinLadder(mLadder);
}
