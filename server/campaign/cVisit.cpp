#include "cVisit.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "store/clock.h"
#include <algorithm>

using enum cServerErrors::eError;
using namespace eZoneCampaignParameters;

namespace {
template<class List> auto* find(List& nodes, int map, int node) {
    const auto found = std::ranges::find_if(nodes, [=](const auto& at) { return at.Map == map && at.Node == node; });
    return found == nodes.end() ? nullptr : &*found;
}
// Whoever has reached a place may also go to those before it.
const cWorldMap& openMap(cAccount& account, const cSfsObject& parameters) {
    const int map = parameters.GetInt(MAP_DEF_ID), node = parameters.GetInt(NODE_DEF_ID);
    const auto leadsFrom = [=](const cNodeProgress& reached) {
        const cWorldMapNode* place = reached.Map == map ? nodeAt(map, reached.Node) : nullptr;
        while (place && place->DefId != node) place = place->PreviousNode;
        return bool(place);
    };
    if (std::ranges::none_of(account.Progress, leadsFrom)) throw cRefused{ERROR_NODE_NOT_UNLOCKED};
    cVisit::Open(account, map, node);
    return *cGlobals::GameData->GetWorldMap(map);
}
}

const cWorldMapNode* nodeAt(int map, int node) {
    const cWorldMap* known = cGlobals::GameData->GetWorldMap(map);
    return known ? known->GetNode(node) : nullptr;
}

void putProgress(cSfsObject& reply, const cAccount& account) {
    reply.PutText(PROGRESS_DATA, cJson(account.Progress).dump()).PutInt(MAP_ITEMS_MASK, account.MapItems);
}
void putGains(cSfsObject& reply, const cAccount& account) {
    reply.PutText(CURRENCY_DATA, account.CurrencyData().dump())
        .PutText(MAILBOX_DATA, account.Mail().dump())
        .PutText(CRAFTING_DATA, cJson(account.Crafting).dump());
}
void checkCooldown(std::int64_t end) {
    if (unixTime() < end) throw cRefused{ERROR_NODE_IN_COOLDOWN_PHASE};
}

cVisit::cVisit(cAccount& account, const cSfsObject& parameters)
    : Account(account), Map(openMap(account, parameters)), Node(*Map.GetNode(parameters.GetInt(NODE_DEF_ID))) {}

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
    reply.PutInt(MAP_DEF_ID, Map.DefId).PutInt(NODE_DEF_ID, Node.DefId);
    if (const cNodeState* state = find(Account.Nodes, Map.DefId, Node.DefId)) reply.PutText(MAP_NODE_DATA, cJson(*state).dump());
}

void cVisit::Begin(cAccount& account) {
    const cWorldMap* map = cGlobals::GameData->GetWorldMap(cConstants::INITIAL_CAMPAIGN_ID);
    if (map && !map->GetNodes().empty()) Open(account, map->DefId, map->GetNodes().begin()->first);
}
// The longest that a place can be closed from now on; 0 for one that never is.
static int longestCooldown(const cWorldMapNode& node) {
    const auto hours = [&]<class T>(const T* data) { return data ? data->CooldownHours : 0; };
    const auto* const battle = node.Data<cNodeBattleData>();
    const auto* const challenge = battle && battle->ChallengeData ? &*battle->ChallengeData : nullptr;
    return cConstants::SECONDS_IN_HOUR * std::max({node.Data<cNodeChestData>() ? CHEST_COOLDOWN_HOURS : 0, hours(node.Data<cNodeWellData>()),
        hours(node.Data<cNodeSearchData>()), hours(node.Data<cNodeMerchantData>()), hours(challenge)});
}
void cVisit::ForgiveClock(cAccount& account) {
    for (cNodeState& state : account.Nodes) {
        const cWorldMapNode* const node = nodeAt(state.Map, state.Node);
        if (const int longest = node && !state.Data.empty() ? longestCooldown(*node) : 0)
            state.Data[0] = int(std::min<std::int64_t>(state.Data[0], unixTime() + longest));
    }
}
void cVisit::Open(cAccount& account, int map, int node) {
    if (!find(account.Progress, map, node)) account.Progress.push_back({map, node});
}

void cVisit::Arrive(cAccount& account, int map) {
    const auto leadsThere = [map](const cNodeProgress& place) {
        const cWorldMapNode* node = nodeAt(place.Map, place.Node);
        const auto* travel = node ? node->Data<cNodeTravelData>() : nullptr;
        return travel && travel->MapId == map;
    };
    const auto ferry = std::ranges::find_if(account.Progress, leadsThere);
    if (ferry == account.Progress.end()) return;
    const int pier = nodeAt(ferry->Map, ferry->Node)->Data<cNodeTravelData>()->NodeId;
    for (const auto& [id, node] : cGlobals::GameData->GetWorldMap(map)->GetNodes())
        if (id == pier || !node.PreviousNode) Open(account, map, id);
}

// ------------------------------------------------------------------ arenas
cVisit::cArenaBattles cVisit::ArenaBattles() const {
    for (const auto& [map, node, fought, won] : Account.Towers)
        if (map == Map.DefId && node == Node.DefId) return {fought, won};
    return {};
}

void cVisit::CountArenaBattle(cAccount& account, int ladder, bool isWon) {
    const bool isArena = ladder != cNodeArenaData::ARENA_ID_GUILD_WARS;
    for (const cNodeProgress& place : account.Progress) {
        const cWorldMapNode* node = nodeAt(place.Map, place.Node);
        const auto* tower = node ? node->Data<cNodeArenaData>() : nullptr;
        if (!tower || place.IsCompleted || !(tower->ArenaId == ladder || (isArena && tower->ArenaId == cNodeArenaData::ARENA_ID_ANY))) continue;
        auto count = std::ranges::find_if(account.Towers, [&](const auto& known) { return known[0] == place.Map && known[1] == place.Node; });
        if (count == account.Towers.end()) count = account.Towers.insert(count, std::array{place.Map, place.Node, 0, 0});
        ++(*count)[2];
        (*count)[3] += isWon;
    }
}
