#pragma once
#include "cSfsRoomClientBase.h"
#include "skirmishRoom.h"
#include "smartfox/cServerPlayerInfo.h"

struct cSkirmishMatch {                                 // that waits for somebody to join it
    enum eVisibility { VISIBILITY_ALL, VISIBILITY_FRIENDS, VISIBILITY_GUILD, VISIBILITY_ALLIES };
    explicit cSkirmishMatch(const cJson& slots)
        : PlayerServerInfo(member(slots, 0)), DeckRuleDefId(asInt(member(slots, 1))), MatchVisibility(asInt(member(slots, 2))) {}
    cServerPlayerInfo PlayerServerInfo;                 // who has opened it
    int DeckRuleDefId, MatchVisibility;
};

// The room in which players arrange skirmishes. After one of them, both are asked whether they want another.
class cSkirmishClient : public cSfsRoomClientBase {
public:
    explicit cSkirmishClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "SkirmishClient", eSkirmishRoomCommands::GROUP, "Skirmish") {}
    enum eRematchChoice { CHOICE_DECLINED, CHOICE_ACCEPTED };
    using cMatches = std::vector<cSkirmishMatch>;

    void SendJoinSkirmishRoom();                        // the callback comes in any case
    void SendLeaveSkirmishRoom();
    cQuestion<const cMatches&, int> SendGetAvailableMatches();
    cQuestion<> SendCreateMatch(int deckRuleDefId, int visibility);
    cQuestion<> SendJoinMatch(int creatorId);
    cQuestion<> SendCancelMatch();
    cQuestion<> SendRematchChoice(eRematchChoice choice);           // also from outside of the room

    cReplyCB<> OnJoinSkirmishRoomCB, OnCreateMatchCB, OnJoinMatchCB, OnCancelMatchCB;
    cReplyCB<const cMatches&, int> OnGetAvailableMatchesCB, OnMatchCreatedCB, OnMatchRemovedCB;    // all open matches, and how many there may be
    cReplyCB<> OnRematchChoiceCB;                       // the server has it
    cReplyCB<int> OnOpponentRematchChoiceCB;

private:
    void HandleRoomJoined(const cSfsRoom&) override { OnJoinSkirmishRoomCB.Call(); }
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    cMatches mCachedMatchList;
    int mCachedMaxMatches = -1;                         // until the server has told
};
