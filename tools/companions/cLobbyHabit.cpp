#include "cLobbyHabit.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cSkirmishClient.h"
#include "texts.h"

static cSkirmishClient& lobby() { return cGlobals::ConnectionMgr->SkirmishClient; }

cLobbyHabit::cLobbyHabit(cCompanion& companion, eKind kind, std::set<std::string> strangers, double patience)
    : mCompanion(companion), mKind(kind), mStrangers(std::move(strangers)), mPatience(patience) {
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
    std::vector<int> creators;
    for (const cSkirmishMatch& match : matches)
        if (!mStrangers.contains(toLower(match.PlayerServerInfo.PlayerName))) creators.push_back(match.PlayerServerInfo.PlayerId);
    if (mKind != JOINS_MATCHES || mIsJoining || mCompanion.IsFighting() || creators.empty()) return;
    mIsJoining = true;
    const int creator = creators[std::size_t(cGlobals::AuthPlayerId) % creators.size()];
    mCompanion.App.time.After(mPatience, [creator] { lobby().SendJoinMatch(creator); });
}
