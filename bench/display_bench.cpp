// Frames of a busy battle. The first argument is the density, the second the number of threads.
#include "Compositor.h"
#include "battleScene.h"
#include <benchmark/benchmark.h>

using namespace ui;

namespace {

class Screen {
public:
    explicit Screen(const benchmark::State& state)
        : mDensity(double(state.range(0))), scene(mDensity), mCompositor(int(state.range(1))), mPicture(int(1407 * mDensity), int(768 * mDensity)) {
        Frame();
        Frame();                                        // at rest
    }
    void Frame() { mCompositor.Draw(scene.stage->List(mDensity), mPicture); }
    void Forget() { mCompositor.Draw({}, mNothing); }
private:
    double mDensity;
public:
    BattleScene scene;
private:
    Compositor mCompositor;
    Bitmap mPicture, mNothing{8, 8};
};

void fullRedraw(benchmark::State& state) {
    Screen screen(state);
    for (auto _ : state) {
        screen.Forget();
        screen.Frame();
    }
}

void nothingChanged(benchmark::State& state) {
    Screen screen(state);
    for (auto _ : state) screen.Frame();
}

void clipsRunning(benchmark::State& state) {
    Screen screen(state);
    for (auto& clip : screen.scene.clips) clip->Play();
    for (auto _ : state) {
        for (auto& clip : screen.scene.clips) clip->Advance(1. / 30);
        screen.Frame();
    }
}

void fadeOverAll(benchmark::State& state) {
    Screen screen(state);
    auto curtain = screen.scene.stage->Add(New<Picture>(std::make_shared<Bitmap>(1407, 768)));
    curtain->image->Fill({0, 0, 1407, 768}, 0xFF000000);
    int frame = 0;
    for (auto _ : state) {
        curtain->alpha = .1 + ++frame % 100 * .005;
        screen.Frame();
    }
}

void cardsGrowing(benchmark::State& state) {
    Screen screen(state);
    int frame = 0;
    for (auto _ : state) {
        for (auto& card : screen.scene.cards) card->scaleX = card->scaleY = .5 + ++frame % 1200 * .0001;
        screen.Frame();
    }
}

void firstFrame(benchmark::State& state) {              // of a new screen, with all its texts
    for (auto _ : state) {
        state.PauseTiming();
        BattleScene scene(1);
        Compositor compositor(int(state.range(1)));
        Bitmap picture(int(1407 * state.range(0)), int(768 * state.range(0)));
        state.ResumeTiming();
        compositor.Draw(scene.stage->List(double(state.range(0))), picture);
    }
}

void composeCard(benchmark::State& state) {
    int card = 0;
    for (auto _ : state) ComposeCard(++card, double(state.range(0)));
}

void sizes(benchmark::internal::Benchmark* bench) {
    bench->ArgsProduct({{1, 2}, {1, 4, 8}})->ArgNames({"density", "threads"})->Unit(benchmark::kMillisecond)->UseRealTime();
}

BENCHMARK(fullRedraw)->Apply(sizes);
BENCHMARK(nothingChanged)->Apply(sizes);
BENCHMARK(clipsRunning)->Apply(sizes);
BENCHMARK(fadeOverAll)->Apply(sizes);
BENCHMARK(cardsGrowing)->Apply(sizes);
BENCHMARK(firstFrame)->Apply(sizes);
BENCHMARK(composeCard)->Arg(1)->Arg(2)->ArgName("density")->Unit(benchmark::kMillisecond);

}
