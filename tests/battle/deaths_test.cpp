// What a death sets off, what stays in the slot, and for how long.
#include "cBattleScene.h"
#include "cConstants.h"

namespace {

// Kills creatures on small boards and checks what is left in the slot, what reaches the discard
// pile and what the heroes gain or lose. The rule classes provoke the special cases, and the scene
// registers them before it defines their cards. Kill deals the damage and then settles the battle,
// because a blow alone need not complete a death. Left and Discarded turn the board and the pile
// into plain values that can be compared. A new scene is built for each case, so nothing carries
// over.
constexpr int MORTAL = 2140, TOKEN = 2141, GHOST = 2142, MOURNER = 2143, DEMIGOD = 2144, RAISER = 2145;
constexpr int SILENCE = 2146, CREMATION = 2147, CRYPT = 2148, PYRE = 2149, PHOENIX = 2150;
constexpr int RISEN = cConstants::REASSEMBLE_CARD_ID;
constexpr cSlotPos HERE{MINE, 1}, OPPOSITE_HERE{THEIRS, 1};

RULE_CLASS(cCreatureInst2142, cCreatureInst) {
    // Set at construction, so it holds whichever way the creature dies; its card then goes
    // straight to the discard pile.
    cCreatureInst2142() { LeavesCorpse = false; }
};
// Its death strikes everybody.
RULE_CLASS(cCreatureInst2143, cCreatureInst) {
    // The damage type is read from the card's own text, so DefineMourner can switch between a blow
    // that only lowers health and one that kills outright.
    void Effect_ThisDeath() override { HitSlots(2, damageTypeFromText(Text("Damage")), {ALL}); }
};
RULE_CLASS(cCreatureInst2144, cDemigodInst) {};
// A plain creature takes the place of whoever dies on its side.
RULE_CLASS(cCreatureInst2145, cCreatureInst) {
    // Deaths on the other side and its own death are passed over. The slot handed in is used for
    // the summons, so the newcomer stands exactly where the creature fell.
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override { if (at.Team == Team && !IsMe(creature)) Summon(1, at); }
};
RULE_CLASS(cGearInst2146, cGearInst) {
    // Refuses whatever the card and the side, so a test may give this gear to the opponent and
    // still silence its own creatures.
    bool Condition_CanDeathEffectsHappen(const cCardDef&, eTeam) const override { return false; }
};
RULE_CLASS(cGearInst2147, cGearInst) {
    bool Condition_CanLeaveCorpse() const override { return false; }
};
RULE_CLASS(cGearInst2148, cGearInst) {
    // One turn more means two starts more, one of each side. Several of these gears add up.
    int Modifier_ExtraCorpseTurns() const override { return 1; }
};
// Whoever enters the other side is burned; whoever is on its own comes back. Together they could go on for ever.
RULE_CLASS(cGearInst2149, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override { if (at.Team != Team) HitSlots(3, MAGICAL, creature.Here()); }
};
RULE_CLASS(cGearInst2150, cGearInst) {
    // Only Reassemble on a creature of its own side gets the 3. A creature comes back with as much
    // health as that ability says, so it returns with 3 and the burning gear's 3 damage kills it
    // again.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return creature.Team == Team && name == REASSEMBLE ? 3 : 0; }
};

}
CLASS_TABLE(deaths_test)
namespace {

class cDeathScene : public cBattleScene {
public:
    // The returning card 154 is defined here with 2 health, so that a returned creature with 4
    // health can only have it from the ability and not from its card.
    cDeathScene() {
        registerClasses(deaths_test());
        for (int card : {MORTAL, GHOST, RAISER, RISEN}) Define({.Id = card, .Attack = 0, .Health = 2});
        Define({.Id = TOKEN, .Attack = 0, .Health = 2, .Token = true});
        DefineMourner(MAGICAL);
        Define({.Id = DEMIGOD, .Parameters = {{.Key = "Tribute", .Number = 1}, {.Key = "AwakenHealth", .Number = 1}, {.Key = "AwakenAttack", .Number = 1}}});
        for (int gear : {SILENCE, CREMATION, CRYPT, PYRE, PHOENIX}) Define({.Id = gear, .Kind = eCardType::GEAR});
    }
    // Defining the card again replaces the earlier definition, so a test has to call this before
    // it puts the creature on the board.
    void DefineMourner(eDamageTypes how) {
        Define({.Id = MOURNER, .Attack = 0, .Health = 2, .Parameters = {{.Key = "Damage", .Text = std::string(textOf(how))}}});
    }
    // 99 is far above the 2 health used here. With DESTROY the creature is dead at once, with
    // other types its health only drops, and it is the state check in Settle that finds it; both
    // ways have to end alike.
    void Kill(cSlotPos at, eDamageTypes how = UNAVOIDABLE) {
        manager().Execute(cCommandSlotDamageTarget{nullptr, 99, how, at});
        Settle();
    }
    // Gives one comparable text for the three states of a slot, such as "living 154" or "corpse
    // 2140". An empty slot has no creature to ask, so that is tested first.
    std::string Left(cSlotPos at) {
        const cCreatureInst* const creature = At(at);
        return !creature ? "nothing" : (creature->IsAlive ? "living " : "corpse ") + std::to_string(creature->DefId);
    }
    std::vector<int> Discarded(eTeam team) { return {Battle().Player(team).DiscardPile.begin(), Battle().Player(team).DiscardPile.end()}; }
};

TEST(Deaths, LeaveACorpseOrNothing) {
    // A Gear of -1 means none. IsDiscarded tells whether the card that died, not the one that
    // replaced it, lies in its owner's pile: a reassembled creature does, a token does not.
    struct cCase { const char* Name; int Card; eAbilities Ability; int Amount, Gear; std::string Left; bool IsDiscarded; };
    // Regeneration of 0 fills the column where a case needs no ability.
    for (const cCase& c : std::vector<cCase>{
             {"plain", MORTAL, REGEN, 0, -1, "corpse 2140", false},
             {"dust", MORTAL, DUST, 1, -1, "nothing", true},
             {"dust, without death effects", MORTAL, DUST, 1, SILENCE, "nothing", true},
             {"reassembled", MORTAL, REASSEMBLE, 4, -1, "living 154", true},
             {"not reassembled without death effects", MORTAL, REASSEMBLE, 4, SILENCE, "corpse 2140", false},
             {"a reassembled token", TOKEN, REASSEMBLE, 4, -1, "living 154", false},
             {"a token's dust", TOKEN, DUST, 1, -1, "nothing", false},
             {"without a corpse", GHOST, REGEN, 0, -1, "nothing", true},
             {"corpses are forbidden", MORTAL, REGEN, 0, CREMATION, "nothing", true},
             {"a demigod", DEMIGOD, REGEN, 0, -1, "nothing", true},
         }) {
        for (eDamageTypes how : {UNAVOIDABLE, DESTROY}) {
            // Destroying has no effect on a demigod, so there would be no death to look at.
            if (c.Card == DEMIGOD && how == DESTROY) continue;
            SCOPED_TRACE(std::string(c.Name) + " by " + std::string(textOf(how)));
            cDeathScene scene;
            if (c.Gear != -1) scene.Gear(c.Gear, THEIRS);
            scene.Put(c.Card, HERE).AddBuff({c.Ability, c.Amount});
            // One point of blessing makes the death effects visible on the hero: 1 health more, or
            // none when the silencing gear is there.
            scene.At(HERE)->AddBuff({BLESSED, 1});
            scene.Kill(HERE, how);
            EXPECT_EQ(scene.Left(HERE), c.Left);
            EXPECT_EQ(scene.Discarded(MINE), c.IsDiscarded ? std::vector{c.Card} : std::vector<int>{});
            EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH + (c.Gear == SILENCE ? 0 : 1));
            EXPECT_EQ(scene.Battle().Player(MINE).StatTotalCreaturesDied, 1);      // once, however many passes
            if (const cCreatureInst* left = scene.At(HERE)) {
                // A corpse may hold negative health, here 2 - 99 = -97, or exactly 0 after
                // DESTROY, hence the clamp. A living one has the 4 of its Reassemble.
                EXPECT_EQ(std::max(0, left->Health), left->IsAlive ? 4 : 0);
                EXPECT_EQ(left->AbilityValue(BLESSED), left->IsAlive ? 0 : 1);     // a corpse keeps its stacks, but no buffs
                EXPECT_TRUE(left->Buffs.empty());
            }
        }
    }
}

TEST(Deaths, GiveTheirHeroWhatTheyCarry) {
    cDeathScene scene;
    const int mana = scene.Hero(MINE).Mana;
    scene.Put(MORTAL, HERE).AddBuff({CURSED, 3});
    scene.At(HERE)->AddBuff({MANACYCLE, 2});
    scene.At(HERE)->AddBuff({RECYCLE, 2});
    // Taken after the creature is ready, so that only random numbers used by the death itself are
    // counted.
    const auto seed = scene.Battle().Progress.Seed;
    scene.Kill(HERE);
    EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH - 3);
    EXPECT_EQ(scene.Hero(MINE).Mana, mana + 2);
    EXPECT_EQ(scene.DrawsSince(seed), 0);                    // there is no ability to charge
}

TEST(Deaths, SetOffOthers) {
    cDeathScene scene;
    // Replaces the plain card of the constructor and must come before both creatures are put. The
    // blast of 2 is just enough for the mourner's 2 health, and the mourner's 2 damage for the
    // other creature's 2.
    scene.Define({.Id = MORTAL, .Attack = 0, .Health = 2, .Abilities = {{VOLATILE, 2}, {REASSEMBLE, 1}}});
    scene.Put(MORTAL, HERE);
    scene.Put(MOURNER, OPPOSITE_HERE);                       // falls to the blast, and takes the first slot with it
    scene.Put(MORTAL, {MINE, 0});
    scene.Kill(HERE);
    EXPECT_EQ(scene.Left(HERE), "living 154");
    EXPECT_EQ(scene.Left(OPPOSITE_HERE), "corpse 2143");
    EXPECT_EQ(scene.Left({MINE, 0}), "living 154");
}

// A death effect may kill in slots whose turn in the state check is over; those deaths count as well.
TEST(Deaths, AreHeardInAnySlot) {
    // Magical damage leaves a death for the state check to find, while DESTROY kills within the
    // death effect. The slots lie on either side of the mourner's, so that the order of the check
    // cannot hide a miss.
    for (eDamageTypes how : {MAGICAL, DESTROY}) {
        for (cSlotPos at : {cSlotPos{MINE, 0}, cSlotPos{THEIRS, 2}}) {
            cDeathScene scene;
            scene.DefineMourner(how);
            scene.Define({.Id = MORTAL, .Attack = 0, .Health = 2, .Abilities = {{REASSEMBLE, 4}, {MANACYCLE, 1}}});
            scene.Put(MOURNER, HERE);
            scene.Put(MORTAL, at);
            const int mana = scene.Hero(at.Team).Mana;
            scene.Kill(HERE);
            EXPECT_EQ(scene.Left(at), "living 154");
            EXPECT_EQ(scene.Hero(at.Team).Mana, mana + 1);
            // On its own side the mourner is counted too, which makes 2; on the other side only
            // its victim is.
            EXPECT_EQ(scene.Battle().Player(at.Team).StatCreaturesDiedThisTurn, at.Team == MINE ? 2 : 1);
        }
    }
}

TEST(Deaths, MayFillTheSlotAtOnce) {
    cDeathScene scene;
    scene.Put(RAISER, {MINE, 0});
    scene.Put(MORTAL, HERE).AddBuff({BLESSED, 2});
    scene.Kill(HERE);
    EXPECT_EQ(scene.Left(HERE), "living 1");
    EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH + 2);         // of the one that died
    // The card of the creature that was replaced does not go to the pile here.
    EXPECT_TRUE(scene.Discarded(MINE).empty());
}

TEST(Deaths, EndSomeTime) {
    cDeathScene scene;
    scene.Gear(PYRE, THEIRS);
    scene.Gear(PHOENIX, MINE);
    scene.Put(MORTAL, HERE);
    scene.Settle();
    // The creature is burned, returns with 3 health and is burned again, until the state check
    // gives up and leaves the last one as a corpse.
    EXPECT_EQ(scene.Left(HERE), "corpse 154");
    scene.Put(MORTAL, {MINE, 0});                            // the next check starts anew
    scene.Settle();
    // Only a lower bound is tested, so the exact limit of the check may change without breaking
    // this.
    EXPECT_GT(scene.Discarded(MINE).size(), 60u);
}

// ------------------------------------------------------------------ corpses
TEST(Deaths, CorpsesDecay) {
    for (int crypts : {0, 1, 2}) {
        cDeathScene scene;
        // The gear stands on the side that does not own the corpse, which shows that it works for
        // both.
        for (int i = 0; i < crypts; ++i) scene.Gear(CRYPT, MINE);
        scene.Put(MORTAL, OPPOSITE_HERE);
        scene.Kill(OPPOSITE_HERE);
        int starts = 0;                                      // of either side
        // The bound of 10 ends the loop should a corpse never decay; the longest expected time is
        // 7.
        while (scene.At(OPPOSITE_HERE) && starts < 10) {
            scene.EndTurn();
            ++starts;
        }
        // Three starts without the gear, then 5 and 7 with one and two of them.
        EXPECT_EQ(starts, 3 + 2 * crypts);
        const std::vector<int> discarded = scene.Discarded(THEIRS);        // with what a full hand has lost
        EXPECT_EQ(std::count(discarded.begin(), discarded.end(), MORTAL), 1);
    }
}

TEST(Deaths, CorpsesAreRemovedForMana) {
    struct cCase { const char* Name; int Mana; cSlotPos At; std::string Left; int ManaAfter; };
    for (const cCase& c : std::vector<cCase>{
             {"just enough", 2, HERE, "nothing", 0},
             {"too little", 1, HERE, "corpse 2140", 1},
             {"a living one", 5, {MINE, 0}, "living 2140", 5},
         }) {
        SCOPED_TRACE(c.Name);
        cDeathScene scene;
        scene.PutCorpse(MORTAL, HERE);
        scene.Put(MORTAL, {MINE, 0});
        scene.Mana(MINE, c.Mana);
        // Removal costs 2 mana and needs a corpse. If either condition fails, neither the slot nor
        // the mana changes: with 1 mana the corpse stays, and a living creature stays even with 5.
        scene.Battle().Slot(c.At).PayToRemoveCorpse();
        EXPECT_EQ(scene.Left(c.At), c.Left);
        EXPECT_EQ(scene.Hero(MINE).Mana, c.ManaAfter);
        EXPECT_EQ(scene.Discarded(MINE).size(), c.Left == "nothing" ? 1u : 0u);
    }
}

}
