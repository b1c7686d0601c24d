// An ability of a hero or of a campaign opponent. It acts through hooks, and when it is used.
#pragma once
#include "cBattleObjects.h"

struct cHeroAbilityCharge;
struct cHeroInst;
inline constexpr bool NeedsTarget = true, NoTarget = false;

struct cHeroAbility : cBattleObjects {
    // A placeholder: level 0, never ready.
    cHeroAbility() : cHeroAbility(eSpellTargets::HERO, BOTH, NoTarget) {}
    cHeroAbility& Clone() const;                         // into the current memory

    int mLevel = cMakeArgs::Now().Level;
    int AbilityIndex = cMakeArgs::Now().Slot;            // 0 to 2
    eSpellTargets mTargetType, mAiTargetType;            // for the player, and for the computer opponent
    eTargetTeam mTargetTeam, mAiTargetTeam;
    bool mNeedsTarget;
    bool WaitForAttackAnimation = false;                 // it makes a creature attack, and its action waits for that
    bool UsedAbilityRecently = false;                    // for the screen
    cHeroInst& Hero();
    const cHeroInst& Hero() const;

    virtual bool IsReadyToUse() const { return mLevel > 0; }
    virtual cHeroAbilityCharge* AsCharge() { return nullptr; }          // null for one without charges
    const cHeroAbilityCharge* AsCharge() const { return const_cast<cHeroAbility*>(this)->AsCharge(); }
    // What may be aimed at. These change nothing, because the screen and the computer opponent ask them freely.
    virtual bool CanTargetCreature(cSlotPos) const { return false; }
    virtual bool CanTargetHero(eTeam) const { return false; }
    virtual bool CanTargetQuorvan(eQuorvans) const { return true; }
    virtual bool CanTargetCorpse(cSlotPos) const { return false; }
    virtual bool CanTargetGear(const cGearInst&) const { return false; }
    virtual bool CanTargetCreatureSlot(cSlotPos) const { return false; }
    virtual bool CanTargetHeroAbility(const cHeroAbility&) const { return false; }
    virtual void UseAbilityNoTarget() {}
    virtual void UseAbilityCreatureTarget(cSlotPos) {}
    virtual void UseAbilityGearTarget(cGearInst&) {}
    virtual void UseAbilityHeroTarget(eTeam) {}
    virtual void UseAbilityCorpseTarget(cSlotPos) {}
    virtual void UseAbilityCreatureSlotTarget(cSlotPos) {}
    virtual void UseAbilityHeroAbilityTarget(cHeroAbility&) {}

protected:
    cHeroAbility(eSpellTargets type, eTargetTeam team, bool needsTarget)
        : cBattleObjects(eKind::Ability), mTargetType(type), mAiTargetType(type), mTargetTeam(team), mAiTargetTeam(team),
          mNeedsTarget(needsTarget) {}
    void NotifyAbilityUsed();                            // each class calls it itself, once it has acted
    bool MayBeUsed() const;                              // nothing on the board forbids it
};

// Usable when its charges are full; the use empties them.
struct cHeroAbilityCharge : cHeroAbility {
    int Charges = 0, MaxCharges = GetMaxCharges();
    bool IsReadyToUse() const override { return Charges >= MaxCharges; }
    using cHeroAbility::AsCharge;
    cHeroAbilityCharge* AsCharge() override { return this; }

protected:
    using cHeroAbility::cHeroAbility;
private:
    int GetMaxCharges() const;
};

// Never used: it acts only through hooks.
struct cHeroAbilityPassive : cHeroAbility {
    bool IsReadyToUse() const override { return false; }
};
