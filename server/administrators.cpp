#include "administrators.h"
#include "cDefDataMgr.h"
#include "cGameServer.h"
#include "cVisit.h"
#include "survival.h"

namespace {
using enum cServerErrors::eError;
using namespace eZoneCampaignParameters;

// ------------------------------------------------------------------ a player's way over the maps
void resetCampaign(cStore& store, cAccount& account) {
    const cAccount fresh;
    account.Progress = fresh.Progress;
    account.Nodes = fresh.Nodes;
    account.MapItems = fresh.MapItems;
    account.Towers = fresh.Towers;
    cSurvivalBoard(store).Forget(account.Id);
    cVisit::Begin(account);
}

void resetCooldowns(cAccount& account, const cSfsObject&) {
    for (cNodeState& node : account.Nodes)
        if (node.Type != cNodeState::SURVIVAL) node.Data[0] = 0;
}

void completeNode(cAccount& account, const cSfsObject& node) {
    cVisit::Open(account, node.GetInt(MAP_DEF_ID), node.GetInt(NODE_DEF_ID));
    cVisit(account, node).Complete();
}

// ------------------------------------------------------------------ what somebody else has
constexpr const char *PLAYER = "a", *THEIR_MAP = "b", *THEIR_NODE = "c", *WHAT = "d", *ITEM = "e", *THEIR_CRAFTING = "g", *AMOUNT = "h",
    *THEIR_HONOUR = "i", *SECONDS = "l", *WORDS = "p";

void add(int& held, const cSfsObject& parameters) {
    const std::int64_t sum = std::int64_t(held) + parameters.GetInt(AMOUNT);
    held = int(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max()));
}
void add(std::map<int, int>& held, const cSfsObject& parameters, bool isKnown) {
    if (!isKnown) throw cRefused{ERROR_INVALID_AMOUNT};
    add(held[parameters.GetInt(ITEM)], parameters);
}
void addStones(cAccount& account, const cSfsObject& parameters) {
    add(account.Crafting.Stones, parameters, cGlobals::GameData->GetStoneDef(parameters.GetInt(ITEM)));
}
void addEssence(cAccount& account, const cSfsObject& parameters) {
    add(account.Crafting.Essences, parameters, cGlobals::GameData->GetEssenceDef(parameters.GetInt(ITEM)));
}
void addHonour(cAccount& account, const cSfsObject& parameters) { add(account.Honour, parameters); }
void addKey(cAccount& account, const cSfsObject& parameters) {
    constexpr int KEYS = 31;
    const int key = parameters.GetInt(ITEM);
    if (key < 0 || key >= KEYS) throw cRefused{ERROR_INVALID_AMOUNT};
    account.MapItems |= 1 << key;
}
}

void offerAdministration(cGameServer& game) {
    const auto reset = [&game](cAccount& account, const cSfsObject&) { resetCampaign(game.Store, account); };
    game.Commands[ADMIN_RESET_PROGRESS] = forAdministrators(reset);
    game.Commands[ADMIN_RESET_COOLDOWNS] = forAdministrators(resetCooldowns);
    game.Commands[ADMIN_ADD_PROGRESS] = forAdministrators(completeNode);

    // Of the player that is named, online or not. What he does on the maps his own game hears of, too.
    const auto change = [&game](const char* command, std::function<void(cAccount&, const cSfsObject&)> apply, bool isHeard = false) {
        game.Commands[std::string("K.") + command] = forAdministrators([=, &game](cAccount&, const cSfsObject& parameters) {
            const int player = parameters.GetInt(PLAYER);
            if (!game.Store.IsPlayer(player)) throw cRefused{ERROR_ADMIN_TARGET_PLAYER_NOT_FOUND};
            apply(game.Store.Account(player), parameters);
            if (isHeard) game.Push(player, "K.1", cSfsObject().PutText(WHAT, command));
        });
    };
    change("a", reset, true);
    change("b", resetCooldowns, true);
    change("c", [](cAccount& account, const cSfsObject& parameters) {
        completeNode(account, cSfsObject().PutInt(MAP_DEF_ID, parameters.GetInt(THEIR_MAP)).PutInt(NODE_DEF_ID, parameters.GetInt(THEIR_NODE)));
    }, true);
    change("g", addStones);
    change("h", addEssence);
    change("i", addHonour);
    change("k", addKey);

    game.Commands["K.f"] = [&game](const cRequest& request) -> std::optional<cSfsObject> {
        checkAdministrator(request.Account);
        const int player = request.Parameters.GetInt(PLAYER);
        if (!game.Store.IsPlayer(player)) throw cRefused{ERROR_ADMIN_TARGET_PLAYER_NOT_FOUND};
        const cAccount account = game.Store.Load(player);
        return cSfsObject().PutText(THEIR_CRAFTING, cJson(account.Crafting).dump()).PutInt(THEIR_HONOUR, account.Honour);
    };

    // ---- to everybody who is online
    game.Commands["K.l"] = [&game](const cRequest& request) -> std::optional<cSfsObject> {
        checkAdministrator(request.Account);
        for (const int player : game.Online())
            game.Push(player, "K.1", cSfsObject().PutText(WHAT, "l").PutInt(SECONDS, request.Parameters.GetInt(SECONDS)));
        return {};                                      // the game closes on whoever has asked, too
    };
    game.Commands["K.m"] = forAdministrators([&game](cAccount&, const cSfsObject& parameters) {
        for (const int player : game.Online()) game.Push(player, "K.2", cSfsObject().PutText(WORDS, parameters.GetText(WORDS)));
    });
}
