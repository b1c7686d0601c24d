// The bar above the screens, and the popups that it opens.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpSmallMessagePopup.h"
#include "popups/cmpOptionsPopup.h"
#include "popups/cmpOutOfEnergyPopup.h"
#include "screens/worldmap/sceneWorldMap.h"

class HeaderBar : public cGameTest {
protected:
    HeaderBar() { Header->visible = true; }
    void OpenMap() {
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_WORLD_MAP, std::make_shared<scenedataWorldMap>(*cGlobals::GameData->GetWorldMap(1)));
    }
    void Tap(const char* name) { cGameTest::Tap(*app().stage->Find(name)); }
    void ShowPopup(ui::Ref<cKivoComponent> popup) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(std::move(popup));
        Pass(1);
    }
};

TEST_F(HeaderBar, LooksRight) {
    cGlobals::ConnectionMgr->ZoneCraftingClient.CraftingInventory.UpdateFromData(cCraftingData({{}, {}, 3, 40}));
    cGlobals::ConnectionMgr->ZoneGuildClient.CurrentSeasonInfo.SeasonEndTime = NOW + 93'785;
    cGlobals::ConnectionMgr->ZonePlayerClient.GemShopRefreshTime = NOW + 42'127;
    const std::vector<std::function<void(cmpHeader&)>> modes{
        [](cmpHeader& header) { header.SetBackButtonVisible(false); },
        [](cmpHeader& header) { header.SetEnergyVisible(true); },
        [](cmpHeader& header) { header.SetCraftingMode(true); },
        [](cmpHeader& header) { header.SetCollectionMode(true), header.ShowCollection(1); },
        [](cmpHeader& header) { header.SetCollectionStoreMode(true); },
        [](cmpHeader& header) { header.SetGuildMode(true), header.SetTournamentCreditsVisible(true); },
        [](cmpHeader& header) { header.SetUnlockedCardsVisible(true), header.SetUnlockedCardsText("Unlocked: 3/12"); },
        [](cmpHeader& header) { header.SetTutorialMode(cmpHeader::MODE_GO_TO_STORE); }};
    std::vector<ui::Ref<cmpHeader>> headers;
    for (std::size_t i = 0; i < modes.size(); ++i) {
        headers.push_back(app().stage->Add(ui::New<cmpHeader>()));
        headers.back()->y = double(i) * 84;
        modes[i](*headers.back());
    }
    Pass(1);
    ExpectPicture("header");
}

TEST_F(HeaderBar, PopupsLookRight) {
    ShowPopup(ui::New<cmpOptionsPopup>([] {}));
    ExpectPicture("options");
    SignIn({250, 15, {12, 20, NOW}, 2, 0});
    ShowPopup(ui::New<cmpOutOfEnergyPopup>());
    ExpectPicture("out_of_energy");
}

TEST_F(HeaderBar, ButtonsOfMissingScreensAnswerEachTime) {
    OpenMap();
    for (const char* button : {"60x92_shop", "60x92_shop", "60x60_heroes", "collection"}) {
        Tap(button);
        EXPECT_TRUE(dynamic_cast<cmpSmallMessagePopup*>(cPopupMgr::GetInstance().CurrentPopup().get())) << button;
        cPopupMgr::GetInstance().CloseGenericKivoComponentPopup();
    }
}

TEST_F(HeaderBar, GoesBackOnce) {
    int times = 0;
    app().stage->Add(Header);
    Header->BackClickedCB = [&] { ++times; };
    Tap("back_button");
    Tap("back_button");
    EXPECT_EQ(times, 1);
}
