// Measures what tags in a text cost: the same thousand letters without and with tags.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/scene/Assets.h"
#include "engine/text/TextGenerator.h"

using namespace engine;

namespace {

constexpr int WORDS = 200;  // of five letters

void LayOut(benchmark::State& state, std::u16string_view before, std::u16string_view after) {
    Engine engine(bench::Settings());
    TextSettings settings;
    settings.font = Load<Font>("text");
    settings.extents = {900, 10000};
    std::u16string text;
    for (int i = 0; i < WORDS; ++i) text.append(before).append(u"words").append(after) += u' ';

    TextGenerator generator;
    for (auto _ : state) {
        generator.Invalidate();
        generator.Generate(text, settings);
        benchmark::DoNotOptimize(generator.Quads().data());
    }
}
BENCHMARK_CAPTURE(LayOut, 1000_plain_letters, u"", u"")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LayOut, 1000_rich_letters, u"<color=#FF6F59>", u"</color>")->Unit(benchmark::kMicrosecond);

}  // namespace
