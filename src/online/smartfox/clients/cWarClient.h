#pragma once
#include "cSfsRoomClientBase.h"
#include "smartfox/battleStats.h"

struct cGuildWar {                                      // one of those that the player's guild is in
    int InitiatorGuildId = -1, OpponentGuildId = -1;
};

struct cWarParticipant {
    int PlayerId = -1, NumAttackingWins = 0, NumAttackingLosses = 0;
};

struct cWar {                                           // as its room describes it
    int InitiatorGuildId = -1;
    std::vector<cWarParticipant> InitiatorParticipants, OpponentParticipants;
};

// The room of a guild war. The player's battles in it report their end here.
class cWarClient : public cSfsRoomClientBase {
public:
    explicit cWarClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "WarClient", 'w', "Wars") {}
    std::optional<cWar> War;                            // the last one whose room the player was in

    void SendFinishBattle(int opponentId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats);
    struct cFinishBattleReply { int HonorDelta, Honor, LifetimeHonor, CoinsDelta; cJson Currency; };
    cReplyCB<const cFinishBattleReply&> OnFinishBattleCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void HandleRoomJoined(const cSfsRoom&) override { War.emplace(); }
    void HandleRoomVariablesUpdated(const cSfsRoom& room) override;
};
