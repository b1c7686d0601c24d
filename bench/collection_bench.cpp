// The collection: how long until the player sees it, and then another set. All of it is drawn.
#include "Compositor.h"
#include "cGame.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cDropDownMenu.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpHeader.h"
#include "screens/collection/scenedataCollection.h"
#include "smartfox/cConnectionMgr.h"
#include <benchmark/benchmark.h>

namespace {

class Collection : cGame {
public:
    Collection() {
        cGlobals::DynamicCardCache = &mFaces;
        cGlobals::TimeMgr = &mClock;
        cGlobals::PlayerDataMgr = std::make_shared<cPlayerDataMgr>(std::make_shared<cPlayerData>(cPlayerData::ConstructInitialPlayer("Rowan", {})));
        cGlobals::ConnectionMgr = (mServer = std::make_unique<cConnectionMgr>(*App.stage)).get();
        mFaces.CreateCachedDynamicCards();
        mHeader = ui::New<cmpHeader>();
        cGlobals::Header = mHeader;
        cSceneMgr::GetInstance().Init(*App.stage);
        cPopupMgr::GetInstance().Init(*App.stage);
    }
    ~Collection() {
        Close();
        cGlobals::Header = nullptr;
        cGlobals::PlayerDataMgr = nullptr;
        cGlobals::ConnectionMgr = nullptr;
        cGlobals::DynamicCardCache = nullptr;
        cGlobals::TimeMgr = nullptr;
    }
    void Open() {
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_COLLECTION, std::make_shared<scenedataCollection>());
        Draw();
    }
    void Close() { cSceneMgr::GetInstance().PopStack(int(cSceneMgr::GetInstance().StackSize())); }
    void ChooseNextSet() {
        const ui::Node& menu = *App.stage->Find("set");
        const auto& sets = dynamic_cast<const cDropDownMenu&>(menu).Options();
        Tap(menu);
        Tap(*sets[++mSet % sets.size()]);
        Draw();
    }

private:
    void Tap(const ui::Node& node) {
        for (const ui::On step : {ui::On::Down, ui::On::Up}) App.stage->Pointer(step, node.ToStage() * ui::Point{node.Width() / 2, node.Height() / 2});
    }
    void Draw() {
        App.time.Advance(1. / ui::Scheduler::STEPS_A_SECOND);
        mCompositor.Draw(App.stage->List(1), mPicture);
    }
    cTimeMgr mClock{App.time};
    cDynamicCardCache mFaces;
    std::unique_ptr<cConnectionMgr> mServer;
    ui::Ref<cmpHeader> mHeader;
    ui::Compositor mCompositor{4};
    ui::Bitmap mPicture{1024, 768};
    std::size_t mSet = 0;
};

void openCollection(benchmark::State& state) {
    Collection collection;
    for (auto _ : state) {
        collection.Open();
        state.PauseTiming();
        collection.Close();
        state.ResumeTiming();
    }
}

void chooseSet(benchmark::State& state) {
    Collection collection;
    collection.Open();
    for (auto _ : state) collection.ChooseNextSet();
}

}

BENCHMARK(openCollection)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(chooseSet)->Unit(benchmark::kMillisecond)->UseRealTime();
