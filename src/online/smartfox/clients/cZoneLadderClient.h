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
    cQuestion<const cJson&> SendGetLadderList();
    cReplyCB<const cJson&> OnGetLadderListCB;           // [ladder, players, ...] each

    using cQuests = std::map<int, cLadderQuest>;        // by slot
    cQuests LadderQuests;                               // as they came last
    struct cQuestsReply {
        cQuests Quests{};
        std::int64_t CreationTime = 0;
        int Coins = -1, Gems = -1;                      // of former quests, whose reward nobody had collected; -1: none
        cJson Currency{};                               // after that, or null
    };
    cQuestion<const cQuestsReply&> SendGetLadderQuests();
    cReplyCB<const cQuestsReply&> OnGetLadderQuestsCB;
    cQuestion<int, int, const cJson&> SendAcceptLadderQuestReward(int slotId);
    cReplyCB<int /*coins*/, int /*gems*/, const cJson& /*currency*/> OnAcceptLadderQuestRewardCB;
    void SendADMIN_ResetLadderQuests();                 // throws for a player who is no administrator
    cReplyCB<> OnADMIN_ResetLadderQuests;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void QuestsReceived(const cSfsObject& parameters);
    eZoneLadderState mState = eZoneLadderState::NORMAL;
};
