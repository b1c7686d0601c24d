#include "commands/gear.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"

cGearInst& cCommandGearCreate::Execute(cCardBattle& battle) const {
    const cCardDef& card = cGlobals::GameData->GetCardDef(DefId);
    if (card.CardType != eCardType::GEAR) throw cGameError("Trying to create gear, but defId " + std::to_string(DefId) + " is not a gear card.");
    cGearInst& gear = cGearInst::GetSpecificGearInst(card, Team);
    battle.GearMgr.AddGearInst(gear);
    if (RunEnterEffect && manager().Condition_CanEnterEffectsHappen(card, Team)) gear.Effect_ThisEnter();
    return gear;
}

eTeam cCommandGearDestroy::Execute(cCardBattle& battle) const {
    cGearInst* const gear = battle.GearMgr.GetGearInst(Team, InstId);
    if (!SelfDestroy && gear && !manager().Condition_CanGearBeDestroyed(*gear)) return eTeam::None;
    if (DestroyAll) {                                    // that one answer stands for every gear
        for (eTeam team : TEAMS)
            if (Team == team || Team == eTeam::None) battle.GearMgr.DestroyAllGear(team, AddToDiscardPile, MinMana, MaxMana, RunDeathEffect);
        return eTeam::None;
    }
    return gear && battle.GearMgr.DestroyGear(*gear, AddToDiscardPile, RunDeathEffect) ? gear->Team : eTeam::None;
}

void cCommandGearStealRandom::Execute(cCardBattle& battle) const {
    const eTeam victim = otherTeam(CasterTeam);
    std::vector<const cGearInst*> candidates;
    for (const cGearInst* gear : battle.GearMgr.GetAllGearForTeam(victim)) {
        const bool isWanted = (MaxCost == -1 || gear->ManaCost <= MaxCost) && (Subtype.empty() || gear->GearDef.HasSubtype(Subtype));
        if (isWanted && manager().Condition_CanGearBeStolen(*gear)) candidates.push_back(gear);
    }
    if (candidates.empty()) return;
    const int picked{manager().GetRandomIntegerInRange(0, int(candidates.size()) - 1)};
    const cGearInst& stolen = *candidates[std::size_t(picked)];
    manager().Execute(cCommandGearCopy{CasterTeam, stolen});
    if (stolen.IsInPlay()) manager().Execute(cCommandGearDestroy{.Team = victim, .InstId = stolen.InstId, .AddToDiscardPile = false});
}

cGearInst& cCommandGearCopy::Execute(cCardBattle&) const {
    cGearInst& copy = manager().Execute(cCommandGearCreate{.DefId = Gear.GearDef.DefId, .Team = CasterTeam, .RunEnterEffect = false});
    copy.ChargeCounters = Gear.ChargeCounters;
    if (RunEnterEffect && manager().Condition_CanEnterEffectsHappen(copy.GearDef, Gear.Team)) copy.Effect_ThisEnter();
    return copy;
}

void cCommandGearReturnGearToHand::Execute(cCardBattle& battle) const {
    cGearInst* const gear = battle.GearMgr.GetGearInst(Team, InstId);
    if (!gear || contains(ExcludedQuorvans, gear->GearDef.Quorvan)) return;
    battle.Player(HandOf).AddCardBackToHand(gear->GearDef.DefId);
    battle.GearMgr.DestroyGear(*gear, false, false);
}
