// Bases and words that cards in several files share.
#pragma once
#include "cDefDataMgr.h"
#include "classes.h"

constexpr int halfOf(int health) { return health / 2 + health % 2; }    // rounded up

inline bool isGrounded(const cCreatureInst& creature) { return creature.AbilityValue(FLYING) <= 0; }

inline const cCardDef& cardOf(int id) { return cGlobals::GameData->GetCardDef(id); }

// Visits the living creatures slot by slot, each as it stands when its turn comes.
template<class Visit> void eachLiving(eTeam team, Visit&& visit) {
    for (cCreatureSlotInst& slot : manager().CurrentBattle().CreatureSlotMgr.GetTeamSlots(team))
        if (slot.HasLiving()) visit(*slot.Creature());
}

inline bool hasAny(const cCreatureInst& creature, std::span<const eAbilities> names) {
    return std::ranges::any_of(names, [&](eAbilities name) { return creature.AbilityValue(name) > 0; });
}
inline auto withSubtype(std::string_view subtype) {
    return [subtype](const cCreatureInst& creature) { return creature.HasSubtype(subtype); };
}
inline bool isHarmed(const cCreatureInst& creature) { return hasAny(creature, ALL_STATUS_EFFECTS_NEGATIVE); }

// Removes all corpses of a side, or of both, and says how many there were.
inline int removeCorpses(eTeam team = eTeam::None) {
    return manager().Execute(cCommandSlotCorpseDestroy{team == eTeam::None ? cTargets(ALL) : cTargets(TEAM, team)});
}

// Hits everybody who is not of that faction for 1, heroes too, on both sides.
inline void hitAllBut(eQuorvans spared, const cRuleObject& source) {
    for (eTeam team : TEAMS) {
        manager().Execute(cCommandSlotDamageTarget{.Source = &source, .Amount = 1, .DamageType = MAGICAL, .Targets = {TEAM, team, ALL_QUORVANS & ~setOf({spared})}});
        if (manager().CurrentBattle().Hero(team).HeroDef->Quorvan != spared) manager().Execute(cCommandHeroDamage{&source, 1, MAGICAL, team});
    }
}

// Destroys all such gear of a side, and what joins it meanwhile.
template<class Test> void destroyGearWhere(eTeam team, Test&& isWanted) {
    const cGearMgr& gears = manager().CurrentBattle().GearMgr;
    constexpr int ALL_IDS = std::numeric_limits<int>::max();
    for (const cGearInst* gear = gears.Next(team, -1, ALL_IDS); gear; gear = gears.Next(team, gear->InstId, ALL_IDS))
        if (isWanted(*gear)) manager().Execute(cCommandGearDestroy{.Team = team, .InstId = gear->InstId});
}
inline void destroyAllGear(std::string_view subtype) {
    for (eTeam team : TEAMS) destroyGearWhere(team, [&](const cGearInst& gear) { return gear.Card->HasSubtype(subtype); });
}

// Hits the enemy hero or one of its creatures. One number decides between them, and another which creature it is.
inline void hitSomebody(const cRuleObject& source, int damage, eDamageTypes type) {
    const eTeam enemy = otherTeam(source.Team);
    const auto slots = manager().CurrentBattle().CreatureSlotMgr.GetTeamSlots(enemy);
    const auto creatures = std::ranges::count_if(slots, [](const cCreatureSlotInst& slot) { return slot.HasLiving(); });
    const double drawn{manager().GetRandomNumber()};
    if (int(drawn * double(creatures + 1)) == 0) manager().Execute(cCommandHeroDamage{&source, damage, type, enemy});
    else manager().Execute(cCommandSlotDamageTarget{.Source = &source, .Amount = damage, .DamageType = type, .Targets = {RANDOMFROMTEAM, enemy}});
}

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

// Takes up to `most` cards of a kind out of a pile, the first ones first, and hands each on.
template<class Use> void takeMatching(cList<int>& pile, eCardType type, int most, Use&& use) {
    for (std::size_t i = 0; i < pile.size() && most > 0;) {
        if (cardOf(pile[i]).CardType != type) {
            ++i;
            continue;
        }
        --most;
        use(takeFrom(pile, i));
    }
}

inline bool shareSubtype(const cSubtypes& some, const cSubtypes& others) { return std::ranges::find_first_of(some, others) != some.end(); }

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

// ---- creatures

// Did this creature deal it?
inline bool isFrom(const cDamageData& damage, const cCreatureInst& creature) {
    const cCreatureInst* const source = damage.Source ? damage.Source->AsCreature() : nullptr;
    return source && source->InstId == creature.InstId;
}

// Draws a keyword that each target can still gain, and gives it that.
inline void giveRandomKeyword(const cRuleObject& source, const cTargets& targets, bool withCorpsecraft = false) {
    manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst& creature) {
        const std::vector<eAbilities> names = GetAbilitiesToGain(creature, withCorpsecraft);
        const int drawn{manager().GetRandomIntegerInRange(0, int(names.size()) - 1)};
        return std::vector{cAbilityBuffInst{.Ability = names[std::size_t(drawn)], .Amount = 1, .SourceTeam = cBattleMgr::Source_GetTeam(&source)}};
    }, targets, &source});
}

// Hits the enemy hero on entering.
template<eDamageTypes Type> struct cHeroHitter : cCreatureInst {
    void Effect_ThisEnter() override {
        HitHero(Int("Damage"), Type, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Holds the opposite creature fast when it enters.
struct cTrapper : cCreatureInst {
    void Effect_ThisEnter() override {
        cCreatureInst* const opposed = LivingAt(Opposed());
        if (!opposed) return;
        GiveTo(*opposed, {{IMMOBILE, 1}});
        NotifyUsedTurnEffect();
    }
};

// Hurts its own hero when it enters without another elemental.
template<int Damage> struct cWildElemental : cCreatureInst {
    void Effect_ThisEnter() override {
        if (Count(Own(), setOf({ELEMENTAL})) >= 2) return;
        HitHero(Damage, MAGICAL, Own());
        NotifyUsedTurnEffect();
    }
};

// Attacks harder while it faces a creature of that faction.
template<eQuorvans Foe> struct cFoeOf : cCreatureInst {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != ATTACK || !IsAlive || !IsMe(creature)) return 0;
        const cCreatureInst* const opposed = LivingAt(Opposed());
        return opposed && opposed->Quorvan == Foe ? 2 : 0;
    }
};

// Takes some kinds of damage in its hero's place.
struct cGuardian : cCreatureInst {
    explicit cGuardian(std::initializer_list<eDamageTypes> types) : mTypes(setOf(types)) {}
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team != Own() || !contains(mTypes, damage.Type)) return;
        NotifyUsedTurnEffect();
        manager().Execute(cCommandSlotDamageTarget{.Source = damage.Source, .Amount = damage.Amount, .DamageType = damage.Type, .Targets = Here()});
        damage.Amount = 0;
    }

private:
    const std::uint64_t mTypes;
};

// Goes off once its tribute is paid.
struct cTimeBomb : cCounterCreatureInst {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || IsTributePaid() || !PayTribute()) return;
        RemoveCreature(Here());
        HitHero(6, MAGICAL, Enemy());
    }
};

// Its neighbours have an ability or stat more, corpses too.
struct cNeighbourLender : cCreatureInst {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    explicit cNeighbourLender(bool favourMiddle = true) { mShouldFavourMiddle = favourMiddle; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return IsAlive && name == mAbility && IsCreatureAdjacent(creature) ? mAmount : 0;
    }
};

// Never attacks, and turns into another creature when it dies.
struct cChrysalis : cCreatureInst {
    const int mCreatureId = Int("CreatureID");
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
    void CreateCorpse(int) override { Summon(mCreatureId, Here()); }
};

// A thing rather than a creature: it never attacks, and leaves no corpse.
struct cStructure : cCreatureInst {
    cStructure() { LeavesCorpse = false; }
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
};

// Takes less from every physical blow.
template<int Less> struct cThickSkin : cCreatureInst {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (damage.Type != PHYSICAL || damage.Amount <= 0) return;
        damage.Amount = std::max(damage.Amount - Less, 0);
        NotifyUsedTurnEffect();
    }
};

// Nothing of that faction hurts it or aims at it.
template<eQuorvans Foe> struct cUntouchedBy : cCreatureInst {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (cBattleMgr::Source_GetQuorvan(damage.Source) != Foe) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject* source) const override {
        return !(IsAlive && Holds(slot) && cBattleMgr::Source_GetQuorvan(source) == Foe);
    }
};

// Its side's creatures of one subtype have one more of an ability while it lives, itself included.
struct cTribalLeader : cCreatureInst {
    cTribalLeader(std::string_view subtype, eAbilities gift) : mSubtype(subtype), mGift(gift) {}
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == mGift && IsAlive && creature.IsAlive && creature.Team == Own() && creature.HasSubtype(mSubtype) ? 1 : 0;
    }

private:
    const std::string_view mSubtype;
    const eAbilities mGift;
};

// Only its own side may aim spells and hero abilities at it.
struct cElusive : cCreatureInst {
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject* source) const override {
        return !Holds(slot) || cBattleMgr::Source_GetTeam(source) == Own();
    }
};

// ---- gear

// Acts at the start of each of its side's turns.
struct cTurnGear : cGearInst {
    void Effect_ThisStartTurn(eTeam team, double) override { if (team == Own()) Act(); }
    virtual void Act() = 0;
};

// Revives a corpse of its side every turn.
struct cReviver : cTurnGear {
    void Act() override {
        std::vector<cSlotPos> candidates = corpses(Own());
        std::erase_if(candidates, [&](cSlotPos at) { return CorpseAt(at)->HasSubtype("token"); });
        const auto corpse = PickOne(candidates);
        if (!corpse) return;
        Summon(-1, *corpse);
        NotifyUsedTurnEffect();
    }
};

// Takes the damage that its hero would have taken, until it is used up.
template<eDamageTypes Type, bool Flashes = true> struct cShieldGear : cGearInst {
    cShieldGear() { ChargeCounters = Int("Absorb"); }
    explicit cShieldGear(int charges) { ChargeCounters = charges; }
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (ChargeCounters <= 0 || hero.Team != Own() || damage.Type != Type || damage.Amount <= 0) return;
        const int absorbed = std::min(damage.Amount, ChargeCounters);
        damage.Amount -= absorbed;
        ChargeCounters -= absorbed;
        if (Flashes) NotifyUsedTurnEffect();
        ShowMessage(std::to_string(ChargeCounters) + " Left");
        if (ChargeCounters == 0) DestroyMyself();
    }
};

// ---- worlds

// Acts at the start of every turn, for whichever side it is.
struct cTurnWorld : cWorldInst {
    void Effect_ThisStartTurn(eTeam team, double turn) override {
        Act(team);
        cWorldInst::Effect_ThisStartTurn(team, turn);
    }
    virtual void Act(eTeam starting) = 0;
};

// ---- spells

// Gives one creature the "Amount" of an "Ability" for good.
template<eTargetTeam Side, eTargetTeam AiSide = Side> struct cGivingSpell : cTargetedSpell<CREATURE, Side, AiSide> {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { this->Give({{this->Name("Ability"), this->Int("Amount")}}, at); }
};

// Hits one creature.
struct cStrikingSpell : cTargetedSpell<CREATURE, EITHER, ENEMY> {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(Int("Damage"), MAGICAL, at); }
};

// Brings a new creature into every empty slot of an area.
template<eAreaOfEffect Area> struct cSummoningSpell : cUntargetedSpell {
    void ExecuteSpell() override { manager().Execute(cCommandSlotAddCreature{Int("Creature"), {Area, Own()}}); }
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
