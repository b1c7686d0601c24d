// The bar above the screens.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpSmallMessagePopup.h"
#include "screens/worldmap/sceneWorldMap.h"

class HeaderBar : public cGameTest {
protected:
    HeaderBar() { Header->visible = true; }
    void OpenMap() {
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_WORLD_MAP, std::make_shared<scenedataWorldMap>(*cGlobals::GameData->GetWorldMap(1)));
    }
    void Tap(const char* name) { cGameTest::Tap(*Header->Find(name)); }
};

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
