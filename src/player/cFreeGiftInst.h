// One gift from friend to friend.
#pragma once
#include <string>

struct cFreeGiftDef;

struct cFreeGiftInst {
    static constexpr const char *TYPE_ENERGY = "ENERGY", *TYPE_COINS = "COINS", *TYPE_STONE = "STONE", *TYPE_ESSENCE = "ESSENCE";

    cFreeGiftInst(std::string type, int defId, int quantity, const cFreeGiftDef* giftDef = nullptr);
    static cFreeGiftInst GenerateFreeGiftInst(const cFreeGiftDef& giftDef);     // chance picks the essence
    std::string Description() const;

    int GiftDefId;                                      // -1 without a definition
    std::string Type;
    int DefId;                                          // of the stone or essence, else -1
    int Quantity;
    const cFreeGiftDef* GiftDef;
};
