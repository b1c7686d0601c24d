// Health, mana and charges of heroes.
#include "cBattleScene.h"
#include "cHeroStarDef.h"
#include "cStatistics.h"
#include "json.h"

namespace {

// The numbers double as card ids and as the endings of the class names cGearInst920 and
// cGearInst921, so an id and its class have to change together.
constexpr int IMMORTALITY = 920, SILENCE = 921;

RULE_CLASS(cGearInst920, cGearInst) {
    // Vetoes death just for the hero on the side that holds the gear. The damage test therefore
    // gives it to the side being hit.
    bool Condition_CanHeroDie(const cHeroInst& hero) const override { return hero.Team != Team; }
};
// Heroes neither heal nor gain charges by effects.
RULE_CLASS(cGearInst921, cGearInst) {
    // The team argument is ignored, so the gear silences both sides. The tests rely on this when
    // they give it to THEIRS and watch MINE.
    bool Condition_CanHeroHeal(eTeam) const override { return false; }
    bool Condition_CanHeroGainChargesEffect(eTeam) const override { return false; }
};
RULE_CLASS(cTestCharge, cUntargetedAbility) {};

}
CLASS_TABLE(heroes_test)
namespace {

// Level 1 applies the first modifier and level 2 the second, while level 3 has the plain number: 3
// - 1 = 2, 3 + 1 = 4, and 3. At level 1 an ability is thus full with 2 charges.
const cParams threeCharges{{.Key = "Charges", .Number = 3}, {.Key = "ChargeModifier1", .Number = -1}, {.Key = "ChargeModifier2", .Number = 1}};

cHeroDef heroWithCharges() {
    cHeroDef hero;
    hero.AbilityClass.fill("cTestCharge");
    hero.AbilityParameters.fill(threeCharges);
    return hero;
}

class cHeroScene : public cBattleScene {
public:
    // The options are completed before the base class is built, because hero 0 names cTestCharge
    // and that class must be registered by then. The gear can wait for the body, since no card of
    // it is in play yet.
    explicit cHeroScene(cSceneOptions options = {}) : cBattleScene(WithAbilities(std::move(options))) {
        for (int gear : {IMMORTALITY, SILENCE}) Define({.Id = gear, .Kind = eCardType::GEAR});
    }
    // Returns a reference, so tests can set charges as well as read them. The ability must be one
    // with charges: for a placeholder AsCharge() yields null.
    int& Charges(int ability) { return Hero(MINE).GetAbility(ability).AsCharge()->Charges; }

private:
    // Static because it runs while the base class is not yet constructed. It works on its own copy
    // of the options and replaces hero 0 alone.
    static cSceneOptions WithAbilities(cSceneOptions options) {
        registerClasses(heroes_test());
        options.Heroes[0] = heroWithCharges();
        return options;
    }
};

TEST(Heroes, TakeDamage) {
    // Counts tells whether the loss enters the statistic of the attacking side. Amount plays no
    // part for SPECIAL_HALF: 7 health lose 4 and leave 3, though the amount is 0.
    struct cCase { int Health; int Amount; eDamageTypes Type; bool Immortal; int HealthAfter; bool Counts; };
    for (const cCase& c : std::vector<cCase>{
             {10, 4, PHYSICAL, false, 6, true},
             {10, 4, MAGICAL, false, 6, true},
             {10, 4, UNAVOIDABLE, false, 6, false},
             {7, 0, SPECIAL_HALF, false, 3, false},          // half, rounded up
             {5, 9, PHYSICAL, false, -4, true},
             {5, 9, PHYSICAL, true, 1, true},
             {1, 9, PHYSICAL, true, 1, true},
             {0, 9, PHYSICAL, false, 0, true},               // the dead are spared
             {5, -3, PHYSICAL, false, 5, true},
         }) {
        SCOPED_TRACE(std::to_string(c.Health) + " health, " + std::to_string(c.Amount) + " of type " + std::string(textOf(c.Type)));
        cHeroScene scene;
        if (c.Immortal) scene.Gear(IMMORTALITY, THEIRS);
        scene.Hero(THEIRS).Health = c.Health;
        manager().Execute(cCommandHeroDamage{nullptr, c.Amount, c.Type, THEIRS});
        EXPECT_EQ(scene.Hero(THEIRS).Health, c.HealthAfter);
        // The damage has no source, yet it is credited to the side opposite the target. What
        // counts is the health really lost: 5 down to -4 gives 9, but an immortal hero going from
        // 5 to 1 gives 4, and one already at 1 gives 0.
        EXPECT_EQ(scene.Battle().Player(MINE).StatDamageDoneThisTurn, c.Counts ? c.Health - c.HealthAfter : 0);
    }
}

TEST(Heroes, HealWithoutLimitButNotTheDead) {
    cHeroScene scene;
    const auto heal = [&](int amount) {
        manager().Execute(cCommandHeroHeal{amount, MINE});
        return scene.Hero(MINE).Health;
    };
    EXPECT_EQ(heal(5), cBattleScene::HERO_HEALTH + 5);
    // A negative amount passes through the same command and takes health away: 5 above the start,
    // less 6, is 1 below it.
    EXPECT_EQ(heal(-6), cBattleScene::HERO_HEALTH - 1);
    scene.Hero(MINE).Health = 0;
    EXPECT_EQ(heal(5), 0);
    // One health puts the hero among the living again, so the refusal below comes from the gear
    // and not from the rule about the dead.
    scene.Hero(MINE).Health = 1;
    scene.Gear(SILENCE, THEIRS);
    EXPECT_EQ(heal(5), 1);
}

TEST(Heroes, ManaNeverFallsBelowZeroUnlessItIsSet) {
    cHeroScene scene;
    scene.Mana(MINE, 3);
    // 3 - 5 would be -2 and is raised to 0. With the third argument true, as below, this floor
    // does not apply.
    manager().Execute(cCommandHeroModifyMana{-5, MINE});
    EXPECT_EQ(scene.Hero(MINE).Mana, 0);
    manager().Execute(cCommandHeroModifyMana{-2, MINE, true});
    EXPECT_EQ(scene.Hero(MINE).Mana, -2);
}

TEST(Heroes, GainManaAndChargesEachTurnButTheFirst) {
    cHeroScene scene;
    const int mana = scene.Hero(MINE).Mana;
    EXPECT_EQ(mana, 1);
    EXPECT_EQ(scene.Charges(0), 0);
    EXPECT_EQ(scene.Hero(THEIRS).Mana, 0);
    scene.EndTurn();
    // The second side starts from 0 and receives the full 2 in its first turn. The opening side
    // had just 1 and comes to 1 + 2 = 3 when its turn returns.
    EXPECT_EQ(scene.Hero(THEIRS).Mana, 2);
    scene.EndTurn();
    EXPECT_EQ(scene.Hero(MINE).Mana, mana + 2);
    for (int ability = 0; ability < 3; ++ability) EXPECT_EQ(scene.Charges(ability), 1);
}

TEST(Heroes, ChargesStayBetweenNoneAndFull) {            // abilities of 2, 2 and 2 charges
    using cCharges = std::array<int, 3>;
    // Ability -1 means all three abilities, or one drawn from those that can still change if
    // Random is set. Change is the signed sum over the abilities: {1, 2, 0} with 5 for each has
    // room for 1 + 0 + 2 = 3.
    struct cCase { cCharges Before; int Amount; int Ability; bool Random; int Change; cCharges After; int Draws; };
    for (const cCase& c : std::vector<cCase>{
             {{1, 2, 0}, 5, -1, false, 3, {2, 2, 2}, 0},
             {{1, 2, 0}, -99, 1, false, -2, {1, 0, 0}, 0},
             {{1, 2, 0}, 1, 1, false, 0, {1, 2, 0}, 0},
             {{2, 2, 2}, 1, -1, true, 0, {2, 2, 2}, 0},      // nothing to pick, nothing drawn
             {{2, 1, 2}, 5, -1, true, 1, {2, 2, 2}, 1},
             {{0, 0, 2}, -1, -1, true, -1, {0, 0, 1}, 1},
             {{1, 1, 1}, 0, -1, true, 0, {1, 1, 1}, 0},
         }) {
        SCOPED_TRACE(std::to_string(c.Amount) + " for " + std::to_string(c.Ability));
        cHeroScene scene;
        for (int i = 0; i < 3; ++i) scene.Charges(i) = c.Before[std::size_t(i)];
        const auto seed = scene.Battle().Progress.Seed;
        EXPECT_EQ(manager().Execute(cCommandHeroModifyCharges{MINE, c.Amount, c.Ability, c.Random}), c.Change);
        EXPECT_EQ(scene.DrawsSince(seed), c.Draws);
        // The extra parentheses keep the preprocessor from splitting the braced list at its
        // commas.
        EXPECT_EQ((cCharges{scene.Charges(0), scene.Charges(1), scene.Charges(2)}), c.After);
    }
}

TEST(Heroes, MayBeDeniedCharges) {
    cHeroScene scene;
    const auto change = [&](int amount) { return manager().Execute(cCommandHeroModifyCharges{.Team = MINE, .Amount = amount, .AbilityIndex = 0}); };
    scene.Charges(0) = 1;
    // Bars gains for the current turn number; losses still go through, as the -1 below shows.
    scene.Hero(MINE).ChangeCanGainCharges(scene.Battle().CurrentTurnNumber);
    EXPECT_EQ(change(1), 0);
    EXPECT_EQ(change(-1), -1);
    manager().CloneCurrentBattle();                          // the foresight of the computer opponent ends here
    EXPECT_EQ(change(1), 1);
    // Going back drops the charge gained on the clone, so the hero has 0 again. Had it been
    // carried over, the last check would find 2 instead of 1.
    manager().ResetBattleToOriginal();

    scene.EndTurn();
    scene.Gear(SILENCE, THEIRS);
    EXPECT_EQ(change(1), 0);
    scene.EndTurn();                                         // its own charge for the turn is no effect
    EXPECT_EQ(scene.Charges(0), 1);
}

TEST(Heroes, HaveTheAbilitiesOfTheirLevels) {
    cHeroScene scene;
    const auto maxCharges = [](const cHeroDef& def, cHeroInst::cLevels levels) {
        std::vector<int> charges;                            // -1: a placeholder, which is never ready
        for (const cHeroAbility* ability : cHeroInst::GetSpecificHeroInst(def, MINE, levels).Abilities) {
            charges.push_back(ability->AsCharge() ? ability->AsCharge()->MaxCharges : -1);
            // Placeholders and freshly built abilities alike are not ready, the latter because
            // they start without charges.
            EXPECT_FALSE(ability->IsReadyToUse());
        }
        return charges;
    };
    cHeroDef def = heroWithCharges();
    EXPECT_EQ(maxCharges(def, {1, 2, 3, 0}), (std::vector{2, 4, 3}));
    EXPECT_EQ(maxCharges(def, {2, 0, 1, 0}), (std::vector{4, -1, 2}));
    // Tier 1 leaves the third ability a placeholder even though its level is 1. The definition
    // keeps this change for the check after it.
    def.HeroTier = 1;
    EXPECT_EQ(maxCharges(def, {1, 1, 1, 1}), (std::vector{2, 2, -1}));
    def.AbilityClass[1] = "cUnknown";
    EXPECT_THROW(maxCharges(def, {1, 1, 1, 1}), cGameError);
}

// ------------------------------------------------------------------ stars
TEST(Heroes, StarsCountWhatTheBattleFulfils) {
    // Declared before the scene, which holds a pointer to it, so that it is destroyed after the
    // scene.
    cStatistics stars;
    cHeroScene scene({.Host = {.Player = &stars}});
    const std::vector<std::pair<std::string, int>> expected{
        {R"({"Type": "damageInATurn", "Value": 30})", 1},
        {R"({"Type": "damageInATurn", "Value": 31})", 0},
        {R"({"Type": "winsWithOnlyCards", "Value": "creature"})", 1},
        {R"({"Type": "winsWithOnlyCards", "Value": "spell"})", 0},
        {R"({"Type": "winInTurns", "Value": 1})", 1},
        {R"({"Type": "haveLifeAtEndOfBattle", "Value": 31})", 0},
        {R"({"Type": "winWithExactlyHealth", "Value": 30})", 1},
        {R"({"Type": "winWithLessCreaturesDying", "Value": 0})", 1},
        {R"({"Type": "creatureStateCheck", "Value1": 2, "Value2": 5, "Value3": "attack", "Value4": "ally"})", 0},
        {R"({"Type": "creatureStateCheck", "Value1": 1, "Value2": 5, "Value3": "attack", "Value4": "ally"})", 1},
    };
    for (std::size_t i = 0; i < expected.size(); ++i) {
        // The index is built into the statistic's name, which ties a star to its row in the table;
        // the ids start at 1.
        const cJson star{{"DefId", i + 1}, {"StatName", "STAR_" + std::to_string(i)}, {"Value", 1}, {"Params", cJson::parse(expected[i].first)}};
        cGlobals::GameData->AddHeroStarDef(0, std::make_unique<cHeroStarDef>(star));
    }
    scene.Battle().StatsEnabled = true;
    // One creature with attack 5 meets the check that asks for 1 such ally and fails the one that
    // asks for 2.
    scene.Define({.Id = 30, .Attack = 5});
    scene.Hand(MINE, {30});
    scene.Cast(30, cActionTarget::Slot({MINE, 0}));
    EXPECT_GE(stars.Hero["STAR_9"], 1);                   // it counts after every state check
    // Exactly 30 damage in one turn meets the first star, misses the second by one, and wins the
    // battle.
    manager().Execute(cCommandHeroDamage{nullptr, 30, PHYSICAL, THEIRS});
    scene.Settle();
    EXPECT_EQ(scene.Battle().GameWinner, cCardBattle::PLAYER_WON);
    for (std::size_t i = 0; i < expected.size(); ++i) {
        SCOPED_TRACE(expected[i].first);
        // A star may have been counted several times by now, so the number is cut to 1 and the
        // table just says whether it counted.
        EXPECT_EQ(std::min(1, stars.Hero["STAR_" + std::to_string(i)]), expected[i].second);
    }
}

}
