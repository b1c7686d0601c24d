/*
 * Reads the goals that a hero's stars stand for and their rewards, and builds the goals' texts. A
 * text is found by hero and star together; its placeholders are then filled from Value and Params.
 */
#include "cHeroStarDef.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cHeroStarDef::cHeroStarDef(const cJson& object) {
    cRecordReader(object, "cHeroStarDef")
        .Need("DefId", DefId)
        .Need("StatName", StatName)
        .Need("Value", Value)
        .Need("Params", Params);
    // A null from the record becomes an empty object, as in the field's default, so that later
    // lookups by name find an object.
    if (Params.is_null()) Params = cJson::object();
    if (asText(member(Params, "Type")) == "creatureStateCheck" && Value != 1)
        throw cGameError("Error with hero star. creatureStateCheck can only support a Value of 1 for the star");
}

std::string cHeroStarDef::GetDescriptionLocalized(int heroId) const {
    const std::string key = "hero_achievements_" + std::to_string(heroId) + "_" + std::to_string(DefId) + "_desc";
    std::string text = replaceFirst(L(key), "[value]", std::to_string(Value));
    // The first kind present wins: a translated token, then a single value, then numbered ones.
    if (has(Params, "LocToken")) return replaceFirst(text, "[paramValue]", L(asText(member(Params, "LocToken"))));
    if (has(Params, "Value")) return replaceFirst(text, "[paramValue]", asText(member(Params, "Value")));
    // Counting starts at Value1 and ends at the first gap: with Value1 and Value3 only Value1 is
    // filled in.
    for (int n = 1; has(Params, "Value" + std::to_string(n)); ++n)
        text = replaceFirst(text, "[paramValue" + std::to_string(n) + "]", asText(member(Params, "Value" + std::to_string(n))));
    return text;
}

cHeroStarRewardDef::cHeroStarRewardDef(const cJson& object) {
    std::string type;
    cRecordReader(object, "cHeroStarRewardDef").Need("Type", type).Need("DefId", DefId).Need("Amount", Amount);
    // Any type other than "coins" counts as gems.
    Type = type == "coins" ? TYPE_COINS : TYPE_GEMS;
}
