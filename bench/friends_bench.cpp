// 5,000 friends of a portal: to list them, to search for one, and each frame while the list scrolls. All of it is drawn.
#include "cGame.h"
#include "popups/cmpFriendList.h"
#include <benchmark/benchmark.h>

namespace {

class Friends : cGame {
public:
    Friends() {
        for (int i = 0; i < 5000; ++i) {
            mFriends.push_back(std::make_shared<cPortalPlayer>());
            mFriends.back()->UserName = "Friend " + std::to_string(i * 7919 % 5000);
        }
    }
    void Open() {
        mList = App.stage->Add(ui::New<cmpFriendList>(mFriends, 7, 220, 234, [](int) {}, [this](const cPortalPlayer& each) {
            return each.UserName.find(mSearch) != std::string::npos;
        }));
        Draw();
    }
    void Close() { discard(mList); }
    void Search() {
        mSearch = mSearch.empty() ? "9" : "";
        mList->Refresh();
        Draw();
    }
    void Scroll() {
        auto& grid = dynamic_cast<cKivoSmoothGrid&>(*mList->Find("list"));
        grid.Scroll(mDown ? 1 : -1);
        if (++mSteps % 100 == 0) mDown = !mDown;
        Draw();
    }

private:
    cPortalPlayers mFriends;
    ui::Ref<cmpFriendList> mList;
    std::string mSearch;
    bool mDown = true;
    int mSteps = 0;
};

void listFriends(benchmark::State& state) {
    Friends friends;
    for (auto _ : state) {
        friends.Open();
        state.PauseTiming();
        friends.Close();
        state.ResumeTiming();
    }
}

void searchFriends(benchmark::State& state) {
    Friends friends;
    friends.Open();
    for (auto _ : state) friends.Search();
}

void scrollFriends(benchmark::State& state) {
    Friends friends;
    friends.Open();
    for (auto _ : state) friends.Scroll();
}

}

BENCHMARK(listFriends)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(searchFriends)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(scrollFriends)->Unit(benchmark::kMillisecond)->UseRealTime();
