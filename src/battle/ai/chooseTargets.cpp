#include "ai/chooseTargets.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "commands/queries.h"

namespace {

class cChooser {
public:
    explicit cChooser(cBattleAction& action)
        : mAction(action), mBattle(manager().CurrentBattle()), mPlayer(mBattle.CurrentPlayer()), mOwn(mPlayer.Team), mEnemy(otherTeam(mOwn)) {
        static_cast<cActionTarget&>(action) = {};       // nothing of an earlier try may stay
    }

    bool Choose() {
        switch (mAction.Type) {
        case cBattleAction::CAST: return CastCard();
        case cBattleAction::ABILITY: return UseAbility();
        case cBattleAction::DEFEND_CREATURE: return Defend();
        case cBattleAction::MOVE_CREATURE: return Move();
        case cBattleAction::DISCARD: return Discard();
        default: throw cGameError("Unknown AI Action! Action is: " + std::to_string(mAction.Type));
        }
    }

private:
    bool Aim(const cActionTarget& target) {
        static_cast<cActionTarget&>(mAction) = target;
        return true;
    }
    bool Aim(const cCreatureSlotInst& slot) { return Aim(cActionTarget::Slot(slot.At)); }
    template<class T> T Pick(const std::vector<T>& from) const {
        const double r{manager().GetRandomNumber()};
        return from[std::size_t(r * double(from.size()))];
    }
    template<class Test> std::vector<cCreatureSlotInst*> SlotsOf(eTeam team, Test&& isWanted) const {
        std::vector<cCreatureSlotInst*> slots;
        for (cCreatureSlotInst& slot : mBattle.CreatureSlotMgr.GetTeamSlots(team))
            if (isWanted(slot)) slots.push_back(&slot);
        return slots;
    }
    bool IsFaced(const cCreatureSlotInst& slot) const { return std::as_const(mBattle.CreatureSlotMgr).GetOppositeSlot(slot.At).HasLiving(); }

    // ------------------------------------------------------------------ cards
    bool CastCard() {
        const cList<int>& hand = mPlayer.Hand;
        if (mAction.HandIndex < 0 || std::size_t(mAction.HandIndex) >= hand.size()) return false;
        const int id = mAction.CardDefId = hand[std::size_t(mAction.HandIndex)];
        const cCardDef& card = cGlobals::GameData->GetCardDef(id);
        mPlayer.SelectCard(card, int(std::find(hand.begin(), hand.end(), id) - hand.begin()));
        if (!manager().Execute(cCommandCanPlayCard{card, mOwn})) return false;
        switch (card.CardType) {
        case eCardType::CREATURE: return CastCreature(card);
        case eCardType::SPELL: return mPlayer.SelectedSpellInst && CastSpell(*mPlayer.SelectedSpellInst);
        case eCardType::GEAR: return Aim({mOwn});
        default: return true;
        }
    }

    bool CastCreature(const cCardDef& card) {
        // Asked for what its card wants.
        const cCreatureInst& probe = cCreatureInst::GetSpecificCreatureInst(card, {mOwn, 1});
        const auto isOpen = [&](const cCreatureSlotInst& slot) { return isOpenFor(card, slot); };
        cCreatureSlotInst& middle = mBattle.Slot({mOwn, 1});
        if (isOpen(middle) && probe.ShouldFavourMiddle()) return Aim(middle);
        const auto opposed = SlotsOf(mOwn, [&](const cCreatureSlotInst& slot) {
            return isOpen(slot) && mBattle.CreatureSlotMgr.GetOppositeSlot(slot.At).Creature();
        });
        if (!opposed.empty()) return Aim(*Pick(opposed));
        if (probe.AlwaysPlayOpposed || SlotsOf(mOwn, isOpen).empty()) return false;
        for (;;) {
            const double r{manager().GetRandomNumber()};
            cCreatureSlotInst& slot = mBattle.Slot({mOwn, int(r * CREATURE_SLOTS)});
            if (isOpen(slot)) return Aim(slot);
        }
    }

    // A spell for either side goes at the enemy hero, at somebody's gear, or else at something of its own side's.
    bool CastSpell(const cSpellInst& spell) {
        if (!spell.mTargetNeededToCast) return spell.CanCastNoTargetSpell();
        const eTeam side = spell.mAiTargetTeam == ENEMY ? mEnemy : mOwn;
        return CastSpellOnHero(spell) || CastSpellOnSlot(spell, side, true) || CastSpellOnGear(spell) || CastSpellOnSlot(spell, side, false)
            || CastSpellOnAnySlot(spell, side) || CastSpellOnHeroAbility(spell, side);
    }

    bool CastSpellOnHero(const cSpellInst& spell) {
        const eTeam side = spell.mAiTargetTeam == FRIENDLY ? mOwn : mEnemy;
        if (!spell.CanTargetHero(side) || !manager().Condition_CanHeroBeTargeted(side)) return false;
        return Aim(cActionTarget::Hero(side));
    }

    bool CastSpellOnSlot(const cSpellInst& spell, eTeam side, bool onLiving) {
        return CastSpellOnOneOf(spell, SlotsOf(side, [&](const cCreatureSlotInst& slot) {
            if (!slot.Creature()) return spell.targetsEmptySlot;
            if (slot.HasCorpse()) return !onLiving && spell.CanTargetCorpse(slot.At);
            return onLiving && spell.CanTargetQuorvan(slot.Creature()->Quorvan) && spell.CanTargetCreature(slot.At)
                && manager().Condition_CanCreatureBeTargeted(slot, &spell);
        }));
    }
    bool CastSpellOnAnySlot(const cSpellInst& spell, eTeam side) {
        return CastSpellOnOneOf(spell, SlotsOf(side, [&](const cCreatureSlotInst& slot) { return spell.CanTargetAOESlot(slot.At); }));
    }
    bool CastSpellOnOneOf(const cSpellInst& spell, const std::vector<cCreatureSlotInst*>& slots) {
        if (slots.empty()) return false;
        mAction.WaitForAttackAnimation = spell.WaitForAttackAnimation;
        return Aim(*Pick(slots));
    }

    bool CastSpellOnGear(const cSpellInst& spell) {
        const eTeam side = SideOf(spell.mAiTargetTeam);
        const cGearInst* const gear = mBattle.GearMgr.GetGearInst(side, -1);
        return gear && spell.CanTargetGear(*gear) && manager().Condition_CanGearBeTargeted(*gear) && Aim(cActionTarget::Gear(side, gear->InstId));
    }

    bool CastSpellOnHeroAbility(const cSpellInst& spell, eTeam side) {
        return spell.mTargetType == eSpellTargets::HERO_ABILITY && AimAtAbilityOf(side, spell);
    }

    eTeam SideOf(eTargetTeam filter) const {
        if (filter == FRIENDLY || filter == ENEMY) return filter == FRIENDLY ? mOwn : mEnemy;
        const double r{manager().GetRandomNumber()};
        return r < 0.5 ? mOwn : mEnemy;
    }

    // ------------------------------------------------------------------ hero abilities
    bool UseAbility() {
        cHeroAbility& ability = mBattle.Hero(mAction.Team).GetAbility(mAction.AbilityIndex);
        mPlayer.SelectHeroAbility(ability.AbilityIndex);
        if (!manager().Condition_CanHeroAbilityBeUsed(ability)) return false;
        if (!ability.mNeedsTarget) return true;
        const eTeam side = SideOf(ability.mAiTargetTeam);
        const auto tossedCreature = [] {
            const double r{manager().GetRandomNumber()};
            return r < 0.5;
        };
        switch (ability.mAiTargetType) {
        case eSpellTargets::HERO_ABILITY: return AimAtAbilityOf(side, ability);
        case eSpellTargets::CREATURE: case eSpellTargets::CORPSE: return UseOnCreature(ability, side);
        case eSpellTargets::CREATURE_SLOT: return UseOnSlot(ability, side);
        case eSpellTargets::CREATUREORHERO: return tossedCreature() ? UseOnCreature(ability, side) : UseOnHero(ability, side);
        case eSpellTargets::CREATUREORGEAR: return tossedCreature() ? UseOnCreature(ability, side) : UseOnGear(ability, side);
        case eSpellTargets::HERO: return UseOnHero(ability, side);
        case eSpellTargets::GEAR: return UseOnGear(ability, side);
        default: throw cGameError("Don't know how to target ability with targetting type: " + std::to_string(int(ability.mAiTargetType)));
        }
    }

    template<class Source> bool AimAtAbilityOf(eTeam side, const Source& source) {     // a spell or an ability
        std::vector<const cHeroAbility*> targets;
        for (const cHeroAbility* target : mBattle.Hero(side).Abilities)
            if (source.CanTargetHeroAbility(*target) && manager().Condition_CanHeroBeTargeted(side)) targets.push_back(target);
        return !targets.empty() && Aim(cActionTarget::Ability(side, Pick(targets)->AbilityIndex));
    }

    bool UseOnCreature(const cHeroAbility& ability, eTeam side) {
        const auto slots = SlotsOf(side, [&](const cCreatureSlotInst& slot) {
            if (!slot.Creature()) return false;
            if (slot.HasCorpse()) return ability.CanTargetCorpse(slot.At);
            return ability.CanTargetCreature(slot.At) && ability.CanTargetQuorvan(slot.Creature()->Quorvan)
                && manager().Condition_CanCreatureBeTargeted(slot, &ability);
        });
        if (slots.empty()) return false;
        mAction.WaitForAttackAnimation = ability.WaitForAttackAnimation;
        return Aim(*Pick(slots));
    }
    bool UseOnSlot(const cHeroAbility& ability, eTeam side) {
        const auto slots = SlotsOf(side, [&](const cCreatureSlotInst& slot) { return ability.CanTargetCreatureSlot(slot.At); });
        return !slots.empty() && Aim(*Pick(slots));
    }
    bool UseOnHero(const cHeroAbility& ability, eTeam side) {
        return ability.CanTargetHero(side) && manager().Condition_CanHeroBeTargeted(side) && Aim(cActionTarget::Hero(side));
    }
    bool UseOnGear(const cHeroAbility& ability, eTeam side) {
        const cGearInst* const gear = mBattle.GearMgr.GetGearInst(side, -1);
        return gear && ability.CanTargetGear(*gear) && manager().Condition_CanGearBeTargeted(*gear) && Aim(cActionTarget::Gear(side, gear->InstId));
    }

    // ------------------------------------------------------------------ the rest
    bool Defend() {
        const cCreatureSlotInst& slot = mBattle.Slot({mAction.Team, mAction.Slot});
        return slot.Creature() && manager().Condition_CanCreatureDefend(slot);
    }

    bool Move() {                                        // from where nobody stands opposite to where somebody gets through
        const auto sources = SlotsOf(mOwn, [&](const cCreatureSlotInst& slot) { return slot.HasLiving() && !IsFaced(slot); });
        const auto gaps = SlotsOf(mOwn, [&](const cCreatureSlotInst& slot) { return !slot.Creature() && IsFaced(slot); });
        if (sources.empty() || gaps.empty()) return false;
        mAction.SourceSlot = Pick(sources)->At.Slot;
        mAction.TargetSlot = Pick(gaps)->At.Slot;
        return true;
    }

    bool Discard() {
        if (mPlayer.Hand.empty()) return false;
        mAction.HandIndex = int(mPlayer.Hand.size()) - 1;
        return true;
    }

    cBattleAction& mAction;
    cCardBattle& mBattle;
    cPlayer& mPlayer;
    const eTeam mOwn, mEnemy;
};

} // namespace

bool chooseTargets(cBattleAction& action) { return cChooser(action).Choose(); }
