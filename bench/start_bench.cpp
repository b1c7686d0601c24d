// From a program's first request to the player's record, archives included, without the pauses in which screens are shown.
#include "cServerProcess.h"
#include "cUnseenGame.h"
#include <benchmark/benchmark.h>

static void recordInHand(benchmark::State& state) {
    const cServerProcess server;
    int starts = 0;
    for (auto _ : state) {
        cGlobals::CleanupDefData();                     // as if the program were new
        cUnseenGame game(server.Address());
        game.HasAccount = starts++ > 0;
        bool isRecordThere = false;
        game.Start.OnRecordSaved = [&] { isRecordThere = true; };
        game.Start.Start();
        if (!game.Until([&] { return isRecordThere; })) state.SkipWithError("The game does not start");
    }
}

BENCHMARK(recordInHand)->Unit(benchmark::kMillisecond)->UseRealTime();
