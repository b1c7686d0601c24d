// What the definitions ask of the local player. The player's record answers, from login on.
#pragma once
#include "cGlobals.h"
#include <string_view>

struct cDeckDef;

class iPlayerFacts {
public:
    virtual ~iPlayerFacts() = default;
    virtual bool IsAdmin() const = 0;
    virtual int GetUpgradeLevelForAbility(int heroId, int ability) const = 0;   // abilities 1 to 4
    virtual cDeckDef* GetLadderDeck(int ladder) = 0;    // the player's own record of the deck enrolled there, or none
    virtual bool HasPurchasedItem(std::string_view identifier) const = 0;
    virtual int GetNumberOfGemPurchases() const = 0;
};

inline bool isLocalPlayerAdmin() { return cGlobals::PlayerFacts && cGlobals::PlayerFacts->IsAdmin(); }
