#include "cCardStoreDef.h"
#include "cRecordReader.h"
#include "cUtils.h"
#include "json.h"
#include "texts.h"

namespace {

std::string factionText(const std::string& name) {
    const std::string faction = toLower(name);
    if (faction != "light_alliance" && faction != "dark_alliance") return L("quorvan_name_" + faction);
    return replaceFirst(L("alliance"), "[name]", L("alliance_name_" + faction.substr(0, faction.find('_'))));
}

} // namespace

cCardStoreDef::cCardStoreDef(const cJson& object) {
    cRecordReader(object, "CardStoreDef")
        .NeedParsed("CardDefId", CardDefId)
        .Need("Enabled", Enabled)
        .NeedParsed("Price1", Price1)
        .NeedParsed("PriceHonour", PriceHonour)
        .NeedParsed("Price2", Price2)
        .Need("UnlockFunction", UnlockFunction);
}

std::string cCardStoreDef::GetUnlockDescription() const {
    const auto [name, params] = SplitFunctionString(UnlockFunction);
    if (name.empty()) return {};
    const std::string kind = params.size() > 1 ? params[1] : std::string{};
    const std::string text = replaceFirst(L("card_unlock_" + name), "[amount]", params.front());
    if (name == "HasPurchasedAnyIdentifiers") return replaceFirst(text, "[itemName]", L(params.back() + "_name"));
    if (name == "HasNumCardsFromSet") return replaceFirst(text, "[set]", kind);
    if (name == "CardsPlayedOfType") return replaceFirst(text, "[type]", L("cardtype_" + toLower(kind)));
    if (name == "CreaturesKilled") return replaceFirst(text, "[quorvan]", factionText(kind));
    if (name == "NodesCompleted") return replaceFirst(text, "[type]", toLower(L("node_type_" + toLower(kind))));
    if (name == "LifetimeWinWarBattles") return replaceFirst(text, "[type]", L("quorvan_name_" + kind));
    return text;
}

int cCardStoreDef::GetModeIndexFromString(std::string_view mode) { return mode == "insane" ? 2 : mode == "hard" ? 1 : 0; }

cStoreSpecialCardCost::cStoreSpecialCardCost(const cJson& object) {
    cRecordReader(object, "cStoreSpecialCardCosts").Need("Rarity", Rarity).Need("Price1", Price1).Need("Price2", Price2);
}

cCardCostDef::cCardCostDef(const cJson& object) {
    cJson notTaken;
    cRecordReader(object, "CardCostDef")
        .Need("PurchasePremium", PurchasePremium)
        .Need("SellCoins", notTaken)
        .Need("FoilCost", FoilCost);
}
