#include "cSkirmishClient.h"

using namespace eSkirmishRoomParameters;

void cSkirmishClient::SendJoinSkirmishRoom() {
    if (RoomState() == eRoomState::IN_ROOM) OnJoinSkirmishRoomCB.Call();
    else mConnection.SendJoinRoom("Skirmish");
}
void cSkirmishClient::SendLeaveSkirmishRoom() {
    if (RoomState() == eRoomState::IN_ROOM) SendLeaveRoomMessage();
}
auto cSkirmishClient::SendGetAvailableMatches() -> cQuestion<const cMatches&, int> { return Ask(OnGetAvailableMatchesCB, GET_AVAILABLE_MATCHES); }
cQuestion<> cSkirmishClient::SendCreateMatch(int deckRuleDefId, int visibility) {
    return AskAndWait(OnCreateMatchCB, CREATE_MATCH, cSfsObject().PutInt(DECK_RULE_DEF_ID, deckRuleDefId).PutInt(MATCH_VISIBILITY, visibility));
}
cQuestion<> cSkirmishClient::SendJoinMatch(int creatorId) { return Ask(OnJoinMatchCB, JOIN_MATCH, cSfsObject().PutInt(CREATOR_ID, creatorId)); }
cQuestion<> cSkirmishClient::SendCancelMatch() { return AskAndWait(OnCancelMatchCB, CANCEL_MATCH); }
cQuestion<> cSkirmishClient::SendRematchChoice(eRematchChoice choice) { return Ask(OnRematchChoiceCB, REMATCH_CHOICE, cSfsObject().PutInt(CHOICE, choice)); }

void cSkirmishClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case GET_AVAILABLE_MATCHES:
        mCachedMatchList.clear();
        for (const cJson& match : Json(parameters, AVAILABLE_MATCHES)) mCachedMatchList.emplace_back(match);
        mCachedMaxMatches = parameters.GetInt(MAX_MATCHES);
        return OnGetAvailableMatchesCB.Call(mCachedMatchList, mCachedMaxMatches);
    case MATCH_CREATED:
        mCachedMatchList.emplace_back(Json(parameters, MATCH_DATA));
        return OnMatchCreatedCB.Call(mCachedMatchList, mCachedMaxMatches);
    case MATCH_REMOVED:
        std::erase_if(mCachedMatchList, [creator = parameters.GetInt(CREATOR_ID)](const cSkirmishMatch& match) {
            return match.PlayerServerInfo.PlayerId == creator;
        });
        return OnMatchRemovedCB.Call(mCachedMatchList, mCachedMaxMatches);
    case CREATE_MATCH: return OnCreateMatchCB.Call();
    case JOIN_MATCH: return OnJoinMatchCB.Call();
    case CANCEL_MATCH: return OnCancelMatchCB.Call();
    case REMATCH_CHOICE: return OnRematchChoiceCB.Call();
    case OPPONENT_REMATCH_CHOICE: return OnOpponentRematchChoiceCB.Call(parameters.GetInt(CHOICE));
    default: ThrowUnknown(command);
    }
}
