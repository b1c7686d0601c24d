// Cards as they are drawn in lists and battles. Run it in the build folder.
#include "App.h"
#include "cDefDataMgr.h"
#include "cPerformanceConfig.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "cardface/cDynamicCardCache.h"
#include "content.h"
#include <benchmark/benchmark.h>

namespace {

class Game {
public:
    Game() {
        loadContent("site");
        for (const char* folder : {"site/assets/zip", "site/assets/loader/card_sets"})
            for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
                if (file.is_regular_file() && file.path().stem() != "localizations") mApp.assets->AddAsset(file.path(), readFile(file.path()));
        for (const auto& [id, card] : cGlobals::GameData->CardDefs())
            if (card->Enabled) cards.push_back(id);
        cGlobals::CardCache = &mPictures;
        cGlobals::PerformanceConfig = &mEffects;
    }
    ~Game() { cDefDataMgr::CleanUp(); }
    int Next() { return cards[++mLast % cards.size()]; }
    std::vector<int> cards;
private:
    ui::App mApp;
    cCardCache mPictures;
    cPerformanceConfig mEffects;
    std::size_t mLast = 0;
};

void cardPicture(benchmark::State& state) {             // its art is unpacked first
    Game game;
    for (auto _ : state) {
        benchmark::DoNotOptimize(cGlobals::CardCache->GetStaticCardScaled(game.Next()));
        cGlobals::CardCache->ClearCache();
    }
}

void liveFace(benchmark::State& state) {          // without drawing it
    Game game;
    const auto face = ui::New<cmpDynamicCard>(false, eTeam::T0, double(eCardScale::CARD_SCALE_MEDIUM));
    for (auto _ : state) face->UpdateCard(cGlobals::GameData->GetCardDef(game.Next()));
}

void poolOfFaces(benchmark::State& state) {
    Game game;
    for (auto _ : state) cDynamicCardCache().CreateCachedDynamicCards();
}

}

BENCHMARK(cardPicture)->Unit(benchmark::kMillisecond);
BENCHMARK(liveFace)->Unit(benchmark::kMillisecond);
BENCHMARK(poolOfFaces)->Unit(benchmark::kMillisecond);
