#include "cVisit.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "clock.h"
#include <algorithm>

using enum cServerErrors::eError;

namespace {
template<class List> auto* find(List& nodes, int map, int node) {
    const auto found = std::ranges::find_if(nodes, [=](const auto& at) { return at.Map == map && at.Node == node; });
    return found == nodes.end() ? nullptr : &*found;
}
const cWorldMap& openMap(const cAccount& account, const cSfsObject& parameters) {
    const cWorldMap* map = cGlobals::GameData->GetWorldMap(parameters.GetInt(MAP));
    if (map && map->GetNode(parameters.GetInt(NODE)) && find(account.Progress, map->DefId, parameters.GetInt(NODE))) return *map;
    throw cRefused{ERROR_NODE_NOT_UNLOCKED};
}
}

void putProgress(cSfsObject& reply, const cAccount& account) {
    reply.PutText(PROGRESS, cJson(account.Progress).dump()).PutInt(MAP_ITEMS, account.MapItems);
}
void putGains(cSfsObject& reply, const cAccount& account) {
    reply.PutText(CURRENCIES, account.CurrencyData().dump())
        .PutText(MAILBOX, account.Mail().dump())
        .PutText(CRAFTING, cJson(account.Crafting).dump());
}
void checkCooldown(std::int64_t end) {
    if (unixTime() < end) throw cRefused{ERROR_NODE_IN_COOLDOWN_PHASE};
}

cVisit::cVisit(cAccount& account, const cSfsObject& parameters)
    : Account(account), Map(openMap(account, parameters)), Node(*Map.GetNode(parameters.GetInt(NODE))) {}

cNodeProgress& cVisit::Progress() const { return *find(Account.Progress, Map.DefId, Node.DefId); }

cNodeState& cVisit::State(cNodeState::eType type, std::size_t numbers) const {
    cNodeState* state = find(Account.Nodes, Map.DefId, Node.DefId);
    if (!state) state = &Account.Nodes.emplace_back(cNodeState{Map.DefId, Node.DefId});
    state->Type = type;                                 // the definitions may have made another kind of it
    state->Data.resize(numbers);
    return *state;
}

void cVisit::SpendEnergy() const {
    const int cost = Node.EnergyCost(Progress().IsCompleted);
    if (Account.Energy < cost) throw cRefused{ERROR_INSUFFICIENT_ENERGY};
    Account.Energy -= cost;
}

void cVisit::Complete() const {
    Progress().IsCompleted = true;
    for (const int item : Node.GrantsItems) Account.MapItems |= 1 << item;
    if (!Node.CanProgressPastThisNode) return;
    for (const cWorldMapNode* next : Node.NextNodes) Open(Account, Map.DefId, next->DefId);
}

void cVisit::Put(cSfsObject& reply) const {
    reply.PutInt(MAP, Map.DefId).PutInt(NODE, Node.DefId);
    if (const cNodeState* state = find(Account.Nodes, Map.DefId, Node.DefId)) reply.PutText(NODE_STATE, cJson(*state).dump());
}

void cVisit::Begin(cAccount& account) {
    const cWorldMap* map = cGlobals::GameData->GetWorldMap(cConstants::INITIAL_CAMPAIGN_ID);
    if (map && !map->GetNodes().empty()) Open(account, map->DefId, map->GetNodes().begin()->first);
}
void cVisit::Open(cAccount& account, int map, int node) {
    if (!find(account.Progress, map, node)) account.Progress.push_back({map, node});
}
void cVisit::Arrive(cAccount& account, int map) {
    for (std::size_t i = 0; i < account.Progress.size(); ++i) {
        const cWorldMap* from = cGlobals::GameData->GetWorldMap(account.Progress[i].Map);
        const cWorldMapNode* node = from ? from->GetNode(account.Progress[i].Node) : nullptr;
        const auto* travel = node ? node->Data<cNodeTravelData>() : nullptr;
        if (travel && travel->MapId == map) Open(account, map, travel->NodeId);
    }
}
