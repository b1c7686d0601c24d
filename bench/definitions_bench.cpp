#include "cArchive.h"
#include "cDefDataMgr.h"
#include <benchmark/benchmark.h>
#include <fstream>

// Everything the game knows of cards, heroes, maps and prices, from the archive to the tables. Run it in the build folder.
static void loadDefinitions(benchmark::State& state) {
    std::ifstream file("site/data.zip", std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    for (auto _ : state) {
        const cArchive archive(bytes);
        std::map<std::string, std::string> documents;
        for (std::size_t i = 0; i < archive.Entries().size(); ++i) documents[archive.Entries()[i].Name] = archive.Read(i);
        benchmark::DoNotOptimize(cDefDataMgr([&](const std::string& name) { return documents.at(name); }));
        cDefDataMgr::CleanUp();
    }
}
BENCHMARK(loadDefinitions)->Unit(benchmark::kMillisecond);
