// Cards as they are drawn in lists and battles. Run it in the build folder.
#include "cGame.h"
#include <benchmark/benchmark.h>

namespace {

class Cards : cGame {
public:
    Cards() {
        for (const auto& [id, card] : cGlobals::GameData->CardDefs())
            if (card->Enabled) mCards.push_back(id);
    }
    int Next() { return mCards[++mLast % mCards.size()]; }
private:
    std::vector<int> mCards;
    std::size_t mLast = 0;
};

void cardPicture(benchmark::State& state) {             // its art is unpacked first
    Cards cards;
    for (auto _ : state) {
        benchmark::DoNotOptimize(cGlobals::CardCache->GetStaticCardScaled(cards.Next()));
        cGlobals::CardCache->ClearCache();
    }
}

void liveFace(benchmark::State& state) {          // without drawing it
    Cards cards;
    const auto face = ui::New<cmpDynamicCard>(false, eTeam::T0, double(eCardScale::CARD_SCALE_MEDIUM));
    for (auto _ : state) face->UpdateCard(cGlobals::GameData->GetCardDef(cards.Next()));
}

void poolOfFaces(benchmark::State& state) {
    Cards cards;
    for (auto _ : state) cDynamicCardCache().CreateCachedDynamicCards();
}

}

BENCHMARK(cardPicture)->Unit(benchmark::kMillisecond);
BENCHMARK(liveFace)->Unit(benchmark::kMillisecond);
BENCHMARK(poolOfFaces)->Unit(benchmark::kMillisecond);
