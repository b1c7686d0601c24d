// Gear that writes down what happens to cards and gear, in the order in which it hears of it. A test file registers it
// as a card of its own: RULE_CLASS(cGearInst990, cWitness) {};
#pragma once
#include "classes.h"

struct cWitness : cGearInst {
    using cNotes = std::vector<std::string>;
    static inline cNotes Heard;
    static cNotes TakeNotes() { return std::exchange(Heard, {}); }

    void Trigger_PlayerCardDrawn(eTeam team) override { Note("drawn, hand of", int(Battle().Player(team).Hand.size())); }
    void Trigger_PlayerDiscard(eTeam, const cCardDef& card) override { Note("discarded", card.DefId); }
    void Trigger_PlayerMill(eTeam, const std::vector<const cCardDef*>& cards) override { Note("milled", int(cards.size())); }
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam) override { Note("played", card.DefId); }
    void Trigger_PlayerPlayedNumCardsFromQuorvan(eTeam, int count, const cCardDef&) override { Note("of its faction", count); }
    void Trigger_CreatureTargeted(cCreatureInst& creature, const cRuleObject*) override { Note("aimed at", creature.DefId); }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override { Note("entered", creature.DefId); }
    void Trigger_HeroAbilityUsed(cHeroInst&, cHeroAbility& ability) override { Note("ability used", ability.AbilityIndex); }
    void Trigger_GearEntered(cGearInst& gear) override { Note("gear entered", gear.InstId); }
    void Trigger_GearDeath(cGearInst& gear) override { Note("gear lost", gear.InstId); }

private:
    static void Note(std::string_view what, int value) { Heard.push_back(std::string(what) + " " + std::to_string(value)); }
};
