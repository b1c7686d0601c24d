#include "cZoneLadderClient.h"
#include "cDefDataMgr.h"
#include "cLadderClient.h"
#include "cPlayerDataMgr.h"
#include "smartfox/cConnectionMgr.h"

using namespace eZoneLadderParameters;

void cZoneLadderClient::SendJoinLadder(int ladder) {
    static constexpr const char* LESSON = "BeginnerArenaTutorial";
    cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    if (!player.IsTutorialSequenceCompleted(LESSON)) {
        player.MarkTutorialSequenceCompleted(LESSON);
        player.SavePlayerData();
    }
    cLadderClient* room = cGlobals::ConnectionMgr->GetArenaClient(ladder);
    if (!room) throw cGameError("There is no such arena", {{"ladder", ladder}});
    room->StartJoiningRoom();
    Send(JOIN_LADDER_ROOM, cSfsObject().PutInt(LADDER_ID, ladder));
}

auto cZoneLadderClient::SendGetLadderQuests() -> cQuestion<const cQuestsReply&> {
    constexpr int FOR_EVER = -1;
    cJson heroes = cJson::array();
    for (const auto& [id, hero] : cGlobals::GameData->HeroDefs())
        if (hero->Enabled && !hero->IsMob && cGlobals::PlayerDataMgr->GetHeroUnlockedExpireTime(id) == FOR_EVER) heroes.push_back(id);
    return Ask(OnGetLadderQuestsCB, GET_LADDER_QUESTS, cSfsObject().PutText(OWNED_HEROES, heroes.dump()));
}

cQuestion<int, int, const cJson&> cZoneLadderClient::SendAcceptLadderQuestReward(int slotId) {
    return AskAndWait(OnAcceptLadderQuestRewardCB, ACCEPT_LADDER_QUEST_REWARD, cSfsObject().PutInt(SLOT_ID, slotId));
}
cQuestion<const cJson&> cZoneLadderClient::SendGetLadderList() { return Ask(OnGetLadderListCB, GET_LADDER_LIST); }
void cZoneLadderClient::SendADMIN_ResetLadderQuests() { SendAsAdmin(ADMIN_RESET_LADDER_QUESTS, "SendADMIN_ResetLadderQuests"); }

void cZoneLadderClient::QuestsReceived(const cSfsObject& parameters) {
    cQuestsReply reply{.CreationTime = parameters.GetInt(CREATION_TIME)};
    for (const cJson& pair : Json(parameters, LADDER_QUESTS)) reply.Quests.emplace(asInt(member(pair, 0)), cLadderQuest(member(pair, 1)));
    if (parameters.Has(CURRENCY_DATA)) {
        reply.Coins = parameters.GetInt(COINS_REWARDED);
        reply.Gems = parameters.GetInt(GEMS_REWARDED);
        reply.Currency = Json(parameters, CURRENCY_DATA);
    }
    LadderQuests = reply.Quests;
    OnGetLadderQuestsCB.Call(reply);
}

void cZoneLadderClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case GET_LADDER_QUESTS: return QuestsReceived(parameters);
    case ACCEPT_LADDER_QUEST_REWARD:
        return OnAcceptLadderQuestRewardCB.Call(parameters.GetInt(COINS_REWARDED), parameters.GetInt(GEMS_REWARDED), Json(parameters, CURRENCY_DATA));
    case GET_LADDER_LIST: {
        const cJson list = JsonOrNull(parameters, LADDER_LIST);
        if (!list.is_null()) mState = eZoneLadderState::RETRIEVED_LADDER_LIST;
        return OnGetLadderListCB.Call(list.is_null() ? cJson::array() : list);
    }
    case ADMIN_RESET_LADDER_QUESTS: return OnADMIN_ResetLadderQuests.Call();
    default: ThrowUnknown(command);
    }
}
