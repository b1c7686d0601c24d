#include "skirmishMenus.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cSkirmishClient.h"

cSkirmishClient& skirmishes() { return server().SkirmishClient; }

namespace skirmish {

static const std::string RULE_PREFIX = "deck_rule_";

int visibilityOf(std::string_view filter) {
    using enum cSkirmishMatch::eVisibility;
    return filter == MATCH_FRIENDS ? VISIBILITY_FRIENDS : filter == MATCH_GUILD ? VISIBILITY_GUILD : filter == MATCH_ALLIES ? VISIBILITY_ALLIES : VISIBILITY_ALL;
}

int ruleOf(const std::string& option) { return std::stoi(option.substr(RULE_PREFIX.size())); }

cKivoRows visibilityOptions() {
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    const std::pair<const char*, const char*> options[]{{ALL_FILTER, "all"}, {MATCH_FRIENDS, "friends"}, {MATCH_GUILD, "guild"}, {MATCH_ALLIES, "allies"}};
    for (const auto& [value, text] : options)
        rows->push_back(std::make_shared<rDropDownItemData>(value, L(std::string("skirmish_match_filter_") + text), rows->empty()));
    return rows;
}

cKivoRows ruleOptions(const std::function<bool(int rule)>& isPossible) {
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const int rule : game().SkirmishDeckRules)
        rows->push_back(std::make_shared<rDropDownItemData>(
            RULE_PREFIX + std::to_string(rule), L("skirmish_rule_filter_" + std::to_string(rule)), rule == cConstants::SKIRMISH_DECK_RULE_DEF_ID,
            !isPossible || isPossible(rule) ? cQuorvansUiConstants::COLOR_WHITE : cQuorvansUiConstants::COLOR_RED));
    return rows;
}

bool showRefusal(int errorId) {
    using cErrors = cQuorvansExceptionDecoder;
    const char* name = errorId == cErrors::ERROR_SKIRMISH_TOO_MANY_MATCHES       ? "too_many_matches"
                     : errorId == cErrors::ERROR_SKIRMISH_ALREADY_CREATED_MATCH  ? "already_created_match"
                     : errorId == cErrors::ERROR_SKIRMISH_MATCH_DOESNT_EXIST     ? "match_doesnt_exist"
                     : errorId == cErrors::ERROR_SKIRMISH_CANT_JOIN_MATCH        ? "cant_join_match" : nullptr;
    if (!name) return false;
    const std::string key = std::string("skirmish_") + name + "_";
    popups().CreateSimplePopup(L(key + "title"), L(key + "text"), "popup_icon_ladder_rules", L(key + "okay"));
    return true;
}

}
