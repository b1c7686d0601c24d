// How players learn to buy.
#include "cDefDataMgr.h"
#include "cShopTest.h"
#include "frame/cTutorialMgr.h"
#include "screens/deckmanager/sceneDeckManager.h"
#include "screens/store/sceneStore.h"

namespace {
class StoreLessons : public cShopTest {
protected:
    StoreLessons() {
        SignIn({0, 200, {20, 20, NOW}, 2, 0});
        Faces.CreateCachedDynamicCards();
    }
    ~StoreLessons() override { cGlobals::TutorialMgr = nullptr; }
    std::string PopupClass() { return Popups().CurrentPopup() ? std::string(Popups().CurrentPopup()->ClassName()) : ""; }
    void Listen() {                                     // to somebody of the story, to the end
        for (int page = 0; page < 9 && PopupClass() == "cmpDialogPopup"; ++page) {
            Pass(3);
            if (ui::Node* button = Popups().CurrentPopup()->Find("dialog_button")) Tap(*button);
            Pass(3);
        }
        ASSERT_NE(PopupClass(), "cmpDialogPopup");
    }
};

TEST_F(StoreLessons, TheServerTeachesToBuyAPackForGems) {
    cTutorialMgr lesson(cJson{0, 1, cJson::array()});
    cGlobals::TutorialMgr = &lesson;
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_STORE, scenedataStore::Packs());
    Listen();
    for (const char* deaf : {"buy_gems_1", "buy_coins_3", "tab_0"}) {
        Press(deaf);
        EXPECT_EQ(PopupClass(), "") << deaf;
    }
    Press("buy_gems_3");
    Pass(1);
    Services.Answer({Services.Result("OK", {{"mailbox", {{1, 4, {0, 0, "pnewpack_3", {14, 18, 25, 39, 40}}}}}, {"itemParams", {14, 18, 25, 39, 40}}}),
                     Services.Result("OK", {{"tutorialId", 0}, {"tutorialProgress", 2}})});
    Tap(*Popups().CurrentPopup()->Find("cost"));
    WaitFor([&] { return lesson.ActiveTutorialProgress() == 2; });
    Pass(5);
    ExpectPicture("store_first_pack");
    Press("next");                                      // it offers no other one
    Pass(1);
    Listen();
    Pass(1);
    EXPECT_TRUE(cSceneMgr::GetInstance().Current<sceneDeckManager>());
    Services.Answer({Services.Result("OK", {{"tutorialId", -1}, {"tutorialProgress", 0}})});
    Listen();
    WaitFor([&] { return lesson.IsTutorialComplete(0); });
    EXPECT_TRUE(Header->pointerChildren);
}
}
