#include "cBattleMgr.h"
#include "classes.h"

cSpellInst* cSpellInst::GetSpecificSpellInst(const cCardDef& card, eTeam team) {
    const cClass* const own = classOf(card);
    if (own) return &makeObject<cSpellInst>({own, &card.Parameters, card.DefId, team, -1, &card});
    manager().CurrentBattle().Log(cQuorvansLog::FILTER_ERROR, "Error creating spell cSpellInst", card.DefId, ": it has no class");
    return nullptr;
}

bool cSpellInst::IsValidTeamTarget(eTeam team) const {
    if (!mTargetNeededToCast) return false;
    const eTargetTeam filter = Battle().CurrentPlayer().IsAIControlled() ? mAiTargetTeam : mTargetTeam;
    return !(filter == FRIENDLY && team != Team) && !(filter == ENEMY && team == Team);
}

bool cSpellInst::CanTargetCreature(cSlotPos at) const {
    return IsValidTeamTarget(at.Team) && (mTargetType == CREATURE || mTargetType == CREATUREORHERO || mTargetType == CREATUREORGEAR);
}
bool cSpellInst::CanTargetGear(const cGearInst& gear) const { return IsValidTeamTarget(gear.Team) && (mTargetType == GEAR || mTargetType == CREATUREORGEAR); }
bool cSpellInst::CanTargetHero(eTeam team) const { return IsValidTeamTarget(team) && (mTargetType == HERO || mTargetType == CREATUREORHERO); }
bool cSpellInst::CanTargetCorpse(cSlotPos at) const { return IsValidTeamTarget(at.Team) && mTargetType == CORPSE; }
bool cSpellInst::CanTargetCreatureSlot(cSlotPos at) const { return IsValidTeamTarget(at.Team) && mTargetType == CREATURE_SLOT; }
