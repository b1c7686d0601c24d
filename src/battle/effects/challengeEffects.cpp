#include "effects/challengeEffects.h"
#include "cBattleMgr.h"

void cGlobalEffectNonQuorvanTakesDamage::Effect_ThisStartTurn(eTeam team, double turn) {
    for (eTeam side : TEAMS) {
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (const cCreatureInst* const creature = LivingAt({side, slot}); creature && creature->Quorvan != Quorvan)
                HitSlots(1, MAGICAL, cSlotPos{side, slot});
        if (Battle().Hero(side).HeroDef->Quorvan != Quorvan) HitHero(1, MAGICAL, side);
    }
    cGlobalEffect::Effect_ThisStartTurn(team, turn);
}
