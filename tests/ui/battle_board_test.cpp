#include "cBoardTest.h"
#include "commands/flow.h"
#include "commands/gear.h"
#include "screens/battle/cScrollingText.h"

using BattleBoard = cBoardTest;

TEST_F(BattleBoard, looks_like_a_battle) {
    Put(882, {MINE, 1});
    Put(884, {MINE, 2}).SetToDefend = true;
    Put(846, {THEIRS, 0});
    Put(889, {THEIRS, 1});
    PutCorpse(843, {THEIRS, 2});
    for (int card : {1181, 930}) manager().Execute(cCommandGearCreate{.DefId = card, .Team = MINE, .RunEnterEffect = false});
    for (int card : {915, 916}) manager().Execute(cCommandGearCreate{.DefId = card, .Team = THEIRS, .RunEnterEffect = false});
    manager().Execute(cCommandBattleChangeRuneWord{947, MINE});
    Hold({947, 895, 932, 880, 992});
    Battle().Player(MINE).DiscardPile = {880, 843, 992};
    Battle().Player(THEIRS).DiscardPile = {843, 846};
    Battle().Hero(MINE).Mana = 4;
    Battle().Hero(MINE).GetAbility(1).AsCharge()->Charges = 1;
    Hero->ShowHeroEntrance();
    Enemy->ShowHeroEntrance();
    Tap(Slot({MINE, 1}));
    app().stage->PointerLeft();
    Pass(3);
    Slot({THEIRS, 1}).Add(ui::New<cDamageText>(4, 24, 60));
    ExpectPicture("battle_board");
}
