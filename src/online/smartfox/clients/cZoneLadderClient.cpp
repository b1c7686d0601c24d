#include "cZoneLadderClient.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"

namespace {
enum eZoneLadderCommands : char { GET_LADDER_QUESTS = 'b' };
namespace eZoneLadderParameters {
constexpr const char *LADDER_QUESTS = "c", *COINS_REWARDED = "e", *GEMS_REWARDED = "f", *CURRENCY_DATA = "g", *CREATION_TIME = "h", *OWNED_HEROES = "i";
}
using namespace eZoneLadderParameters;
}

cLadderQuest::cLadderQuest(const cJson& row)
    : TargetValue(asInt(member(row, 1))), ProgressValue(asInt(member(row, 2))), CoinPool(asInt(member(row, 5))), GemPool(asInt(member(row, 6))),
      IsUnlocked(asFlag(member(row, 8))) {}

void cZoneLadderClient::SendGetLadderQuests() {
    constexpr int FOR_EVER = -1;
    cJson heroes = cJson::array();
    for (const auto& [id, hero] : cGlobals::GameData->HeroDefs())
        if (hero->Enabled && !hero->IsMob && cGlobals::PlayerDataMgr->GetHeroUnlockedExpireTime(id) == FOR_EVER) heroes.push_back(id);
    cSfsObject parameters;
    parameters.PutText(OWNED_HEROES, heroes.dump());
    Send(GET_LADDER_QUESTS, std::move(parameters));
}

void cZoneLadderClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    if (command != GET_LADDER_QUESTS) ThrowUnknown(command);
    cQuestsReply reply{.CreationTime = parameters.GetInt(CREATION_TIME)};
    for (const cJson& pair : Json(parameters, LADDER_QUESTS)) reply.Quests.emplace(asInt(member(pair, 0)), cLadderQuest(member(pair, 1)));
    if (parameters.Has(CURRENCY_DATA)) {
        reply.Coins = parameters.GetInt(COINS_REWARDED);
        reply.Gems = parameters.GetInt(GEMS_REWARDED);
        reply.Currency = Json(parameters, CURRENCY_DATA);
    }
    OnGetLadderQuestsCB.Call(reply);
}
