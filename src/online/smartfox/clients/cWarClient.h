#pragma once
#include "cSfsRoomClientBase.h"
#include "guildRooms.h"
#include "battleStats.h"
#include "smartfox/guild/cGuildWar.h"

struct cWar {                                           // as its room describes it
    struct cSide {
        int GuildId = -1;
        cGuildInfo GuildInfo{cJson{-1, "", 0, 0, 0}};
        int NumWins = 0, NumLosses = 0, Ranking = 0, NumPlayers = 0;
        cWarParticipants Participants;                  // who has won most attacks comes first
    } Initiator, Opponent;
    std::int64_t InitiatedTimestamp = 0;
};

// The room of a guild war. The player's battles in it start here, and report their end.
class cWarClient : public cSfsRoomClientBase {
public:
    explicit cWarClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "WarClient", eWarRoomCommands::GROUP, "Wars") {}
    std::optional<cWar> War;                            // the last one whose room the player was in

    auto SendStartBattle() { return AskAndWait(OnStartBattleCB, eWarRoomCommands::START_BATTLE); }
    struct cDefender { int Id; std::string Name; cJson PlayerData; cServerPlayerInfo Info; };
    cReplyCB<const cDefender&> OnStartBattleCB;

    struct cFinishBattleReply { int HonorDelta, Honor, LifetimeHonor, CoinsDelta; cJson Currency; };
    cQuestion<const cFinishBattleReply&> SendFinishBattle(int opponentId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats);
    cReplyCB<const cFinishBattleReply&> OnFinishBattleCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void HandleRoomJoined(const cSfsRoom&) override { War.emplace(); }
    void HandleRoomVariablesUpdated(const cSfsRoom& room) override;
};
