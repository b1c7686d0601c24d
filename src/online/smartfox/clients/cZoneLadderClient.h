#pragma once
#include "cLadderQuest.h"
#include "cSfsZoneClientBase.h"
#include "ladderRooms.h"
#include <map>

// What concerns the arenas and needs no ladder's room.
class cZoneLadderClient : public cSfsZoneClientBase {
public:
    explicit cZoneLadderClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneLadderClient", eZoneLadderCommands::GROUP) {}
    enum class eZoneLadderState { NORMAL, RETRIEVED_LADDER_LIST };
    eZoneLadderState ZoneLadderState() const { return mState; }

    void SendJoinLadder(int ladder);                    // the answer comes to the ladder's own client: it is in the room
    void SendGetLadderQuests();
    void SendAcceptLadderQuestReward(int slotId);
    void SendGetLadderList();
    void SendADMIN_ResetLadderQuests();                 // throws for a player who is no administrator

    using cQuests = std::map<int, cLadderQuest>;        // by slot
    cQuests LadderQuests;                               // as they came last
    struct cQuestsReply {
        cQuests Quests{};
        std::int64_t CreationTime = 0;
        int Coins = -1, Gems = -1;                      // of former quests, whose reward nobody had collected; -1: none
        cJson Currency{};                               // after that, or null
    };
    cReplyCB<const cQuestsReply&> OnGetLadderQuestsCB;
    cReplyCB<int /*coins*/, int /*gems*/, const cJson& /*currency*/> OnAcceptLadderQuestRewardCB;
    cReplyCB<const cJson&> OnGetLadderListCB;           // [ladder, players, ...] each
    cReplyCB<> OnADMIN_ResetLadderQuests;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void QuestsReceived(const cSfsObject& parameters);
    eZoneLadderState mState = eZoneLadderState::NORMAL;
};
