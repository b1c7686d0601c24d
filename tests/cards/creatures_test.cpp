// Creatures whose effects meet a board, a hand or gear that changes under them.
#include "RegisterClasses.h"
#include "cBattleScene.h"

namespace {

constexpr int SPELL = 2020;

class Creatures : public testing::Test {
protected:
    Creatures() {
        RegisterClasses();
        Scene.Define({.Id = SPELL, .Kind = eCardType::SPELL});
    }
    cBattleScene Scene;
};

TEST_F(Creatures, TheHeronOfEmbersIsDiscardedOnceHoweverItDies) {
    Scene.Define({.Id = 1213, .Health = 3});
    Scene.Define({.Id = 1257, .Parameters = {{.Key = "Tribute", .Number = 2}}, .Token = true});
    for (eDamageTypes type : {DESTROY, UNAVOIDABLE}) {
        Scene.Battle().Player(MINE).DiscardPile.clear();
        Scene.Put(1213, {MINE, 1});
        manager().Execute(cCommandSlotDamageTarget{.Source = nullptr, .Amount = 3, .DamageType = type, .Targets = cSlotPos{MINE, 1}});
        Scene.Settle();
        EXPECT_EQ(Scene.At({MINE, 1})->DefId, 1257);
        EXPECT_EQ(Scene.Battle().Player(MINE).DiscardPile, (cList<int>{} = {1213}));
    }
}

TEST_F(Creatures, TheToastmastersGuestLeavesTheHandThatItHasChanged) {
    Scene.Define({.Id = 1004, .Attack = 1});
    Scene.Define({.Id = 687});                               // draws a card, which pushes the oldest one out of a full hand
    Scene.Put(1004, {MINE, 0});
    Scene.Hand(MINE, {SPELL, 687, SPELL, SPELL, SPELL});
    Scene.Deck(MINE, {SPELL, SPELL});
    Scene.EndTurn();
    EXPECT_EQ(Scene.Battle().Player(MINE).Hand, (cList<int>{} = {SPELL, SPELL, SPELL, SPELL}));
}

TEST_F(Creatures, GrandmotherAnvilSetsOffGearThatLeavesByActing) {
    Scene.Define({.Id = 825, .Parameters = {{.Key = "Tribute", .Number = 1}, {.Key = "AwakenAttack", .Number = 6}, {.Key = "AwakenHealth", .Number = 9}}});
    Scene.Define({.Id = 1193, .Kind = eCardType::GEAR});     // gives 4 mana at the start of a turn, and is gone
    Scene.Put(825, {MINE, 0});
    for (int i = 0; i < 2; ++i) Scene.Gear(1193, MINE);
    Scene.Hand(MINE, {1193});
    Scene.Mana(MINE, 1);
    EXPECT_TRUE(Scene.Cast(1193));
    EXPECT_EQ(Scene.Hero(MINE).Mana, 8);
    EXPECT_EQ(Scene.Battle().GearMgr.GetAllGearForTeam(MINE).size(), 1u);
}

} // namespace
