#include "cBoardTest.h"
#include "frame/cPopupMgr.h"
#include "screens/battle/cmpHelpPopup.h"
#include "screens/battle/cmpHeroAbilitySlideout.h"
#include "screens/battle/cmpIldrunPopup.h"
#include "screens/battle/cmpTipIcon.h"

using BattlePopups = cBoardTest;

TEST_F(BattlePopups, help_has_two_pages) {
    auto& popups = cPopupMgr::GetInstance();
    popups.ShowGenericKivoComponentPopup(ui::New<cmpHelpPopup>());
    const ui::Ref<cKivoComponent> reward = ui::New<cKivoContainer>(1, 1);
    popups.QueueGenericKivoComponentPopup(reward);
    Pass(.2);
    Tap({512, 600});                                    // it is still on its way up
    Pass(1.5);
    ASSERT_TRUE(popups.IsShowingPopup());
    EXPECT_EQ(dynamic_cast<const cmpPopup&>(*popups.CurrentPopup()).OverrideBackgroundAlpha, .4);
    Rest();
    ExpectPicture("battle_help");
    Tap({512, 300});
    Pass(1);
    EXPECT_EQ(popups.CurrentPopup(), reward);
}

TEST_F(BattlePopups, the_guide_speaks_and_leaves) {
    cQuorvansKivoFactory factory(*app().stage);
    factory.CreateContainer(0, 0);
    auto& popups = cPopupMgr::GetInstance();
    int taps = 0;
    auto guide = ui::New<cmpIldrunPopup>(cIldrunPopupData{"The gate is open, and the evening is young. <br>Shall we see who is at home?",
        factory.CreateQuorvansButton(0, 0, cQuorvansUiConstants::BUTTON_SIZE_60_150_GREEN, [&](cComponentData&) { ++taps; }, "Continue")});
    popups.ShowGenericKivoComponentPopup(guide);
    Tap({780, 335});                                    // nothing is there yet
    EXPECT_EQ(taps, 0);
    Rest();
    Tap({780, 335});
    EXPECT_EQ(taps, 1);
    Rest();
    ExpectPicture("battle_guide");
    guide->SlideDown([&] { popups.CloseGenericKivoComponentPopup(); });
    Pass(.5);
    EXPECT_FALSE(popups.IsShowingPopup());
}

TEST_F(BattlePopups, a_tip_is_announced_before_it_can_be_read) {
    int taps = 0;
    auto icon = app().stage->Add(ui::New<cmpTipIcon>([&] { ++taps; }));
    icon->x = 330, icon->y = 6;
    Tap({350, 30});
    icon->ShowTip();
    Pass(1);
    icon->ShowTip();                                    // does not begin again
    Tap({350, 30});
    EXPECT_EQ(taps, 0);
    Pass(1.1);
    Tap({350, 30});
    EXPECT_EQ(taps, 1);
    icon->HideTip();
    Tap({350, 30});
    EXPECT_EQ(taps, 1);
}

TEST_F(BattlePopups, the_opponents_ability_is_shown) {
    const cHeroInst& hero = Battle().Hero(THEIRS);
    auto slideout = app().stage->Add(ui::New<cmpHeroAbilitySlideout>(*hero.HeroDef, hero.GetAbility(0)));
    slideout->x = 677, slideout->y = 252;
    Rest();
    slideout->ShowBling();
    Pass(.3);
    ExpectPicture("battle_ability_slideout");
}
