// What the player holds for crafting, and what the game server says of crafting and scrapping.
#pragma once
#include "json.h"
#include <map>

struct cCraftingData {
    cCraftingData() = default;
    explicit cCraftingData(const cJson& slots);
    std::map<int, int> Stones, Essences;                // definition id to count
    int CraftingLevel = 0, XpInCurrentLevel = 0;
};

class cCraftingInventory {
public:
    void UpdateFromData(cCraftingData data) { mData = std::move(data); }
    int GetNumStones(int defId) const { return Count(mData.Stones, defId); }
    int GetNumEssences(int defId) const { return Count(mData.Essences, defId); }
    int GetCraftingLevel() const { return mData.CraftingLevel; }
    int GetXpInCurrentLevel() const { return mData.XpInCurrentLevel; }
private:
    static int Count(const std::map<int, int>& held, int defId) {
        const auto found = held.find(defId);
        return found == held.end() ? 0 : found->second;
    }
    cCraftingData mData;
};

struct cCraftingOption {
    explicit cCraftingOption(const cJson& slots) : CardDefId(asInt(member(slots, 0))), Chance(asNumber(member(slots, 1))) {}
    std::string Label() const;
    int CardDefId;
    double Chance;                                      // 0 to 1
};

struct cEssenceAmount {
    std::string Label() const { return "Essence: " + std::to_string(DefId) + ", Amount: " + std::to_string(Amount); }
    int DefId, Amount;
};

struct cScrapResult {
    explicit cScrapResult(const cJson& rows);
    std::map<int, int> Stones, Essence;                 // definition id to total, also where that is 0
    bool NoResults = true;
};
