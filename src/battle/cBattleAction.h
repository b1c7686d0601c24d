// One step of a player: of the local one, the computer opponent or the peer of a live battle. All go through the same
// queue of the battle.
//
// Its fields may come from outside, so nothing indexes with them before the battle has tested them.
#pragma once
#include "cJson.h"
#include "names.h"
#include <functional>
#include <memory>
#include <span>
#include <variant>

struct cBattleAction;
using cActionPtr = std::shared_ptr<cBattleAction>;       // queue, log, plans and callbacks share it

struct cActionTarget {
    eTeam TargetTeam = eTeam::None;
    int TargetSlot = -1;                                 // or the gear's InstId, or the ability's index
    bool TargetHero = false, TargetAbility = false, TargetGear = false;

    static cActionTarget Slot(cSlotPos at) { return {at.Team, at.Slot}; }
    static cActionTarget Hero(eTeam team) { return {team, -1, true}; }
    static cActionTarget Ability(eTeam team, int index) { return {team, index, false, true}; }
    static cActionTarget Gear(eTeam team, int instId) { return {team, instId, false, false, true}; }
};

struct cBattleAction : cActionTarget {
    enum eType { CAST, DISCARD, ABILITY, REMOVE_CORPSE, END_TURN, DEFEND_CREATURE, MOVE_CREATURE, FORFEIT, START_TURN };
    enum eCastingType { CASTING_CREATURE, CASTING_GEAR, CASTING_RUNE, CASTING_SPELL };

    cBattleAction(eType type, eTeam team) : Type(type), Team(team) {}

    eType Type;
    eTeam Team;
    int CastingType = -1, HandIndex = -1, AbilityIndex = -1;
    int Slot = -1, SourceSlot = -1;                      // of the acting side
    int Time = 0;                                        // seconds on the turn clock
    bool WasBanish = false;
    int CardDefId = -1;                                  // of a cast: for display and plans, neither logged nor sent

    bool WaitForAttackAnimation = false;                 // as its spell or ability says; only peers want to know

    // ---- while it runs
    bool SuccessfulAction = false;
    std::function<void()> AiCallback;                    // called once it has finished, in whatever way
    std::function<void(cBattleAction&)> LivePlayCallback;       // called once it has finished successfully
    void CleanUp() { AiCallback = nullptr; LivePlayCallback = nullptr; }

    // ---- live battles
    bool CameFromRemotePlayer = false;
    std::string InitialHash, FinalHash;                  // digests of the state text before and after

    // The log text is numbers and flags between commas. The message is an object of numbers (each one signed byte on
    // the wire), flags and texts under one-letter keys. Both throw for an unknown type.
    std::string ToLogString() const;
    static cActionPtr CreateFromLogString(std::string_view text);
    cJson ToSFSObject() const;
    static cActionPtr CreateFromSFSObject(const cJson& message);
    std::string toString() const;                        // for logs and plans

private:
    struct cField;                                       // which fields a type has, in the order of its texts
    static std::span<const cField> Fields(eType type);
    static cActionPtr Create(int type);
    void FindCard();                                     // of a cast, in the hand as it is now
};

struct cCastCardBattleAction : cBattleAction {
    cCastCardBattleAction(eTeam team, eCastingType casting, int handIndex, cActionTarget target = {}) : cBattleAction(CAST, team) {
        static_cast<cActionTarget&>(*this) = target;
        CastingType = casting;
        HandIndex = handIndex;
    }
};
struct cHeroAbilityBattleAction : cBattleAction {
    cHeroAbilityBattleAction(eTeam team, int abilityIndex, cActionTarget target = {}) : cBattleAction(ABILITY, team) {
        static_cast<cActionTarget&>(*this) = target;
        AbilityIndex = abilityIndex;
    }
};
struct cDiscardCardBattleAction : cBattleAction {
    cDiscardCardBattleAction(eTeam team, int handIndex, bool wasBanish = false) : cBattleAction(DISCARD, team) {    // -1: a random card
        HandIndex = handIndex;
        WasBanish = wasBanish;
    }
};
struct cRemoveCorpseBattleAction : cBattleAction {
    cRemoveCorpseBattleAction(eTeam team, int slot) : cBattleAction(REMOVE_CORPSE, team) { Slot = slot; }
};
struct cCreatureDefendBattleAction : cBattleAction {
    cCreatureDefendBattleAction(eTeam team, int slot) : cBattleAction(DEFEND_CREATURE, team) { Slot = slot; }
};
struct cMoveCreatureBattleAction : cBattleAction {
    cMoveCreatureBattleAction(eTeam team, int sourceSlot, int targetSlot) : cBattleAction(MOVE_CREATURE, team) {
        SourceSlot = sourceSlot;
        TargetSlot = targetSlot;
    }
};
struct cEndTurnBattleAction : cBattleAction {
    explicit cEndTurnBattleAction(eTeam team) : cBattleAction(END_TURN, team) {}
};
struct cForfeitBattleAction : cBattleAction {
    explicit cForfeitBattleAction(eTeam team) : cBattleAction(FORFEIT, team) {}
};
struct cStartTurnBattleAction : cBattleAction {
    cStartTurnBattleAction(eTeam team, int time) : cBattleAction(START_TURN, team) { Time = time; }
};
