// What changes a creature where it stands: buffs, status effects, the start and the end of a turn, and the commands that
// give, take and move abilities.
#include "cBattleScene.h"

namespace {

constexpr int ARMORED = 2120, PURE = 2121, BARE = 2122, GIFTED = 2123, SILENCER = 2125;
constexpr cSlotPos HERE{MINE, 1};

// What is given to a creature with HASTE is worth nothing.
RULE_CLASS(cGearInst2125, cGearInst) {
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        if (creature.AbilityValue(HASTE) > 0) buff.Amount = 0;
    }
};

}
CLASS_TABLE(buffs_test)
namespace {

class cBuffScene : public cBattleScene {
public:
    cBuffScene() {
        registerClasses(buffs_test());
        Define({.Id = ARMORED, .Attack = 2, .Health = 5, .Abilities = {{ARMOR, 1}}});
        Define({.Id = PURE, .Attack = 2, .Health = 5, .Abilities = {{PURESOUL, 1}}});
        Define({.Id = BARE, .Attack = 0, .Health = 5});
        Define({.Id = GIFTED, .Attack = 0, .Health = 5, .Abilities = {{HASTE, 1}, {FLYING, 1}, {ARMOR, 2}}});
        Define({.Id = SILENCER, .Kind = eCardType::GEAR});
    }
    std::string Text(cSlotPos at) {                          // health, attack and abilities
        const std::string text = At(at) ? At(at)->toString() : "null,,nobody,";
        const auto from = text.find(',', text.find(',') + 1) + 1;
        return text.substr(from, text.find(']') == std::string::npos ? 6 : text.find(']') + 1 - from);
    }
};

using cBuffs = std::vector<cAbilityBuffInst>;

TEST(Buffs, AddUp) {
    struct cCase { const char* Name; int Card, Health; cBuffs Buffs; std::string Text; };
    for (const cCase& c : std::vector<cCase>{
             {"health moves along", ARMORED, 4, {{HEALTH, 2}, {ATTACK, 1}}, "6/7,3,false,[ARMOR=1,]"},
             {"but never kills", ARMORED, 2, {{HEALTH, -3}}, "1/2,2,false,[ARMOR=1,]"},
             {"attack stops at 0, and the buff shrinks", ARMORED, 5, {{ATTACK, -5}, {ATTACK, 3}}, "5/5,3,false,[ARMOR=1,]"},
             {"so does a keyword", ARMORED, 5, {{ARMOR, -2}, {ARMOR, 4}}, "5/5,2,false,[ARMOR=4,]"},
             {"less of what it never had", ARMORED, 5, {{REGEN, -2}, {REGEN, 1}}, "5/5,2,false,[ARMOR=1,REGEN=1,]"},
             {"stacks change the attack", ARMORED, 5, {{ATTACKUP, 3}, {WEAKENED, 1}}, "5/5,4,false,[ARMOR=1,ATTACKUP=2,]"},
             {"more weakness than strength", ARMORED, 5, {{ATTACKUP, 1}, {WEAKENED, 3}}, "5/5,0,false,[ARMOR=1,WEAKENED=2,]"},
             {"a blessing eases curses", ARMORED, 5, {{CURSED, 3}, {BLESSED, 2}}, "5/5,2,false,[ARMOR=1,CURSED=1,]"},
             {"a pure soul takes only good", PURE, 5, {{POISONED, 2}, {TIMID, 1}, {BLESSED, 1}}, "5/5,2,false,[BLESSED=1,PURESOUL=1,]"},
         }) {
        SCOPED_TRACE(c.Name);
        cBuffScene scene;
        cCreatureInst& creature = scene.Put(c.Card, HERE);
        creature.Health = c.Health;
        for (const cAbilityBuffInst& buff : c.Buffs) {
            creature.AddBuff(buff);
            scene.Settle();
        }
        EXPECT_EQ(scene.Text(HERE), c.Text);
    }
}

TEST(Buffs, HooksMayRefuseThem) {
    cBuffScene scene;
    scene.Gear(SILENCER, THEIRS);
    cCreatureInst& gifted = scene.Put(GIFTED, HERE);
    gifted.AddBuff({REGEN, 2});
    EXPECT_EQ(gifted.AbilityValue(REGEN), 0);
    gifted.SetAbilityValue(REGEN, 2);                        // of which no hook hears
    EXPECT_EQ(gifted.AbilityValue(REGEN), 2);
    gifted.SetAbilityValue(REGEN, 1);
    EXPECT_EQ(gifted.AbilityValue(REGEN), 1);
    gifted.SetAbilityValue(POISONED, 3);
    gifted.SetAbilityValue(POISONED, 1);
    EXPECT_EQ(gifted.StatusEffects.size(), 1u);
}

TEST(Buffs, HasteLetsItAttackAtOnce) {
    cBuffScene scene;
    cCreatureInst& creature = scene.Put(BARE, HERE);
    creature.HasSummoningSickness = true;
    creature.AddBuff({HASTE, -1});
    EXPECT_TRUE(creature.HasSummoningSickness);
    creature.AddBuff({HASTE, 2});
    EXPECT_FALSE(creature.HasSummoningSickness);
}

TEST(Buffs, LastForEndsOfEitherTurn) {
    for (int turns : {-1, 1, 2, 3}) {
        cBuffScene scene;
        scene.Put(BARE, HERE).AddBuff({HEALTH, 2, turns});
        scene.At(HERE)->AddBuff({BLESSED, 1, turns});
        int ends = 0;
        for (; ends < 5 && scene.At(HERE)->AbilityValue(BLESSED) > 0; ++ends) {
            EXPECT_EQ(scene.At(HERE)->MaxHealth(), 7);
            scene.EndTurn();
        }
        EXPECT_EQ(ends, turns < 0 ? 5 : turns);
        EXPECT_EQ(scene.Text(HERE), turns < 0 ? "7/7,0,false,[BLESSED=1,]" : "5/5,0,false,[]");
    }
}

// ------------------------------------------------------------------ turns
TEST(Buffs, ActAtTheTurnsOfTheirSide) {
    struct cCase { const char* Name; eAbilities Ability; int Amount; std::string AfterOwnEnd, AfterOwnStart; int HeroHealth; };
    constexpr int full = cBattleScene::HERO_HEALTH;
    for (const cCase& c : std::vector<cCase>{                // with 3 of 5 health
             {"regeneration", REGEN, 1, "3/5,0,false,[REGEN=1,]", "4/5,0,false,[REGEN=1,]", full},
             {"poison", POISONED, 2, "3/5,0,false,[POISONED=2,]", "1/5,0,false,[POISONED=2,]", full},
             {"fire", IMMOLATE, 2, "3/5,0,false,[IMMOLATE=2,]", "3/5,0,false,[IMMOLATE=2,]", full - 2},
             {"slowness", SLOW, 2, "3/5,0,false,[SLOW=1,]", "3/5,0,false,[SLOW=1,]", full},
             {"doom", DOOMED, 1, "0/5,0,false,[DOOMED=1,]", "0/5,0,false,[DOOMED=1,]", full},
         }) {
        SCOPED_TRACE(c.Name);
        cBuffScene scene;
        scene.Put(BARE, HERE).AddBuff({c.Ability, c.Amount});
        scene.At(HERE)->Health = 3;
        scene.EndTurn();
        EXPECT_EQ(scene.Text(HERE), c.AfterOwnEnd);
        scene.EndTurn();
        EXPECT_EQ(scene.Text(HERE), c.AfterOwnStart);
        EXPECT_EQ(scene.Hero(MINE).Health, c.HeroHealth);
    }
}

TEST(Buffs, MarksForTheEndOfTheTurn) {
    cBuffScene scene;
    scene.Define({.Id = BARE, .Attack = 0, .Health = 5, .Abilities = {{INDESTRUCTIBLE, 1}}});
    scene.Put(BARE, {THEIRS, 2}).DestroyAtEndOfTurn = true;  // what is indestructible can still end itself
    const int lent = scene.Put(BARE, HERE).InstId;
    scene.At(HERE)->ReturnAtEndOfTurn = 0;
    scene.EndTurn();
    EXPECT_FALSE(scene.At({THEIRS, 2})->IsAlive);
    EXPECT_EQ(scene.At(HERE), nullptr);
    ASSERT_TRUE(scene.At({THEIRS, 0}));
    EXPECT_EQ(scene.At({THEIRS, 0})->InstId, lent);
    EXPECT_EQ(scene.At({THEIRS, 0})->Team, THEIRS);
    EXPECT_FALSE(scene.At({THEIRS, 0})->HasSummoningSickness);          // its new side's turn has begun
}

TEST(Buffs, WhoComesAtTheStartWaitsForTheNext) {
    cBuffScene scene;
    scene.Battle().CurrentPhase = ePhase::Start;
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = BARE, .At = HERE});
    const cCreatureInst& creature = *scene.At(HERE);
    EXPECT_TRUE(creature.HasSummoningSickness);
    scene.Battle().CreatureSlotMgr.CreatureAbilityPreEffects(MINE, scene.Battle().CurrentTurnNumber);
    EXPECT_TRUE(creature.HasSummoningSickness);
    scene.Battle().CreatureSlotMgr.CreatureAbilityPreEffects(THEIRS, 1);
    EXPECT_TRUE(creature.HasSummoningSickness);
    scene.Battle().CreatureSlotMgr.CreatureAbilityPreEffects(MINE, 1.5);
    EXPECT_FALSE(creature.HasSummoningSickness);
}

// ------------------------------------------------------------------ commands
TEST(Buffs, ReachWhoIsMeant) {
    struct cCase { const char* Name; cTargets Targets; std::array<int, 6> Gains; int Draws; };
    const auto isHurt = [](const cCreatureInst& creature) { return creature.Health < 5; };
    for (const cCase& c : std::vector<cCase>{                // own: the giver, a hurt one, a corpse; theirs: armoured, nobody, pure
             {"one", cSlotPos{MINE, 0}, {1, 0, 0, 0, 0, 0}, 0},
             {"a corpse", cSlotPos{MINE, 2}, {0, 0, 0, 0, 0, 0}, 0},
             {"all", {ALL}, {1, 1, 0, 1, 0, 1}, 0},
             {"all others", {ALLOTHER}, {0, 1, 0, 1, 0, 1}, 0},
             {"one other of its side", {RANDOMOTHERCREATURE, MINE}, {0, 1, 0, 0, 0, 0}, 1},
             {"of a faction", {TEAM, THEIRS, setOf({LIGHT})}, {0, 0, 0, 1, 0, 0}, 0},
             {"the hurt", {RANDOMALL, eTeam::None, ALL_QUORVANS, isHurt}, {0, 1, 0, 0, 0, 0}, 1},
             {"nobody", {RANDOMFROMTEAM, THEIRS, setOf({DARK})}, {0, 0, 0, 0, 0, 0}, 0},
         }) {
        SCOPED_TRACE(c.Name);
        cBuffScene scene;
        scene.Put(BARE, {MINE, 0});
        scene.Put(BARE, {MINE, 1}).Health = 3;
        scene.PutCorpse(BARE, {MINE, 2});
        scene.Put(ARMORED, {THEIRS, 0}).Quorvan = LIGHT;
        scene.Put(PURE, {THEIRS, 2});
        const auto seed = scene.Battle().Progress.Seed;
        manager().Execute(cCommandCreatureAddBuff{[](cCreatureInst&) { return cBuffs{{MANACYCLE, 1}}; }, c.Targets, scene.At({MINE, 0})});
        EXPECT_EQ(scene.DrawsSince(seed), c.Draws);
        std::array<int, 6> gains{};
        for (std::size_t i = 0; i < gains.size(); ++i)
            if (const cCreatureInst* creature = scene.Battle().CreatureSlotMgr.GetAllSlots()[i].Creature()) gains[i] = creature->AbilityValue(MANACYCLE);
        EXPECT_EQ(gains, c.Gains);
    }
}

TEST(Buffs, AbilitiesAreTaken) {
    struct cCase { const char* Name; eAbilities Ability; int Count, Removed, Draws; bool IsSick; };
    for (const cCase& c : std::vector<cCase>{
             {"a named one", ARMOR, 1, 1, 0, false},
             {"haste", HASTE, 1, 1, 0, true},
             {"one that it lacks", REGEN, 1, 1, 0, false},
             {"all, at random", NO_ABILITY, 99, 3, 3, true},
         }) {
        SCOPED_TRACE(c.Name);
        cBuffScene scene;
        scene.Put(BARE, {MINE, 0});
        cCreatureInst& gifted = scene.Put(GIFTED, HERE);
        gifted.TurnEntered = scene.Battle().CurrentTurnNumber;
        const auto seed = scene.Battle().Progress.Seed;
        const cBuffs removed = manager().Execute(cCommandCreatureRemoveAbilities{.Ability = c.Ability, .Targets = {TEAM, MINE}, .Count = c.Count});
        EXPECT_EQ(scene.DrawsSince(seed), c.Draws);
        EXPECT_EQ(int(removed.size()), c.Removed);
        EXPECT_EQ(gifted.HasSummoningSickness, c.IsSick);
        for (const cAbilityBuffInst& buff : removed) EXPECT_EQ(gifted.AbilityValue(buff.Ability), 0);
    }
}

TEST(Buffs, AbilitiesAreStolen) {
    cBuffScene scene;
    cCreatureInst& thief = scene.Put(ARMORED, HERE);
    scene.Put(BARE, {THEIRS, 0});
    const auto steal = [&](cSlotPos from, int count) {
        const auto seed = scene.Battle().Progress.Seed;
        const int moved = manager().Execute(cCommandCreatureStealAbility{.From = from, .To = HERE, .Count = count});
        return std::pair(moved, scene.DrawsSince(seed));
    };
    EXPECT_EQ(steal({eTeam::None, -1}, 1), std::pair(0, 0));            // it does not steal from itself
    cCreatureInst& victim = scene.Put(GIFTED, {THEIRS, 2});
    EXPECT_EQ(steal({eTeam::None, -1}, 1), std::pair(1, 2));            // the victim, then the ability
    EXPECT_EQ(steal({THEIRS, 2}, -1), std::pair(2, 0));
    EXPECT_EQ(scene.Text(victim.Here()), "5/5,0,false,[]");
    EXPECT_EQ(scene.Text(thief.Here()), "5/5,2,false,[HASTE=1,FLYING=1,ARMOR=3,]");
    EXPECT_THROW(steal({eTeam::None, 1}, 1), cGameError);
}

TEST(Buffs, StatusEffectsLeaveByKind) {
    for (int kinds : {-1, 1, 2}) {
        cBuffScene scene;
        cCreatureInst& creature = scene.Put(BARE, HERE);
        for (const cAbilityBuffInst& buff : cBuffs{{POISONED, 3}, {BLESSED, 1}, {SLOW, 1}}) creature.AddBuff(buff);
        const auto seed = scene.Battle().Progress.Seed;
        const int removed = manager().Execute(cCommandCreatureRemoveStatusEffects{.Count = kinds, .Names = NEGATIVE_EFFECTS, .Targets = {TEAM, MINE}});
        EXPECT_EQ(removed, kinds == 1 ? 1 : 2);
        EXPECT_EQ(scene.DrawsSince(seed), removed);          // also for the last one left
        EXPECT_EQ(creature.AbilityValue(BLESSED), 1);
        EXPECT_EQ((creature.AbilityValue(POISONED) > 0) + (creature.AbilityValue(SLOW) > 0), 2 - removed);
    }
}

TEST(Buffs, HealthIsLostForGood) {
    cBuffScene scene;
    scene.Put(BARE, HERE);
    manager().Execute(cCommandCreatureLosesHealth{nullptr, 4, HERE});
    EXPECT_EQ(scene.Text(HERE), "1/1,0,false,[]");
    manager().Execute(cCommandCreatureLosesHealth{nullptr, 1, HERE});
    EXPECT_EQ(scene.Text(HERE), "0/1,0,false,[]");
}

TEST(Buffs, AttackAndHealthChangePlaces) {
    struct cCase { const char* Name; cBuffs Buffs; std::string Text; };
    for (const cCase& c : std::vector<cCase>{                // of 2 attack and 5 health
             {"plain", {}, "2/2,5,false,[ARMOR=1,]"},
             {"attack goes along", {{ATTACK, 3}, {ATTACKUP, 2}, {ARMOR, 1}}, "7/7,5,false,[ARMOR=2,]"},
             {"weakness too", {{WEAKENED, 1}}, "1/1,5,false,[ARMOR=1,]"},
             {"added health is missing now", {{ATTACK, 3}, {HEALTH, 2}}, "3/5,7,false,[ARMOR=1,]"},
         }) {
        SCOPED_TRACE(c.Name);
        cBuffScene scene;
        cCreatureInst& creature = scene.Put(ARMORED, HERE);
        for (const cAbilityBuffInst& buff : c.Buffs) creature.AddBuff(buff);
        manager().Execute(cCommandCreatureSwitchAttackAndHealth{HERE});
        scene.Settle();
        EXPECT_EQ(scene.Text(HERE), c.Text);
    }
}

}
