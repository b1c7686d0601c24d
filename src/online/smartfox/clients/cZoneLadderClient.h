#pragma once
#include "cSfsZoneClientBase.h"
#include <map>

struct cLadderQuest {                                   // of the arenas; the server deals them into slots
    explicit cLadderQuest(const cJson& row);
    bool IsFinished() const { return ProgressValue >= TargetValue && CoinPool == 0 && GemPool == 0; }      // and its reward collected
    int TargetValue, ProgressValue, CoinPool, GemPool;
    bool IsUnlocked;
};

// What concerns the arenas and needs no ladder's room.
class cZoneLadderClient : public cSfsZoneClientBase {
public:
    explicit cZoneLadderClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneLadderClient", 'A') {}

    void SendGetLadderQuests();
    struct cQuestsReply {
        std::map<int, cLadderQuest> Quests{};           // by slot
        std::int64_t CreationTime = 0;
        int Coins = -1, Gems = -1;                      // of former quests, whose reward nobody had collected; -1: none
        cJson Currency{};                               // after that, or null
    };
    cReplyCB<const cQuestsReply&> OnGetLadderQuestsCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};
