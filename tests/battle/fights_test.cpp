// Attacks, damage and healing of creatures, and who hears of them in which order.
#include "cBattleScene.h"
#include "cQuickScreen.h"

namespace {

// Pits creatures against each other on a small board and compares health, hero damage and the
// order of notifications with values worked out by hand. Plain fighters are defined anew as a test
// needs them, while the duellist writes what it hears to a list shared by the tests, which has to
// be cleared before the part under test. Forced attacks and direct commands do not settle the
// battle, so a creature can stand at zero health or below and still count as alive. Tests that
// need the state check or the screen's changes call Settle themselves.
constexpr int FIGHTER = 2100, TARGET = 2101, DUELLIST = 2102, SOFT = 2103, DEMIGOD = 2104, MERCILESS = 2105;
constexpr cSlotPos MIDDLE{MINE, 1}, OPPOSITE_MIDDLE{THEIRS, 1};

// Lives as long as the program, so notes of an earlier test or of the preparations stay in it
// until somebody clears it.
std::vector<std::string> heard;
void note(std::string_view what, int value) { heard.push_back(std::string(what) + " " + std::to_string(value)); }

// Notes what befalls it and what it does.
RULE_CLASS(cCreatureInst2102, cCreatureInst) {
    // Notes the amount of the blow that reaches this creature, whatever health it has left.
    void Effect_ThisTakingDamage(cDamageData& damage) override { note(std::to_string(DefId) + " is hit for", damage.Amount); }
    void Effect_ThisCreatureDealtBattleDamageToCreature(cCreatureInst& target, cDamageData&) override { note("has hurt", target.DefId); }
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData& damage) override { note("has hurt the hero by", damage.Amount); }
    void Effect_ThisKilledCreature(cCreatureInst& creature) override { note("has killed slot", creature.SlotNum); }
    // Unlike the hooks above, this one hears of any attacker, so the duellist also notes the blow
    // its opponent strikes back.
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst& attacker, cCreatureInst&, cDamageData& damage) override {
        note("all hear: " + std::to_string(attacker.DefId) + " dealt", damage.Amount);
    }
};
// No more than 1 damage reaches it.
RULE_CLASS(cCreatureInst2103, cCreatureInst) {
    // The damage comes by reference, so lowering it here changes what is really lost. Even DESTROY
    // is cut to 1 this way: 5 health become 4, and the creature lives.
    void Effect_ThisTakingDamage(cDamageData& damage) override { damage.Amount = std::min(damage.Amount, 1); }
};
RULE_CLASS(cCreatureInst2104, cDemigodInst) {};
RULE_CLASS(cGearInst2105, cGearInst) {
    // Allows healing on its own side only, so the owner's opponent is the one who suffers.
    bool Condition_CanCreatureHeal(const cCreatureInst& creature) const override { return creature.Team == Team; }
};

}
CLASS_TABLE(fights_test)
namespace {

// Three payments wake the demigod, which then goes from 4 attack and 4 health to 8 and 10.
const cParams TRIBUTE_OF_3{{.Key = "Tribute", .Number = 3}, {.Key = "AwakenHealth", .Number = 10}, {.Key = "AwakenAttack", .Number = 8}};

class cFightScene : public cBattleScene {
public:
    cFightScene() {
        registerClasses(fights_test());
        for (int card : {DUELLIST, SOFT}) Define({.Id = card, .Attack = 2, .Health = 5});
        Define({.Id = DEMIGOD, .Attack = 4, .Health = 4, .Parameters = TRIBUTE_OF_3});
        Define({.Id = MERCILESS, .Kind = eCardType::GEAR});
    }
    // The sketch is taken by value, so setting its number does not touch the table it came from.
    // Two different creatures on one board need different numbers, because a second definition
    // under the same number replaces the first.
    cCreatureInst& PutNew(cCardSketch card, int id, cSlotPos at) {
        card.Id = id;
        Define(card);
        return Put(id, at);
    }
    int DamageOf(eTeam hero) { return HERO_HEALTH - Hero(hero).Health; }
};

TEST(Fights, OneAgainstOne) {
    struct cCase { const char* Name; cCardSketch Attacker, Blocker; int AttackerHealth, BlockerHealth, HeroDamage; };
    // The number 0 is only a placeholder; PutNew sets the real one.
    const auto creature = [](int attack, int health, std::vector<std::pair<eAbilities, int>> abilities = {}) {
        return cCardSketch{.Id = 0, .Attack = attack, .Health = health, .Abilities = std::move(abilities)};
    };
    // Some rows worked out. Trample: 5 attack less 1 armour is 4, the blocker falls from 3 to -1,
    // and the 1 left over hits the hero. Burning blocker: the attacker loses 1 to the blow and 2
    // to the fire, 9 to 6. Intimidation: 4 - 1 = 3 takes the blocker to 6, and 3 - 2 = 1 takes the
    // attacker to 8. Invoked: 4 less 3 resistance is 1, and the 9 armour does not count.
    for (const cCase& c : std::vector<cCase>{
             {"plain", creature(2, 3), creature(1, 4), 2, 2, 0},
             {"the slain strike back", creature(5, 3), creature(2, 1), 1, -4, 0},
             {"armour", creature(2, 9, {{ARMOR, 1}}), creature(3, 9, {{ARMOR, 3}}), 7, 9, 0},
             {"any pierce ignores all armour", creature(2, 9, {{ARMOR, 3}, {PIERCE, 1}}), creature(4, 9, {{ARMOR, 2}}), 8, 7, 0},
             {"the blocker pierces too", creature(2, 9, {{ARMOR, 3}}), creature(4, 9, {{PIERCE, 1}}), 5, 7, 0},
             {"trample, after armour", creature(5, 9, {{TRAMPLE, 1}}), creature(3, 3, {{ARMOR, 1}}), 6, -1, 1},
             {"trample finds nothing left", creature(3, 9, {{TRAMPLE, 1}}), creature(0, 3), 9, 0, 0},
             {"invoked meets resistance", creature(4, 9, {{INVOKED, 1}}), creature(1, 9, {{RESIST, 3}, {ARMOR, 9}}), 8, 8, 0},
             {"a burning blocker", creature(1, 9), creature(1, 9, {{BURN, 2}}), 6, 8, 0},
             {"a burning attacker", creature(1, 9, {{BURN, 2}}), creature(1, 9), 8, 6, 0},
             {"the invoked is not burned", creature(1, 9, {{INVOKED, 1}}), creature(1, 9, {{BURN, 2}}), 8, 8, 0},
             {"what armour stops does not burn", creature(1, 9), creature(1, 9, {{BURN, 2}, {ARMOR, 1}}), 8, 9, 0},
             {"intimidation works both ways", creature(4, 9, {{INTIMIDATE, 2}}), creature(3, 9, {{INTIMIDATE, 1}}), 8, 6, 0},
             {"flying over the ground", creature(2, 3, {{FLYING, 1}}), creature(1, 4), 3, 4, 2},
             {"flying into the ranged", creature(2, 3, {{FLYING, 1}}), creature(1, 4, {{RANGED, 1}}), 2, 2, 0},
             {"unblockable", creature(2, 3, {{UNBLOCKABLE, 1}}), creature(1, 4, {{FLYING, 1}}), 3, 4, 2},
             {"timid", creature(2, 3, {{TIMID, 1}}), creature(1, 4), 3, 4, 0},
             {"pacified", creature(2, 3, {{PACIFIED, 1}}), creature(1, 4), 3, 4, 0},
         }) {
        SCOPED_TRACE(c.Name);
        cFightScene scene;
        const cCreatureInst& attacker = scene.PutNew(c.Attacker, FIGHTER, MIDDLE);
        const cCreatureInst& blocker = scene.PutNew(c.Blocker, TARGET, OPPOSITE_MIDDLE);
        // Runs this one attack without a state check, which is why a slain blocker can be seen at
        // -4 health instead of as a corpse.
        scene.Battle().ForceCreatureSlotToAttack(MIDDLE);
        EXPECT_EQ(attacker.Health, c.AttackerHealth);
        EXPECT_EQ(blocker.Health, c.BlockerHealth);
        EXPECT_EQ(scene.DamageOf(THEIRS), c.HeroDamage);
        EXPECT_TRUE(attacker.IsAlive && blocker.IsAlive);    // until the next state check
    }
}

TEST(Fights, WhoIsDownDoesNotStrikeBack) {
    cFightScene scene;
    cCreatureInst& attacker = scene.Put(DUELLIST, MIDDLE);
    cCreatureInst& target = scene.Put(DUELLIST, OPPOSITE_MIDDLE);
    // Zero health with IsAlive still set is the state between a blow and the next check. Such a
    // creature no longer strikes back, so the attacker keeps its 5 health.
    target.Health = 0;
    attacker.AttackCreature(target, nullptr);
    EXPECT_EQ(attacker.Health, 5);
    target.IsAlive = false;
    // The first attack has left notes; without this the list could not show that attacking a dead
    // target does nothing at all.
    heard.clear();
    attacker.AttackCreature(target, nullptr);
    EXPECT_TRUE(heard.empty());
}

TEST(Fights, SplashHitsTheNeighboursOnTheGround) {
    cFightScene scene;
    // The middle slot opposite stays empty, so the blow of 1 goes to the hero and the splash of 2
    // to the neighbours.
    scene.PutNew({.Id = 0, .Attack = 1, .Health = 9, .Abilities = {{SPLASH, 2}, {PIERCE, 1}}}, FIGHTER, MIDDLE);
    // Loses 1 and not 2: its armour works against the splash although the attacker has pierce. As
    // it was hurt, its fire of 3 burns the attacker from 9 to 6.
    const cCreatureInst& burning = scene.PutNew({.Id = 0, .Health = 9, .Abilities = {{BURN, 3}, {ARMOR, 1}}}, TARGET, {THEIRS, 0});
    // Needs a number of its own, or it would overwrite the burning creature's card. It flies, so
    // the splash misses it.
    const cCreatureInst& bird = scene.PutNew({.Id = 0, .Health = 9, .Abilities = {{FLYING, 1}}}, TARGET + 1000, {THEIRS, 2});
    scene.Battle().ForceCreatureSlotToAttack(MIDDLE);        // the hero, and beside the empty slot
    EXPECT_EQ(scene.DamageOf(THEIRS), 1);
    EXPECT_EQ(burning.Health, 8);
    EXPECT_EQ(bird.Health, 9);
    EXPECT_EQ(scene.At(MIDDLE)->Health, 6);
    // With the other side attacking, the same forced attack brings no splash, and the neighbour
    // stays at 8.
    scene.Battle().CurrentAttackingTeam = THEIRS;            // only in its own turn
    scene.Battle().ForceCreatureSlotToAttack(MIDDLE);
    EXPECT_EQ(burning.Health, 8);
}

TEST(Fights, EverybodyHearsInOrder) {
    cFightScene scene;
    cCreatureInst& attacker = scene.Put(DUELLIST, MIDDLE);
    // Raises the attack from 2 to 6, so the blocker's 4 health leave 2 for the hero.
    attacker.AddBuff({ATTACK, 4});
    attacker.AddBuff({SPLASH, 1});
    attacker.AddBuff({TRAMPLE, 1});
    scene.PutNew({.Id = 0, .Attack = 7, .Health = 4}, TARGET, OPPOSITE_MIDDLE);
    scene.Put(1, {THEIRS, 0});
    heard.clear();
    scene.Battle().ForceCreatureSlotToAttack(MIDDLE);
    // The order is the blow, the splash, the trample and only then the blow struck back. The
    // blocker is already down but still deals its 7, and its own death in slot 1 is noted last,
    // while the splash victim in slot 0 comes earlier.
    EXPECT_EQ(heard, (std::vector<std::string>{
        "has hurt 2101", "all hear: 2102 dealt 6", "has killed slot 0", "has hurt the hero by 2",
        "2102 is hit for 7", "all hear: 2101 dealt 7", "has killed slot 1"}));
}

TEST(Fights, KindsOfDamage) {
    struct cCase { const char* Name; int Card; eDamageTypes Type; int Amount; int HealthAfter; bool Lives; int Counted; };
    // Physical damage is 3 - 1 = 2 and magical 3 - 2 = 1. Weak magic, 1 - 2, stops at 0 instead of
    // healing. Half of 5 is rounded up to 3, which leaves 2, and the given amount is not used.
    for (const cCase& c : std::vector<cCase>{                // upon 5 health, with 1 armour and 2 resistance
             {"physical", TARGET, PHYSICAL, 3, 3, true, 2},
             {"magical", TARGET, MAGICAL, 3, 4, true, 1},
             {"weak magic heals nobody", TARGET, MAGICAL, 1, 5, true, 0},
             {"unavoidable", TARGET, UNAVOIDABLE, 3, 2, true, 0},
             {"half, rounded up", TARGET, SPECIAL_HALF, 0, 2, true, 0},
             {"destroy", TARGET, DESTROY, 1, 0, false, 5},
             {"destroy what saves itself", SOFT, DESTROY, 1, 4, true, 1},
             {"destroy a demigod", DEMIGOD, DESTROY, 1, 4, true, 0},
         }) {
        SCOPED_TRACE(c.Name);
        cFightScene scene;
        // The limits apply to this card only; the soft creature and the demigod keep the
        // definitions of the scene.
        scene.Define({.Id = TARGET, .Health = 5, .Abilities = {{ARMOR, 1}, {RESIST, 2}}});
        const cCreatureInst& target = scene.Put(c.Card, MIDDLE);
        manager().Execute(cCommandSlotDamageTarget{nullptr, c.Amount, c.Type, MIDDLE});
        EXPECT_EQ(target.Health, c.HealthAfter);
        EXPECT_EQ(target.IsAlive, c.Lives);
        // Among these cases, only a creature really killed by DESTROY carries the mark; one that
        // survives the attempt does not.
        EXPECT_EQ(target.WasJustDestroyed, !c.Lives);
        // What counts is the loss after armour, resistance and the creature's own limit. DESTROY
        // counts the full 5 health, while unavoidable and halving damage are not counted.
        EXPECT_EQ(scene.Battle().Player(MINE).StatDamageDoneThisTurn, c.Counted);
    }
}

TEST(Fights, HealingStopsAtTheFullHealth) {
    cFightScene scene;
    cCreatureInst& own = scene.Put(DUELLIST, MIDDLE);
    cCreatureInst& enemy = scene.Put(DUELLIST, OPPOSITE_MIDDLE);
    cCreatureInst& corpse = scene.PutCorpse(DUELLIST, {MINE, 0});
    scene.Gear(MERCILESS, MINE);                             // the other side cannot heal
    own.Health = enemy.Health = 3;
    manager().Execute(cCommandCreatureHeal{10, {ALL}});
    // The own creature gains only the 2 it lacks, the enemy is held at 3 by the gear, and the
    // corpse stays at 0.
    EXPECT_EQ((std::array{own.Health, enemy.Health, corpse.Health}), (std::array{5, 3, 0}));
    // Counts the health really regained, not the 10 offered.
    EXPECT_EQ(scene.Battle().Player(MINE).StatTotalCreaturesHealAmount, 2);
}

TEST(Fights, DemigodsAwakenOncePaid) {
    cFightScene scene;
    // The cast is valid only because the class registered for this card derives from cDemigodInst.
    auto& demigod = static_cast<cDemigodInst&>(scene.Put(DEMIGOD, MIDDLE));
    scene.Battle().ForceCreatureSlotToAttack(MIDDLE);        // asleep
    EXPECT_EQ(scene.DamageOf(THEIRS), 0);
    EXPECT_FALSE(manager().Condition_CanCreatureBeTargeted(scene.Battle().Slot(MIDDLE), nullptr));
    EXPECT_FALSE(demigod.PayTribute());
    // The last number is the tribute still owed: one of three is paid, so 2 remain.
    EXPECT_EQ(demigod.toString(), "0,2104,4/4,4,false,[],false,true,2");
    demigod.Health = 1;
    // Overpaying is allowed, and the debt stops at 0. The 3 health lost while asleep stay lost: 10
    // - 3 = 7.
    EXPECT_TRUE(demigod.PayTribute(5));
    // True is returned only by the payment that wakes it, so a later one gives false.
    EXPECT_FALSE(demigod.PayTribute());
    EXPECT_EQ(demigod.toString(), "0,2104,7/10,8,false,[],false,true,0");
    manager().CloneCurrentBattle();
    // The scene now looks into the clone while the reference still points to the original, so this
    // compares the two.
    EXPECT_EQ(scene.At(MIDDLE)->toString(), demigod.toString());
    manager().ResetBattleToOriginal();
    scene.Battle().ForceCreatureSlotToAttack(MIDDLE);
    EXPECT_EQ(scene.DamageOf(THEIRS), 8);
}

// The slot collects what the screen has not shown yet.
TEST(Fights, AreShown) {
    cFightScene scene;
    cQuickScreen screen;
    scene.Battle().SetBattleUi(&screen);
    cCreatureInst& creature = scene.Put(DUELLIST, MIDDLE);
    cCreatureSlotInst& slot = scene.Battle().Slot(MIDDLE);
    const auto changes = [&] {
        scene.Settle();
        std::vector<std::pair<eAbilities, int>> shown;
        // Takes the collected changes and leaves an empty list, so a call reports only what has
        // happened since the one before.
        for (const cCreatureStateDelta& change : std::exchange(slot.StateChangesToDisplay, {})) shown.emplace_back(change.DeltaType, change.DeltaValue);
        return shown;
    };
    using cChanges = decltype(changes());
    EXPECT_EQ(changes(), cChanges{});
    creature.AddBuff({HEALTH, 2});
    creature.AddBuff({WEAKENED, 1});
    // The changes do not come in the order of the calls, and the attack lost through weakening is
    // reported as an entry of its own.
    EXPECT_EQ(changes(), (cChanges{{WEAKENED, 1}, {HEALTH, 2}, {ATTACK, -1}}));
    EXPECT_EQ(changes(), cChanges{});
    creature.AddBuff({REGEN, 1});                            // before the turn begins
    // The ability was gained just before these effects run, and afterwards it is no longer
    // reported as a change.
    scene.Battle().CreatureSlotMgr.CreatureAbilityPreEffects(THEIRS, 1);
    EXPECT_EQ(changes(), cChanges{});

    manager().Execute(cCommandSlotDamageTarget{nullptr, 3, MAGICAL, MIDDLE});
    // With the 2 health added above the creature has 7 and drops to 4, so of the 9 only 3 heal.
    // Healing is shown as a negative amount.
    creature.Heal(9);
    scene.Settle();
    // Has to stop the test on failure, since the next lines index into the list.
    ASSERT_EQ(slot.DamageTakenToDisplay.size(), 2u);
    EXPECT_EQ(slot.DamageTakenToDisplay[0].Amount, 3);
    EXPECT_EQ(slot.DamageTakenToDisplay[1].Amount, -3);
    EXPECT_EQ(slot.DamageTakenToDisplay[1].Type, HEAL);
    // The screen is destroyed before the scene, as it was declared later, so the battle must let
    // go of it first.
    scene.Battle().SetBattleUi(nullptr);
}

}
