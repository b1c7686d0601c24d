// What the lobby and the popup that opens a match have in common.
#pragma once
#include "frame/cDropDownMenu.h"

class cSkirmishClient;

cSkirmishClient& skirmishes();

namespace skirmish {
inline constexpr double PACE = .9;                       // of the popups, to the usual one
inline constexpr const char *ALL_FILTER = "ALL", *MATCH_FRIENDS = "MATCH_FRIENDS", *MATCH_GUILD = "MATCH_GUILD", *MATCH_ALLIES = "MATCH_ALLIES";
int visibilityOf(std::string_view filter);              // as matches have it
int ruleOf(const std::string& option);                  // an option of the rule menu is "deck_rule_" and the id
cKivoRows visibilityOptions();
cKivoRows ruleOptions(const std::function<bool(int rule)>& isPossible = nullptr);       // others stand in red
// The four refusals that have words of their own. False for another one.
bool showRefusal(int errorId);
}
