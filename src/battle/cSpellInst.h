// A spell being cast or considered. It is no battle object: it lives for one cast or one question and hears no hooks.
#pragma once
#include "cHeroAbility.h"

struct cSpellInst : cRuleObject {
    cSpellInst(eSpellTargets type, eTargetTeam team, bool needsTarget)
        : cRuleObject(eKind::Spell), mTargetType(type), mTargetTeam(team), mAiTargetTeam(team), mTargetNeededToCast(needsTarget) {}
    // Null for a card without a class, which cannot be cast.
    static cSpellInst* GetSpecificSpellInst(const cCardDef& card, eTeam team);

    eSpellTargets mTargetType;
    eTargetTeam mTargetTeam, mAiTargetTeam;              // for a player, and for the computer opponent
    bool mTargetNeededToCast;
    bool BanishWhenCast = false;                         // the card goes to no pile
    bool targetsEmptySlot = false;                       // the computer opponent may aim it at one
    bool WaitForAttackAnimation = false;                 // it makes a creature attack, and its action waits for that

    // A class that overrides one of these replaces the whole test, the side included.
    virtual bool CanTargetCreature(cSlotPos at) const;
    virtual bool CanTargetGear(const cGearInst& gear) const;
    virtual bool CanTargetHero(eTeam team) const;
    virtual bool CanTargetCorpse(cSlotPos at) const;
    virtual bool CanTargetCreatureSlot(cSlotPos at) const;
    virtual bool CanTargetAOESlot(cSlotPos) const { return mTargetType == eSpellTargets::AOE_SLOT; }
    virtual bool CanTargetQuorvan(eQuorvans) const { return true; }
    virtual bool CanTargetHeroAbility(const cHeroAbility&) const { return false; }
    virtual bool CanCastNoTargetSpell() const { return true; }

    // One of these runs, on an instance of its own, after the card has been paid and has left the hand.
    virtual void ExecuteSpell() {}
    virtual void ExecuteCreatureTargetSpell(cSlotPos) {}
    virtual void ExecuteGearTargetSpell(cGearInst&) {}
    virtual void ExecuteCorpseTargetSpell(cSlotPos) {}
    virtual void ExecuteHeroTargetSpell(eTeam) {}
    virtual void ExecuteCreatureSlotTargetSpell(cSlotPos) {}
    virtual void ExecuteAOESlotTargetSpell(cSlotPos) {}
    virtual void ExecuteHeroAbilityTargetSpell(cHeroAbility&) {}

protected:
    bool IsValidTeamTarget(eTeam team) const;            // by the computer's filter in the computer's turn
};
