// What it takes to cast a card or to use a hero's ability, what it costs, and who hears of it when.
#include "cBattleScene.h"
#include "cWitness.h"

namespace {

constexpr int BIRD = 2, GRAVEDIGGER = 3, LEGEND = 4, DEAR = 5;
constexpr int EAR = 940, TRAPDOOR = 941, TOOL = 942, RUNE = 943, LEGENDARY_TOOL = 944, VEIL = 945;
constexpr int BOLT = 950, BLESSING = 951, RITUAL = 952, BURIAL = 953, BREAKAGE = 954, WORDLESS = 955, VANISHING = 956, AREA = 957;

RULE_CLASS(cGearInst940, cWitness) {};
// Each card that is played takes away whoever stands in the enemy's first slot.
RULE_CLASS(cGearInst941, cGearInst) {
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam) override { RemoveCreature({Enemy(), 0}); }
};
// Nobody of its side may be aimed at.
RULE_CLASS(cGearInst945, cGearInst) {
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override { return slot.At.Team != Team; }
    bool Condition_CanHeroBeTargeted(eTeam team) const override { return team != Team; }
    bool Condition_CanGearBeTargeted(const cGearInst& gear) const override { return gear.Team != Team; }
};

RULE_CLASS(cSpellInst950, cTargetedSpell<CREATUREORHERO, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, MAGICAL, at);
        HitHero(1, MAGICAL, at.Team);
    }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(2, MAGICAL, team); }
};
RULE_CLASS(cSpellInst951, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetQuorvan(eQuorvans quorvan) const override { return quorvan == LIGHT; }
};
RULE_CLASS(cSpellInst952, cUntargetedSpell) {
    bool Condition_CanPlayThisCard() const override { return Battle().Player(Own()).Hand.size() > 1; }
    void ExecuteSpell() override { Draw(1, Own()); }
};
RULE_CLASS(cSpellInst953, cTargetedSpell<CORPSE>) {};
RULE_CLASS(cSpellInst954, cTargetedSpell<GEAR, ENEMY>) {};
RULE_CLASS(cSpellInst956, cUntargetedSpell) { cSpellInst956() { BanishWhenCast = true; } };
RULE_CLASS(cSpellInst957, cTargetedSpell<AOE_SLOT>) {};

// An ability that forbids all abilities: even its own use is not paid then.
RULE_CLASS(cTestForbidding, cUntargetedAbility) {
    bool mForbids = false;
    void UseAbilityNoTarget() override { mForbids = true; }
    bool Condition_CanHeroAbilityBeUsed(const cHeroAbility&) const override { return !mForbids; }
};
RULE_CLASS(cTestShot, cTargetedAbility<CREATUREORHERO, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override { HitSlots(Charges, MAGICAL, at); }
    void UseAbilityHeroTarget(eTeam team) override { HitHero(Charges, MAGICAL, team); }
};
RULE_CLASS(cTestPassive, cHeroAbilityPassive) {};

}
CLASS_TABLE(casting_test)
namespace {

using cNotes = cWitness::cNotes;

class cCastingScene : public cBattleScene {
public:
    cCastingScene() : cBattleScene(Options()) {
        Define({.Id = BIRD, .Health = 3, .Quorvan = LIGHT});
        Define({.Id = GRAVEDIGGER, .Abilities = {{CORPSECRAFT, 1}}});
        Define({.Id = LEGEND, .Rarity = eRarities::LEGENDARY});
        Define({.Id = DEAR, .Cost = 4});
        for (int gear : {EAR, TRAPDOOR, TOOL, VEIL}) Define({.Id = gear, .Kind = eCardType::GEAR});
        Define({.Id = LEGENDARY_TOOL, .Kind = eCardType::GEAR, .Rarity = eRarities::LEGENDARY});
        Define({.Id = RUNE, .Kind = eCardType::WORLD});
        for (int spell : {BOLT, BLESSING, RITUAL, BURIAL, BREAKAGE, WORDLESS, VANISHING, AREA}) Define({.Id = spell, .Kind = eCardType::SPELL});
        Mana(MINE, 3);
        cWitness::TakeNotes();
    }
    cHeroAbilityCharge& Ability(int index) { return *Hero(MINE).GetAbility(index).AsCharge(); }

private:
    static cSceneOptions Options() {
        registerClasses(casting_test());
        cSceneOptions options;
        options.Heroes[0].AbilityClass = {"cTestShot", "cTestForbidding", "cTestPassive"};
        options.Heroes[0].AbilityParameters.fill({{.Key = "Charges", .Number = 2}});
        return options;
    }
};

// ------------------------------------------------------------------ cards
TEST(Casting, EachCardNeedsItsTarget) {
    const auto slot = [](eTeam team, int index) { return cActionTarget::Slot({team, index}); };
    // Slot 0 holds a living creature, slot 1 a corpse, and slot 2 nothing, on both sides. Each side has a tool of id 0 or 1.
    struct cCase { const char* Name; int Card; cActionTarget Target; bool Succeeds; };
    for (const cCase& c : std::vector<cCase>{
             {"creature, empty slot", BIRD, slot(MINE, 2), true},
             {"creature, corpse", BIRD, slot(MINE, 1), false},
             {"creature, living one", BIRD, slot(MINE, 0), false},
             {"creature, enemy slot", BIRD, slot(THEIRS, 2), false},
             {"creature, nowhere", BIRD, {}, false},
             {"gravedigger, corpse", GRAVEDIGGER, slot(MINE, 1), true},
             {"gravedigger, living one", GRAVEDIGGER, slot(MINE, 0), false},
             {"too dear", DEAR, slot(MINE, 2), false},
             {"gear", TOOL, {}, true},
             {"world", RUNE, {}, true},
             {"bolt, enemy creature", BOLT, slot(THEIRS, 0), true},
             {"bolt, own creature", BOLT, slot(MINE, 0), false},
             {"bolt, empty slot", BOLT, slot(THEIRS, 2), false},
             {"bolt, enemy hero", BOLT, cActionTarget::Hero(THEIRS), true},
             {"bolt, own hero", BOLT, cActionTarget::Hero(MINE), false},
             {"bolt, nowhere", BOLT, {}, false},
             {"blessing, of its faction", BLESSING, slot(MINE, 0), true},
             {"ritual", RITUAL, {}, true},
             {"ritual, with a target", RITUAL, slot(MINE, 0), false},
             {"burial, corpse", BURIAL, slot(THEIRS, 1), true},
             {"burial, living one", BURIAL, slot(THEIRS, 0), false},
             {"breakage, enemy gear", BREAKAGE, cActionTarget::Gear(THEIRS, 1), true},
             {"breakage, own gear", BREAKAGE, cActionTarget::Gear(MINE, 0), false},
             {"breakage, gear that has gone", BREAKAGE, cActionTarget::Gear(THEIRS, 7), false},
             {"area, empty slot", AREA, slot(THEIRS, 2), true},
             {"without a class", WORDLESS, {}, false},
         }) {
        SCOPED_TRACE(c.Name);
        cCastingScene scene;
        for (eTeam team : TEAMS) {
            scene.Put(BIRD, {team, 0});
            scene.PutCorpse(BIRD, {team, 1});
            scene.Gear(TOOL, team);
        }
        scene.Hand(MINE, {c.Card, BIRD});
        const std::string before = scene.Text();
        EXPECT_EQ(scene.Cast(c.Card, c.Target), c.Succeeds);
        EXPECT_EQ(scene.Hero(MINE).Mana, c.Succeeds ? 2 : 3);
        EXPECT_EQ(scene.Text() != before, c.Succeeds);
    }
}

TEST(Casting, ConditionsOfTheCardAndOfOthers) {
    cCastingScene scene;
    scene.Hand(MINE, {RITUAL});
    EXPECT_FALSE(scene.Cast(RITUAL));                        // needs another card in hand
    scene.Hand(MINE, {LEGEND, LEGENDARY_TOOL, LEGEND, LEGENDARY_TOOL, BOLT});
    EXPECT_TRUE(scene.Cast(LEGEND, cActionTarget::Slot({MINE, 0})));
    EXPECT_TRUE(scene.Cast(LEGENDARY_TOOL));
    scene.Mana(MINE, 9);
    EXPECT_FALSE(scene.Cast(LEGEND, cActionTarget::Slot({MINE, 1})));
    EXPECT_FALSE(scene.Cast(LEGENDARY_TOOL));
    scene.At({MINE, 0})->SilentlyKill();
    EXPECT_TRUE(scene.Cast(LEGEND, cActionTarget::Slot({MINE, 1})));

    const int veil = scene.Gear(VEIL, THEIRS).InstId;
    scene.Put(BIRD, {THEIRS, 0});
    EXPECT_FALSE(scene.Cast(BOLT, cActionTarget::Slot({THEIRS, 0})));
    EXPECT_FALSE(scene.Cast(BOLT, cActionTarget::Hero(THEIRS)));
    scene.Hand(MINE, {BREAKAGE});
    EXPECT_FALSE(scene.Cast(BREAKAGE, cActionTarget::Gear(THEIRS, veil)));
}

TEST(Casting, CardsAreSeldomFree) {
    struct cCase { int Printed, Modifier, Cost; };
    for (const cCase& c : {cCase{3, -5, 1}, {0, 2, 2}, {0, -2, 0}, {1, 0, 1}, {4, -2, 2}}) {
        cCastingScene scene;
        const cCardDef& card = scene.Define({.Id = 6, .Cost = c.Printed});
        for (int half : {c.Modifier / 2, c.Modifier - c.Modifier / 2}) scene.Battle().AddGlobalEffect(cGlobalEffectCostReducer(1, MINE, {.Amount = half}));
        EXPECT_EQ(manager().GetModifiedCardCost(card, MINE), c.Cost);
        EXPECT_EQ(manager().GetModifiedCardCost(card, THEIRS), c.Printed);
        scene.Hand(MINE, {6});
        EXPECT_TRUE(scene.Cast(6, cActionTarget::Slot({MINE, 0})));
        EXPECT_EQ(scene.Hero(MINE).Mana, 3 - c.Cost);
    }
}

TEST(Casting, PaidAndDiscardedBeforeItActs) {
    cCastingScene scene;
    scene.Gear(EAR, THEIRS);
    scene.Put(BIRD, {THEIRS, 0});
    scene.Hand(MINE, {BOLT, GRAVEDIGGER, RITUAL, VANISHING});
    cWitness::TakeNotes();
    scene.Cast(BOLT, cActionTarget::Slot({THEIRS, 0}));
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"aimed at 2", "played 950", "of its faction 1"}));
    scene.Cast(GRAVEDIGGER, cActionTarget::Slot({MINE, 0}));
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"played 3", "of its faction 2", "entered 3"}));
    scene.Cast(RITUAL);
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"played 952", "of its faction 3", "drawn, hand of 2"}));
    scene.Mana(MINE, 1);
    scene.Cast(VANISHING);
    EXPECT_EQ(scene.Battle().Player(MINE).DiscardPile, (cList<int>{} = {BOLT, RITUAL}));
    EXPECT_TRUE(scene.Battle().Player(MINE).BanishList.empty());
}

TEST(Casting, SpellWhoseTargetIsDrivenAwayIsSpent) {
    cCastingScene scene;
    scene.Gear(TRAPDOOR, MINE);
    scene.Put(BIRD, {THEIRS, 0});
    scene.Hand(MINE, {BOLT});
    EXPECT_TRUE(scene.Cast(BOLT, cActionTarget::Slot({THEIRS, 0})));
    EXPECT_EQ(scene.Hero(MINE).Mana, 2);
    EXPECT_EQ(scene.Hero(THEIRS).Health, cBattleScene::HERO_HEALTH);
}

// ------------------------------------------------------------------ abilities
TEST(Casting, AbilityActsFullAndIsEmptyAfterwards) {
    cCastingScene scene;
    scene.Gear(EAR, THEIRS);
    scene.Put(BIRD, {THEIRS, 0});
    cWitness::TakeNotes();
    const auto target = cActionTarget::Slot({THEIRS, 0});
    scene.Ability(0).Charges = 1;
    EXPECT_FALSE(scene.Use(0, target));
    scene.Ability(0).Charges = 2;
    EXPECT_FALSE(scene.Use(0, cActionTarget::Slot({THEIRS, 1})));
    EXPECT_FALSE(scene.Use(0, cActionTarget::Hero(MINE)));
    EXPECT_FALSE(scene.Use(0));
    EXPECT_FALSE(scene.Use(2));
    EXPECT_TRUE(scene.Use(0, target));
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"aimed at 2", "ability used 0"}));
    EXPECT_EQ(scene.At({THEIRS, 0})->Health, 1);
    EXPECT_EQ(scene.Ability(0).Charges, 0);
}

TEST(Casting, AbilityThatForbidsItselfIsNotPaid) {
    cCastingScene scene;
    scene.Gear(EAR, THEIRS);
    cWitness::TakeNotes();
    scene.Ability(1).Charges = 2;
    EXPECT_TRUE(scene.Use(1));
    EXPECT_EQ(scene.Ability(1).Charges, 2);
    EXPECT_EQ(cWitness::TakeNotes(), cNotes{});
    EXPECT_FALSE(scene.Use(1));
}

}
