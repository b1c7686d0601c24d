/*
 * Carries out the commands that damage creatures and that fill, swap or empty their slots. An
 * Execute first settles its targets, drawing from the manager's random numbers where a place is
 * left open, and then changes the slots. A creature is set into its slot before entry effects or
 * notices run, because those may look at the slot or change it again. Places drawn at random are
 * written back into the command's own position.
 */
#include "commands/slots.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "commands/cards.h"
#include "commands/creatures.h"
#include "commands/heroes.h"

// ------------------------------------------------------------------ damage
int cCommandSlotDamageTarget::DrawAmount() const {
    // Without a real range no random number is used up. Amount 2 with RandomMaxDamage 4 draws 2, 3
    // or 4, while the default of -1 gives 2 at once.
    if (RandomMaxDamage <= Amount) return Amount;
    const int drawn{manager().GetRandomIntegerInRange(Amount, RandomMaxDamage)};
    return drawn;
}

void cCommandSlotDamageTarget::Hit(cCreatureSlotInst& slot, int amount) {
    cCreatureInst* const creature = slot.Creature();
    if (!creature) return;                               // a random slot may hold nothing
    // Counted before the damage, since the hit itself may change whether the creature can be
    // destroyed. Other damage counts even if armor then absorbs it all.
    if (DamageType != DESTROY || manager().Condition_CanCreatureBeDestroyed(*creature)) ++TargetsHit;
    cDamageData damage{Source, amount, DamageType, Piercing};
    creature->TakeDamage(damage);
    manager().CurrentBattle().Log(cQuorvansLog::FILTER_CREATURE_ABILITIES, "Source ", Source ? Source->DefId : -1, " dealing ", amount,
                                  " damage to creature ", creature->DefId);
}

void cCommandSlotDamageTarget::Execute(cCardBattle& battle) {
    std::vector<cCreatureSlotInst*> slots = GetCreatureTargetsArray(battle, Targets, Source);
    // A random slot area stays unfiltered, so that slots without a creature keep their share in
    // the draw.
    if (Targets.Area != RANDOMSLOTFROMTEAM) slots = FilterCreatureArray(std::move(slots), Targets);
    const int count = int(slots.size());
    switch (Targets.Area) {
    case RANDOMFROMTEAM: case RANDOMALL: case RANDOMSLOTFROMTEAM: case RANDOMOTHERCREATURE: {
        if (!count) break;
        // The slot is drawn first and the damage second.
        const int picked{manager().GetRandomIntegerInRange(0, count - 1)};
        return Hit(*slots[std::size_t(picked)], DrawAmount());
    }
    case RANDOMCREATUREORHEROFROMTEAM: {
        // Here the damage is drawn before the target, the other way round from the case above.
        // Without creatures nothing is drawn and the hero takes the plain Amount.
        const int amount = count ? DrawAmount() : Amount;
        int picked = 0;
        // The upper bound is count itself, and that extra number stands for the hero. With two
        // creatures, 0 and 1 pick a creature and 2 picks the hero.
        if (count) picked = int(manager().GetRandomIntegerInRange(0, count));
        if (picked < count) return Hit(*slots[std::size_t(picked)], amount);
        manager().Execute(cCommandHeroDamage{Source, amount, DamageType, Targets.At.Team});
        ++TargetsHit;
        return;
    }
    default:
        // The amount is drawn before Hit looks at the slot, so a creature that an earlier hit has
        // removed still uses up its number.
        for (cCreatureSlotInst* slot : slots) Hit(*slot, DrawAmount());
    }
    if (!count) logNoHit(battle, Source);
}

// ------------------------------------------------------------------ creatures enter
static void runEntryEffect(cCreatureInst& creature) {    // after which it may stand here no more
    if (manager().Condition_CanEnterEffectsHappen(*creature.Card, creature.Team)) creature.Effect_ThisEnter();
}

template<class T> static std::optional<T> pickOne(const std::vector<T>& candidates) {
    // An empty list gives nothing and leaves the random numbers untouched.
    if (candidates.empty()) return {};
    const int picked{manager().GetRandomIntegerInRange(0, int(candidates.size()) - 1)};
    return candidates[std::size_t(picked)];
}

static std::vector<int> emptySlots(const cCardBattle& battle, eTeam team, bool corpsesAreEmpty = false) {
    std::vector<int> empty;
    // A corpse is still a creature in its slot, so it blocks the slot unless the caller lets
    // corpses count as empty.
    for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetTeamSlots(team))
        if (!slot.Creature() || (corpsesAreEmpty && slot.HasCorpse())) empty.push_back(slot.At.Slot);
    return empty;
}

void cCommandSlotPutCreatureInSlot::Execute(cCardBattle& battle) {
    if (At.Team == eTeam::None) {
        std::vector<eTeam> teams(TEAMS.begin(), TEAMS.end());
        // Sides without room leave the list before the draw, so the side that is drawn has a free
        // slot. Corpses block here whatever CorpsesAreEmpty says.
        std::erase_if(teams, [&](eTeam team) { return emptySlots(battle, team).empty(); });
        const auto team = pickOne(teams);
        if (!team) return;
        At.Team = *team;
    }
    if (At.Slot == -1) {
        const auto slot = pickOne(emptySlots(battle, At.Team, CorpsesAreEmpty));
        if (!slot) return;
        At.Slot = *slot;
    }
    cCreatureSlotInst& slot = battle.Slot(At);
    // The occupant's card must be read now, because SetCreature below replaces that creature.
    const cCardDef& card = cGlobals::GameData->GetCardDef(CreatureDefId < 0 && slot.Creature() ? slot.Creature()->DefId : CreatureDefId);
    if (card.CardType != eCardType::CREATURE) throw cGameError("Reassemble card Id is not a creature card.  Id: " + std::to_string(card.DefId));
    cCreatureInst& creature = cCreatureInst::GetSpecificCreatureInst(card, At);
    if (ReassembleValue > 0) {
        creature.Reassemble(ReassembleValue);
        creature.RecalculateAttackAndHealthModifiers();
    }
    if (ForcedManaCost != -1) creature.ManaCost = ForcedManaCost;
    slot.SetCreature(&creature);
    if (!Alive) creature.SilentlyKill();
    // Runs once the creature stands in its slot, and before its turn of entry is recorded.
    if (RunEnterEffect) runEntryEffect(creature);
    if (battle.CurrentPhase == ePhase::Start) creature.EnteredDuringStartPhaseTurnNumber = battle.CurrentTurnNumber;
    // Set before summoning sickness is calculated, which depends on the turn of entry.
    creature.TurnEntered = battle.CurrentTurnNumber;
    creature.CalculateSummoningSickness();
    // Comes last, so that listeners meet a finished creature. One that was put in dead is not
    // announced.
    if (Alive) manager().Notify_CreatureEntered(At);
}

void cCommandSlotAddCreature::Execute(cCardBattle& battle) {
    const cCardDef& card = cGlobals::GameData->GetCardDef(CreatureDefId);
    for (cCreatureSlotInst* slot : GetCreatureTargetsArray(battle, Targets)) {
        // Checked as the loop reaches the slot, so one that an earlier entry effect has filled is
        // passed over. A corpse also counts as filled.
        if (slot->Creature()) continue;
        cCreatureInst& creature = cCreatureInst::GetSpecificCreatureInst(card, slot->At);
        slot->SetCreature(&creature);
        runEntryEffect(creature);
        creature.TurnEntered = battle.CurrentTurnNumber;
        creature.CalculateSummoningSickness();
        manager().Notify_CreatureEntered(slot->At);
    }
}

void cCommandSlotCopyCreature::Execute(cCardBattle& battle) {
    cCreatureInst& copy = Creature.Clone();
    copy.TakeNewInstId();                                // used up even when there is no room
    copy.IsCreatureInPlay = InPlay;
    copy.SetTeam(At.Team);
    if (At.Slot == -1) {
        const auto slot = pickOne(emptySlots(battle, At.Team));
        if (!slot) return;
        At.Slot = *slot;
    }
    copy.SetSlot(At.Slot);
    battle.Slot(At).SetCreature(&copy);
    if (RunEnterEffect) runEntryEffect(copy);
    // The slot is read again because the entry effect may have removed or replaced the copy. The
    // subtypes go to whoever stands there now.
    if (cCreatureInst* entered = battle.Slot(At).Creature())
        for (const std::string& subtype : ExtraSubtypes) entered->AddSubtype(subtype);
    copy.CalculateSummoningSickness();                   // it keeps the turn in which the other had entered
    if (Notify) manager().Notify_CreatureEntered(At);
}

void cCommandCreatureTurnInto::Execute(cCardBattle& battle) {
    cCreatureSlotInst& slot = battle.Slot(At);
    if (!slot.HasLiving()) return;
    cCreatureInst& creature = cCreatureInst::GetSpecificCreatureInst(cGlobals::GameData->GetCardDef(CreatureDefId), At);
    // Carried over while the slot still holds the old creature, so the change neither readies a
    // creature nor makes it wait again.
    creature.HasSummoningSickness = slot.Creature()->HasSummoningSickness;
    slot.SetCreature(&creature);
}

void cCommandPolymorphCreature::Execute(cCardBattle& battle) {
    constexpr int POLYMORPH_CARD_ID = 352;
    cCreatureSlotInst& slot = battle.Slot(At);
    cCreatureInst* const original = slot.Creature();
    // A protected creature ends the command before the new form is made.
    if (original && (original->AbilityValue(PURESOUL) > 0 || !original->Condition_CanCreatureGainNegativeStatusEffects())) return;
    cCreatureInst& form = cCreatureInst::GetSpecificCreatureInst(cGlobals::GameData->GetCardDef(POLYMORPH_CARD_ID), At);
    form.KeepOriginal(original);
    slot.SetCreature(&form);
    const cAbilityBuffInst stacks{.Ability = POLYMORPHED, .Amount = Stacks, .SourceTeam = Source ? Source->Team : eTeam::None};
    // The buff is aimed at the slot, so it must follow SetCreature or it would land on the
    // original. The lambda refers to the local stacks and is valid only during this call.
    manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst&) { return std::vector{stacks}; }, At, Source});
}

// ------------------------------------------------------------------ creatures move and leave
void cCommandSlotSwapCreature::Execute(cCardBattle& battle) {
    if (Destination.Slot == -1) {
        // From slot 1 the choice is between 0 and 2. At least two numbers remain, so pickOne has
        // something to return. The slot is drawn before the side.
        std::vector<int> others{0, 1, 2};
        std::erase(others, Origin.Slot);
        Destination.Slot = *pickOne(others);
    }
    if (Destination.Team == eTeam::None) {
        const int side{manager().GetRandomIntegerInRange(0, 1)};
        Destination.Team = eTeam(side);
    }
    cCreatureSlotInst &origin = battle.Slot(Origin), &destination = battle.Slot(Destination);
    // Both are read before either slot is written, otherwise the first write would lose a
    // creature.
    cCreatureInst *const moved = origin.Creature(), *const other = destination.Creature();
    origin.SetCreature(other);
    destination.SetCreature(moved);
    // Brings the creature's own team and slot into line with where it now stands. An empty slot
    // passes null, and an order to defend is dropped when the sides differ.
    const auto settle = [&](cCreatureInst* creature, cSlotPos at) {
        if (!creature) return;
        if (Origin.Team != Destination.Team) creature->SetToDefend = false;
        creature->SetTeam(at.Team);
        creature->SetSlot(at.Slot);
    };
    settle(moved, Destination);
    if (moved && GiveSummoningSickness) moved->HasSummoningSickness = true;
    settle(other, Origin);
}

int cCommandSlotCorpseDestroy::Execute(cCardBattle& battle) const {
    if (Targets.Area != SINGLETARGET && Targets.Area != TEAM && Targets.Area != ALL && Targets.Area != RANDOMALL)
        throw cGameError("Error getting targets.  This Area Of Effect type is not implemented yet for destroying corpses.");
    std::vector<cCreatureSlotInst*> slots = GetCreatureTargetsArray(battle, Targets);
    // Must come before the draw, so that RANDOMALL picks among corpses only. If none are left the
    // result is 0.
    std::erase_if(slots, [](const cCreatureSlotInst* slot) { return !slot->HasCorpse(); });
    if (Targets.Area == RANDOMALL)
        if (const auto picked = pickOne(slots)) slots = {*picked};
    for (cCreatureSlotInst* slot : slots) {
        slot->RemoveCorpse(true);
        slot->ShowRemoveCorpseSwf = true;
    }
    return int(slots.size());
}

void cCommandSlotReturnCreatureToHand::Execute(cCardBattle& battle) const {
    cCreatureSlotInst& slot = battle.Slot(At);
    // A corpse gives no card back but is cleared all the same. The hand is that of HandOf, which
    // need not be the side of the slot.
    if (slot.HasLiving() && !contains(ExcludedQuorvans, slot.Creature()->Quorvan)) battle.Player(HandOf).AddCardBackToHand(slot.Creature()->DefId);
    slot.SetCreature(nullptr);
}

void cCommandSlotRemoveCreature::Execute(cCardBattle& battle) const {
    for (cCreatureSlotInst* slot : GetCreatureTargetsArray(battle, Targets)) slot->RemoveCreature(Banish);
}

void cCommandPlayerMoveCreatureToDeck::Execute(cCardBattle& battle) {
    std::vector<cCreatureSlotInst*> slots = GetCreatureTargetsArray(battle, Targets);
    if (Targets.Area != RANDOMSLOTFROMTEAM) slots = FilterCreatureArray(std::move(slots), Targets);
    if (Targets.Area == RANDOMFROMTEAM || Targets.Area == RANDOMALL || Targets.Area == RANDOMSLOTFROMTEAM)
        if (const auto picked = pickOne(slots)) slots = {*picked};
    for (cCreatureSlotInst* slot : slots) {
        if (!slot->Creature()) continue;
        ++TargetsHit;
        // Card and side are read while the creature is still there. Only the card's id is passed
        // on, not the state of this creature.
        manager().Execute(cCommandPlayerAddCardToDeck{slot->Creature()->DefId, slot->At.Team, Position});
        slot->RemoveCreature();
    }
}
