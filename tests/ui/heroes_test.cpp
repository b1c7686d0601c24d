// The screen of heroes, and the guests who come and go.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "cHeroDef.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "popups/cmpRotatingHeroesHelpPopup.h"
#include "screens/heroes/sceneHeroes.h"

class Heroes : public cGameTest {
protected:
    void Open(int hero = 0, bool isFirstVisit = false) {
        Header->visible = true;
        player().SetFeatureFlag(eFeatureFlags::VIEWED_ROTATING_HEROES_POPUP, !isFirstVisit);
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_HEROES, std::make_shared<scenedataHeroes>(hero));
        Pass(1);
    }
    void SetGuests(const cJson& guests) { const_cast<cPlayerData&>(player().PlayerData()).RotatingHeroes = guests; }
    static std::string Texts() {
        std::string all;
        for (const auto& label : All<cKivoLabel>(*app().stage)) all += label->Text() + "|";
        return all;
    }
};

TEST_F(Heroes, LookRight) {
    for (const int hero : {1, 3, 7, 16, 24}) player().HeroUnlock(hero, -1);
    for (const int star : {1, 2}) player().AddHeroAchievement(1, star);
    player().SetHeroStat(1, "ABILITY_USED_1", 17);
    SetGuests({{NOW + 73000, 3}, {NOW + 159000, 7}, {NOW + 200000, 41}});
    Open(1);
    ExpectPicture("heroes_abilities");
    Tap(*app().stage->Find("tab_1"));
    Pass(1);
    ExpectPicture("heroes_record");
    Tap(*app().stage->Find("tab_2"));
    Pass(1);
    ExpectPicture("heroes_triumphs");
    Tap(*app().stage->Find("help"));
    Pass(1);
    ExpectPicture("guest_heroes_help");
}

TEST_F(Heroes, ATapShowsAnotherOneAndKeepsTheTab) {
    player().HeroUnlock(3, -1);
    SetGuests({{NOW + 60, 3}, {NOW + 90, 7}, {NOW + 200, 41}});
    Open();
    const auto shows = [](int hero) { return Texts().find(cGlobals::GameData->GetHeroDef(hero).HeroName() + "|") != std::string::npos; };
    Tap(*app().stage->Find("tab_2"));
    Pass(1);
    for (const int hero : {3, 41, 0}) {
        Tap(*app().stage->Find("hero_" + std::to_string(hero)));
        EXPECT_TRUE(shows(hero)) << hero;
        EXPECT_NE(Texts().find("Win 3 battles."), std::string::npos) << hero;
    }
    EXPECT_NE(Texts().find("0/10"), std::string::npos);

    SetGuests({{NOW + 90, 7}, {NOW + 200, 41}, {NOW + 300, 8}});
    player().HeroUnlock(8, NOW + 300);
    player().RotatingHeroesChanged.Dispatch();
    Pass(.1);
    EXPECT_EQ(std::ranges::count(All<rdrHeroSelector>(*app().stage), "hero_8", &ui::Node::name), 2) << "both rows change before the player's eyes";
    Pass(100);
    EXPECT_NE(Texts().find("00:00:00"), std::string::npos);
    Tap(*app().stage->Find("hero_8"));
    EXPECT_TRUE(shows(8));
}

TEST_F(Heroes, GuestsAreExplainedOnce) {
    Open(0, true);
    EXPECT_TRUE(dynamic_cast<cmpRotatingHeroesHelpPopup*>(cPopupMgr::GetInstance().CurrentPopup().get()));
    Tap(*app().stage->Find("okay"));
    Pass(1);
    EXPECT_FALSE(cPopupMgr::GetInstance().IsShowingPopup());
    cSceneMgr::GetInstance().RecreateCurrentScene();
    EXPECT_FALSE(cPopupMgr::GetInstance().IsShowingPopup());
}

TEST_F(Heroes, EveryOneCanBeLookedAt) {
    Open();
    for (const auto& [id, hero] : cGlobals::GameData->HeroDefs()) {
        if (!hero->Enabled || hero->IsMob) continue;
        player().HeroUnlock(id, -1);
        cSceneMgr::GetInstance().SwapCurrentScene(SCENE_TYPE_HEROES, std::make_shared<scenedataHeroes>(id));
        EXPECT_EQ(Texts().find('['), std::string::npos) << "a text is missing for hero " << id;
    }
}
