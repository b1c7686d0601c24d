// What every card, hero and ability class has: where it comes from, and the words in which it says what it does.
#pragma once
#include "cAbilityBuffInst.h"
#include "cBattleMemory.h"
#include "cCardDef.h"
#include "cTargets.h"
#include <cstdint>
#include <optional>
#include <stdexcept>

class cCardBattle;
class cCreatureSlotInst;
class cRuleObject;
struct cGearInst;

using cHooks = std::uint64_t;                            // a bit for each hook of hooks.h

// One row of a class table.
struct cClass {
    std::string_view Name;                               // "cCreatureInst188"
    cRuleObject& (*Make)(cBattleMemory&);
    cHooks Hooks;                                        // those that the class overrides
    bool HasCastCondition;                               // it overrides Condition_CanPlayThisCard
};

// The registry of classes.h.
const cClass* findClass(std::string_view name);          // null when there is none
// A card's class, without any search. An id above 5000 is another print of the card 5000 lower. A card without a class
// of its own plays plain; a spell without one gives null, and cannot be cast.
const cClass* classOf(const cCardDef& card);

// The factory hands these to the base constructor, so that card classes need no constructor of their own.
struct cMakeArgs {
    const cClass* Class;
    const cParams* Params;
    int DefId;
    eTeam Team;
    int Slot = -1;                                       // or the ability's index
    const cCardDef* Card = nullptr;
    int Level = 0;                                       // of an ability
    const cRuleObject* Original = nullptr;               // of a clone

    static inline const cMakeArgs* Current = nullptr;
    static const cMakeArgs& Now() { return Current ? *Current : throw std::logic_error("built without its factory"); }
};
// The only way to build a class of the registry. Its constructor may read the battle, but draws nothing and runs no
// command: objects are also built to be asked, and while a battle is being cloned.
template<class T> T& makeObject(const cMakeArgs& args) {
    struct cScope {
        const cMakeArgs* Before;
        ~cScope() { cMakeArgs::Current = Before; }
    } scope{std::exchange(cMakeArgs::Current, &args)};
    return static_cast<T&>(args.Class->Make(*cBattleMemory::Current));
}

// A random number must be given a name before it is used: `const int n{Random(0, 2)};` compiles, and
// `f(Random(0, 2), Random(0, 2))` does not, because C++ leaves open which of the two would be drawn first.
template<class T> struct cDraw {
    T Value;
    explicit operator T() const { return Value; }
};

enum class eKind : std::uint8_t { Creature, Spell, Gear, World, Ability, Hero, Effect };

class cRuleObject {
public:
    cRuleObject(const cRuleObject&) = default;
    cRuleObject& operator=(const cRuleObject&) = delete;
    virtual ~cRuleObject() = default;

    cHooks Hooks;
    const cClass* Class;
    const cParams* Params;
    const cCardDef* Card;                                // null for heroes, abilities and effects
    int DefId;                                           // of the card; of the hero for an ability
    eTeam Team;                                          // for a world card: the side that played it
    eKind Kind;

    virtual bool Condition_CanPlayThisCard() const { return true; }     // asked of a card in hand
    const cCreatureInst* AsCreature() const;             // null for any other kind

protected:
    explicit cRuleObject(eKind kind, const cMakeArgs& a = cMakeArgs::Now())
        : Hooks(a.Class->Hooks), Class(a.Class), Params(a.Params), Card(a.Card), DefId(a.DefId), Team(a.Team), Kind(kind) {}
    cRuleObject(eKind kind, eTeam team)                  // built past the factory: asked for every hook
        : Hooks(~cHooks{}), Class(nullptr), Params(nullptr), Card(nullptr), DefId(-1), Team(team), Kind(kind) {}

    // ---- The vocabulary. What only reads is const; what acts is not, so no condition or modifier can call it.
    // A team of None means both sides, side 0 first.

    // The card's or ability's parameters. A missing one is an error that names it.
    int Int(cKey key) const;
    const std::string& Text(cKey key) const;
    eAbilities Name(cKey key) const;
    eQuorvans Faction(cKey key) const { return quorvanFromText(Text(key)); }
    cQuorvans Factions(cKey key) const;                  // that one, or all for "ALL"
    cCardTypes Kinds(cKey key) const;

    eTeam Own() const { return Team; }
    eTeam Enemy() const { return otherTeam(Team); }
    const cCardBattle& Battle() const;
    const cCreatureInst* LivingAt(cSlotPos at) const;    // null for an empty slot and for a corpse
    const cCreatureInst* CorpseAt(cSlotPos at) const;
    bool IsEmpty(cSlotPos at) const;                     // neither a creature nor a corpse
    int StatAt(cSlotPos at, eAbilities name) const;      // of a corpse too; an empty slot is an error
    int Count(eTeam team, cQuorvans only = ALL_QUORVANS) const;         // living creatures
    int Count(eTeam team, std::string_view subtype) const;
    int CountCorpses(eTeam team) const;

    cCardBattle& Battle();
    cCreatureInst* LivingAt(cSlotPos at) { return const_cast<cCreatureInst*>(std::as_const(*this).LivingAt(at)); }
    cCreatureInst* CorpseAt(cSlotPos at) { return const_cast<cCreatureInst*>(std::as_const(*this).CorpseAt(at)); }
    std::vector<cCreatureInst*> Living(eTeam team, const cCreatureFilter& which = nullptr);     // candidates, by slot
    std::vector<cSlotPos> EmptySlots(eTeam team) const;

    cDraw<int> Random(int low, int high);                // both included; always one draw
    template<class T> std::optional<T> PickOne(const std::vector<T>& from) {    // no draw for an empty list
        if (from.empty()) return {};
        const int i{Random(0, int(from.size()) - 1)};
        return from[std::size_t(i)];
    }
    template<class T> T* PickOne(const std::vector<T*>& from) {
        if (from.empty()) return nullptr;
        const int i{Random(0, int(from.size()) - 1)};
        return from[std::size_t(i)];
    }

    int HitSlots(int amount, eDamageTypes type, const cTargets& targets);       // the number of creatures hit
    void HitHero(int amount, eDamageTypes type, eTeam team);                    // None: one of them at random
    void HealSlots(int amount, const cTargets& targets);                        // -1: what each one lacks
    void HealHero(int amount, eTeam team);
    void LoseHealth(int amount, cSlotPos at);            // for good, or as damage when that would kill

    using cBuffs = std::initializer_list<cAbilityBuffInst>;
    void Give(cBuffs buffs, const cTargets& targets);    // through the command: living creatures only
    void GiveTo(cCreatureInst& creature, cBuffs buffs, bool isOriginal = true);     // straight, no test

    void Summon(int cardId, cSlotPos at, bool enterEffect = false);     // a slot of -1: a random empty one
    bool RemoveCorpse(cSlotPos at);
    void RemoveCreature(cSlotPos at, bool banish = false);              // without a death
    bool DestroyGear(const cGearInst& gear);             // false when something protects it, or it has left

    void AddMana(int amount, eTeam team);
    int AddCharges(int amount, eTeam team, int ability = -1);           // -1: every one; the change that was made
    int AddRandomCharge(int amount, eTeam team);

    void Draw(int cards, eTeam team);
    std::vector<int> Mill(int cards, eTeam team);        // their ids, the former top first
    void AddToHand(int cardId, eTeam team);
    int DiscardRandom(eTeam team);                       // the card's id, -1 for an empty hand
    void BanishFromDiscardPile(int cards, eTeam team);   // the latest first

    template<class T> void AddGlobalEffect(T effect);    // AddGlobalEffect(cGlobalEffectPlayedSpellLink(1, Own()))

    // Hero statistics, which only the local player's own turns in a battle that counts may change.
    bool CountsForStatistics() const;
    void CountStat(std::string_view name, int amount = 1);
    void MarkStatBits(std::string_view name, std::uint32_t bits);

private:
    std::string Owner() const;                           // of the parameters, for their errors
    int CountSlots(eTeam team, const std::function<bool(const cCreatureSlotInst&)>& which) const;
};
