// A change of one keyword, status effect or stat on one creature. It names no creature, because the creature is at
// hand whenever a buff is asked, so lists of buffs are copied and exchanged without care.
#pragma once
#include "names.h"

struct cAbilityBuffInst {
    eAbilities Ability;
    int Amount;                                          // of a negative one, no more than the value can lose
    int TurnsLeft = -1;                                  // end phases of either team; -1 permanent, 0 ready to be removed
    eTeam SourceTeam = eTeam::None;
    bool IsOriginal = true;                              // the hooks hear of it when it is added
};
