// Bases and words that cards in several files share.
#pragma once
#include "cDefDataMgr.h"
#include "classes.h"

constexpr int halfOf(int health) { return health / 2 + health % 2; }    // rounded up

inline bool isGrounded(const cCreatureInst& creature) { return creature.AbilityValue(FLYING) <= 0; }

inline const cCardDef& cardOf(int id) { return cGlobals::GameData->GetCardDef(id); }

// ---- candidates for a pick, in the order in which they must be collected
inline std::vector<cSlotPos> corpses(eTeam team = eTeam::None) {
    std::vector<cSlotPos> found;
    for (const cCreatureSlotInst& slot : manager().CurrentBattle().CreatureSlotMgr.GetTeamSlots(team))
        if (slot.HasCorpse()) found.push_back(slot.At);
    return found;
}
template<class Test> std::vector<cGearInst*> gearOf(eTeam team, Test&& isWanted) {
    std::vector<cGearInst*> found;
    for (cGearInst* gear : manager().CurrentBattle().GearMgr.GetAllGearForTeam(team))
        if (isWanted(*gear)) found.push_back(gear);
    return found;
}
template<class Test> std::vector<std::size_t> placesOf(const cList<int>& pile, Test&& isWanted) {
    std::vector<std::size_t> found;
    for (std::size_t i = 0; i < pile.size(); ++i)
        if (isWanted(cardOf(pile[i]))) found.push_back(i);
    return found;
}
inline int takeFrom(cList<int>& pile, std::size_t place) {              // the card's id; nobody hears of it
    const int card = pile[place];
    pile.erase(pile.begin() + std::ptrdiff_t(place));
    return card;
}

// Moves a creature into its new owner's slot of the same number, unless something forbids that: then null.
inline cCreatureInst* takeOver(cSlotPos at, eTeam newOwner) {
    cCardBattle& battle = manager().CurrentBattle();
    if (!manager().Condition_CanCreatureBeStolen(battle.Slot(at))) return nullptr;
    const cSlotPos to{newOwner, at.Slot};
    manager().Execute(cCommandSlotSwapCreature{at, to});
    cCreatureInst* taken = battle.Slot(to).Creature();
    if (taken->IsAlive) taken->CalculateSummoningSickness();
    return taken;
}

// For hero stars that collect kinds of keywords and statuses: which of them an effect changes on a creature.
class cChangedKinds {
public:
    explicit cChangedKinds(const cCreatureInst& creature) : mCreature(creature) {
        if (manager().CurrentBattle().Stats()) mBefore.emplace(creature);       // it costs more than most effects
    }
    std::uint32_t Bits(std::uint32_t (*bitOf)(eAbilities)) const {
        if (!mBefore) return 0;
        std::uint32_t bits = 0;
        for (const cCreatureStateDelta& delta : cCreatureStateSnapshot(mCreature).GetSnapshotDeltas(*mBefore)) bits |= bitOf(delta.DeltaType);
        return bits;
    }

private:
    const cCreatureInst& mCreature;
    std::optional<cCreatureStateSnapshot> mBefore;
};

// ---- hero abilities

// Aimed at a creature or gear that costs little, on either side.
template<int MaxMana, eTargetTeam AiSide = EITHER> struct cCheapTargetAbility : cTargetedAbility<CREATUREORGEAR, EITHER, AiSide> {
    bool CanTargetCreature(cSlotPos at) const override { return this->StatAt(at, MANACOST) <= MaxMana; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.ManaCost <= MaxMana; }
};

// Gives a creature the same every time.
struct cGift {
    eAbilities Name;
    int Amount = 1;
};
template<eTargetTeam AiSide, cGift... Gifts> struct cGivingAbility : cTargetedAbility<CREATURE, EITHER, AiSide> {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        this->Give({{Gifts.Name, Gifts.Amount}...}, at);
        this->NotifyAbilityUsed();
    }
};

// Every living creature of its side has something more, as long as the ability may act.
template<cGift... Gifts> struct cOwnCreaturesHave : cHeroAbilityPassive {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        const int amount = ((name == Gifts.Name ? Gifts.Amount : 0) + ...);
        return amount != 0 && creature.Team == Own() && creature.IsAlive && MayBeUsed() ? amount : 0;
    }
};

// Aimed at an own slot without a creature or corpse.
struct cEmptySlotAbility : cTargetedAbility<CREATURE_SLOT, FRIENDLY> {
    bool CanTargetCreatureSlot(cSlotPos at) const override { return at.Team == Own() && IsEmpty(at); }
};

// Its use only arms it: until the next turn starts, or until it has acted, it answers to what happens.
struct cArmedAbility : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        mIsActive = true;
        NotifyAbilityUsed();
    }
    void Effect_ThisStartTurn(eTeam, double) override { mIsActive = false; }
    void CopyOwnState(const cBattleObjects& from) override { mIsActive = static_cast<const cArmedAbility&>(from).mIsActive; }

protected:
    bool mIsActive = false;
};

// Using it twice in one turn counts for a hero star, once a turn.
template<class Ability> struct cTwiceATurn : Ability {
    void Effect_ThisStartTurn(eTeam, double) override { mUsesThisTurn = 0; }

protected:
    void CountUse(std::string_view statistic) {
        if (this->CountsForStatistics() && ++mUsesThisTurn == 2) this->CountStat(statistic);
    }

private:
    int mUsesThisTurn = 0;
};
