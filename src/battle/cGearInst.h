// A gear card in play.
#pragma once
#include "cBattleObjects.h"

struct cGearInst : cBattleObjects {
    cGearInst() : cBattleObjects(eKind::Gear) {}
    // The class of the card, or gear without effects. `initialize` takes the battle's next gear id.
    static cGearInst& GetSpecificGearInst(const cCardDef& card, eTeam team, bool initialize = true);
    cGearInst& Clone() const;                            // into the current memory; with the same id

    const cGearCardDef& GearDef = static_cast<const cGearCardDef&>(*Card);
    int InstId = 0;                                      // ids only rise, and no gear gets one that another had
    bool IsInPlay() const;                               // what its copy or another card set off may have driven it away
    int ManaCost = GearDef.ManaCost;
    int ChargeCounters = 0;
    bool UsedTurnEffect = false;                         // the screen flashes the card and clears this
    std::vector<std::string> UIMessagesToDisplay;        // the screen floats them over the gear, the last one first

    void NotifyUsedTurnEffect() { UsedTurnEffect = true; }
    std::string toString() const;                        // its part of the state text

protected:
    void ShowMessage(std::string text);
    void DestroyMyself();                                // nothing can protect it from that
};
