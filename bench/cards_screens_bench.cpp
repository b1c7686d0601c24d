// The collection and the deck editor of somebody who owns everything: how long until he sees them, and then other cards. All of
// it is drawn.
#include "../tests/shared/cQuietServices.h"
#include "cGame.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cAchievementMgr.h"
#include "frame/cDropDownMenu.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpHeader.h"
#include "screens/collection/scenedataCollection.h"
#include "screens/deckmanager/scenedataDeckManager.h"
#include "smartfox/cConnectionMgr.h"
#include <benchmark/benchmark.h>

namespace {

class Screens : cGame {
public:
    Screens() {
        cGlobals::DynamicCardCache = &mFaces;
        cGlobals::TimeMgr = &mClock;
        cGlobals::PlayerServices = &mServices;
        auto player = std::make_shared<cPlayerData>(cPlayerData::ConstructInitialPlayer("Rowan", {}));
        for (auto& [id, card] : player->CardData.OwnedCards()) card.NumOwned = 3;
        player->DeckData.SaveDeckByIndex(0, std::make_shared<cDeckDef>(allDecks().front()));
        cGlobals::PlayerDataMgr = std::make_shared<cPlayerDataMgr>(std::move(player));
        cGlobals::ConnectionMgr = (mServer = std::make_unique<cConnectionMgr>(*App.stage)).get();
        mFaces.CreateCachedDynamicCards();
        mHeader = ui::New<cmpHeader>();
        cGlobals::Header = mHeader;
        cSceneMgr::GetInstance().Init(*App.stage);
        cPopupMgr::GetInstance().Init(*App.stage);
        App.assets->AddAsset("site/data.zip", readFile("site/data.zip"));
        cGlobals::AchievementMgr = (mGoals = std::make_unique<cAchievementMgr>(*App.stage)).get();
    }
    ~Screens() {
        Close();
        cGlobals::AchievementMgr = nullptr;
        cGlobals::PlayerServices = nullptr;
        cGlobals::Header = nullptr;
        cGlobals::PlayerDataMgr = nullptr;
        cGlobals::ConnectionMgr = nullptr;
        cGlobals::DynamicCardCache = nullptr;
        cGlobals::TimeMgr = nullptr;
    }
    void Open(eSceneType type, std::shared_ptr<scenedataBase> data) {
        cSceneMgr::GetInstance().ShowScene(type, std::move(data));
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
    void SearchFor(const char* letters) {
        Tap(*App.stage->Find("search"));
        App.stage->Type(letters);
        Draw();
    }

private:
    void Tap(const ui::Node& node) {
        for (const ui::On step : {ui::On::Down, ui::On::Up}) App.stage->Pointer(step, node.ToStage() * ui::Point{node.Width() / 2, node.Height() / 2});
    }
    cTimeMgr mClock{App.time};
    cQuietServices mServices;
    cDynamicCardCache mFaces;
    std::unique_ptr<cConnectionMgr> mServer;
    ui::Ref<cmpHeader> mHeader;
    std::unique_ptr<cAchievementMgr> mGoals;
    std::size_t mSet = 0;
};

void open(benchmark::State& state, eSceneType type, const std::function<std::shared_ptr<scenedataBase>()>& data) {
    Screens screens;
    for (auto _ : state) {
        screens.Open(type, data());
        state.PauseTiming();
        screens.Close();
        state.ResumeTiming();
    }
}

std::shared_ptr<scenedataBase> collection() { return std::make_shared<scenedataCollection>(); }
std::shared_ptr<scenedataBase> deckEditor() {
    return scenedataDeckManager::CreateGenericDeckManager(cGlobals::PlayerDataMgr->GetDeckByIndex(0));
}

void openCollection(benchmark::State& state) { open(state, SCENE_TYPE_COLLECTION, collection); }
void openDeckEditor(benchmark::State& state) { open(state, SCENE_TYPE_DECK_MANAGER, deckEditor); }

void chooseSet(benchmark::State& state) {
    Screens screens;
    screens.Open(SCENE_TYPE_COLLECTION, collection());
    for (auto _ : state) screens.ChooseNextSet();
}

void searchCards(benchmark::State& state) {             // a letter more, or another one
    Screens screens;
    screens.Open(SCENE_TYPE_DECK_MANAGER, deckEditor());
    for (auto _ : state) screens.SearchFor("e");
}

}

BENCHMARK(openCollection)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(openDeckEditor)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(chooseSet)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(searchCards)->Unit(benchmark::kMillisecond)->UseRealTime();
