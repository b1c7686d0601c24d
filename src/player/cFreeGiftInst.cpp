/*
 * Makes gifts out of their definitions and describes them in the player's language. Generating
 * settles the type and the item, so the description needs only the gift's own type, item and
 * quantity.
 */
#include "cFreeGiftInst.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "cSocialDefs.h"
#include "cUtils.h"

namespace {
// The upper end is the size itself, so the random number must stay below it; at() throws for an
// index outside the list, which is any index if the list is empty.
int anyOf(const std::vector<int>& ids) { return ids.at(std::size_t(RandomIntFromRange(0, int(ids.size())))); }
}

// Keeps the pointer to the definition without owning it, so the definition has to outlive the
// gift.
cFreeGiftInst::cFreeGiftInst(std::string type, int defId, int quantity, const cFreeGiftDef* giftDef)
    : GiftDefId(giftDef ? giftDef->GiftDefId : -1), Type(std::move(type)), DefId(defId), Quantity(quantity), GiftDef(giftDef) {}

cFreeGiftInst cFreeGiftInst::GenerateFreeGiftInst(const cFreeGiftDef& gift) {
    const auto of = [&](const char* type, int defId) { return cFreeGiftInst(type, defId, gift.Quantity, &gift); };
    if (gift.Type == "COINS") return of(TYPE_COINS, -1);
    if (gift.Type == "ENERGY") return of(TYPE_ENERGY, -1);
    if (gift.Type == "STONE") return of(TYPE_STONE, gift.DefId);
    // Light and dark essences get the same type; from here on only DefId tells them apart.
    if (gift.Type == "LIGHT_ESSENCE") return of(TYPE_ESSENCE, anyOf(cGlobals::GameData->GiftLightEssenceTypes));
    if (gift.Type == "DARK_ESSENCE") return of(TYPE_ESSENCE, anyOf(cGlobals::GameData->GiftDarkEssenceTypes));
    throw cGameError("Unknown gift def: " + gift.Type);
}

std::string cFreeGiftInst::Description() const {
    const auto text = [&](std::string_view key) { return replaceFirst(L(key), "[quantity]", std::to_string(Quantity)); };
    // Builds the key from kind and id, such as "stone_4_name" for stone 4.
    const auto item = [&](const std::string& kind) { return L(kind + "_" + std::to_string(DefId) + "_name"); };
    if (Type == TYPE_COINS) return text("gift_description_gold");
    if (Type == TYPE_ENERGY) return text("gift_description_energy");
    if (Type == TYPE_STONE) return replaceFirst(text("gift_description_stone"), "[stoneName]", item("stone"));
    if (Type == TYPE_ESSENCE) return replaceFirst(text("gift_description_essence"), "[essenceName]", item("essence"));
    // An unknown type gets a placeholder here, whereas generating a gift throws for one.
    return "[???]";
}
