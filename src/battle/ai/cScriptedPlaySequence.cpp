#include "ai/cScriptedPlaySequence.h"
#include "cBattleMgr.h"
#include "json.h"

namespace {

[[noreturn]] void fail(const std::string& fault) { throw cGameError("Scripted AI " + fault); }

int numberOf(const cJson& move, std::string_view key) { return asInt(member(move, key)); }

class cMove {
public:
    explicit cMove(const cJson& move)
        : mMove(move), mBattle(manager().CurrentBattle()), mOwn(mBattle.CurrentAttackingTeam), mEnemy(otherTeam(mOwn)), mHandIndex(FindCard()) {}

    cActionPtr Build() const {
        const std::string type = asText(member(mMove, "Type"));
        if (type == "PlayCreatureToBlock") return CastCreature(OnlyGap());
        if (type == "PlayCreatureToBlockCreature") return CastCreature(SlotOfEnemy("trying to block missing creature: "));
        if (type == "PlayCreatureNoOpposing") return CastCreature(FreeSlot());
        if (type == "PlayCreatureSlot") return CastCreature(EmptySlot());
        if (type == "PlayGear") return Cast(cBattleAction::CASTING_GEAR, {mOwn});
        if (type == "SetToDefend") return std::make_shared<cCreatureDefendBattleAction>(mOwn, numberOf(mMove, "Slot"));
        if (type == "CastSpell") return Cast(cBattleAction::CASTING_SPELL, {});
        if (type == "CastSpellOnCreatureSlot") return Cast(cBattleAction::CASTING_SPELL, {TeamOfMove(), numberOf(mMove, "Slot")});
        if (type == "CastSpellOnCreature") return Cast(cBattleAction::CASTING_SPELL, {TeamOfMove(), SlotOfEnemy("trying to target a missing creature: ")});
        if (type == "UseAbilityOnCreature")
            return std::make_shared<cHeroAbilityBattleAction>(mOwn, numberOf(mMove, "AbilityIndex"),
                                                              cActionTarget{mEnemy, SlotOfEnemy("trying to target missing creature: ")});
        if (type == "BanishCard") return std::make_shared<cDiscardCardBattleAction>(mOwn, mHandIndex, true);
        fail("doesn't know how to play move of type: " + type);
    }

private:
    int FindCard() const {
        if (!has(mMove, "CardId")) return 0;
        const int id = numberOf(mMove, "CardId");
        const cList<int>& hand = mBattle.Player(mOwn).Hand;
        const auto place = std::find(hand.begin(), hand.end(), id);
        if (place == hand.end()) fail("trying to play card which isn't in his hand.  ID: " + std::to_string(id));
        return int(place - hand.begin());
    }
    eTeam TeamOfMove() const { return eTeam(numberOf(mMove, "Team")); }
    cActionPtr Cast(cBattleAction::eCastingType casting, cActionTarget target) const {
        return std::make_shared<cCastCardBattleAction>(mOwn, casting, mHandIndex, target);
    }
    cActionPtr CastCreature(int slot) const { return Cast(cBattleAction::CASTING_CREATURE, cActionTarget::Slot({mOwn, slot})); }

    int OnlyGap() const {                                // where an enemy creature would get through
        std::vector<int> gaps;
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (mBattle.Slot({mEnemy, slot}).HasLiving() && !mBattle.Slot({mOwn, slot}).Creature()) gaps.push_back(slot);
        if (gaps.size() != 1) fail("trying to defend against " + std::to_string(gaps.size()) + " creatures, expected 1");
        return gaps.front();
    }
    int SlotOfEnemy(const std::string& otherwise) const {
        const int id = numberOf(mMove, "TargetDefId");
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot) {
            const cCreatureSlotInst& place = mBattle.Slot({mEnemy, slot});
            if (place.HasLiving() && place.Creature()->CreatureDef.DefId == id) return slot;
        }
        fail(otherwise + std::to_string(id));
    }
    int FreeSlot() const {
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (!mBattle.Slot({mOwn, slot}).Creature() && !mBattle.Slot({mEnemy, slot}).HasLiving()) return slot;
        fail("trying to play a creature in a slot with no opposing creature, but there were none available");
    }
    int EmptySlot() const {
        const int slot = numberOf(mMove, "Slot");
        if (slot < 0 || slot >= CREATURE_SLOTS) fail("trying to get unknown creature slot: " + std::to_string(slot));
        if (mBattle.Slot({mOwn, slot}).Creature()) fail("trying to play creature in occupied slot slot: " + std::to_string(slot));
        return slot;
    }

    const cJson& mMove;
    const cCardBattle& mBattle;
    const eTeam mOwn, mEnemy;
    const int mHandIndex;
};

} // namespace

cScriptedPlaySequence::cScriptedPlaySequence(const cJson& moves) : mScript(std::make_unique<cJson>(moves)) {}
cScriptedPlaySequence::~cScriptedPlaySequence() = default;

cActionPtr cScriptedPlaySequence::PeekAtNextSequenceStep() {
    if (!mScript->is_array() || mNext >= mScript->size()) return nullptr;
    return cMove((*mScript)[mNext++]).Build();
}

bool cScriptedPlaySequence::ExecutePoppedAction(const cActionPtr& action) {
    manager().CurrentBattle().AddBattleAction(action);
    manager().CurrentBattle().DoActions();
    return true;
}
