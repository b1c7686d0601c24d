#include "cLobbyHabit.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "smartfox/cConnectionMgr.h"

static cSkirmishClient& lobby() { return cGlobals::ConnectionMgr->SkirmishClient; }

cLobbyHabit::cLobbyHabit(cCompanion& companion, eKind kind) : mCompanion(companion), mKind(kind) {
    lobby().OnErrorCB = [this](int, char) {             // somebody else was faster
        mIsJoining = false;
        mCompanion.App.time.After(.2, [this] { Begin(); });
        return true;
    };
    const auto look = [this](const auto& matches, int) { Look(matches); };
    lobby().OnGetAvailableMatchesCB = look;
    lobby().OnMatchCreatedCB = look;
    lobby().OnJoinSkirmishRoomCB = [this] {
        if (mKind == KEEPS_MATCH_OPEN) lobby().SendCreateMatch(cGlobals::GameData->SkirmishDeckRules.at(0), cSkirmishMatch::VISIBILITY_ALL);
        else lobby().SendGetAvailableMatches();
    };
}

void cLobbyHabit::Begin() {
    mIsJoining = false;
    if (!mCompanion.IsFighting()) lobby().SendJoinSkirmishRoom();
}

void cLobbyHabit::Look(const std::vector<cSkirmishMatch>& matches) {
    if (mKind != JOINS_MATCHES || mIsJoining || mCompanion.IsFighting() || matches.empty()) return;
    mIsJoining = true;
    lobby().SendJoinMatch(matches[std::size_t(cGlobals::AuthPlayerId) % matches.size()].PlayerServerInfo.PlayerId);
}
