// Measures how long a drawable with a thousand quads takes to build its mesh. The lower bound copies as many corners twice.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "support/ui/UiStage.h"
#include "ui/core/VertexHelper.h"
#include "ui/drawables/UImage.h"

using namespace engine;

namespace {

constexpr size_t CORNERS = 4000;

void BuildTiles(benchmark::State& state) {
    bench::Stage stage;
    Texture texture(Vector2Int{64, 64});
    Sprite tile(&texture, {"tile", 0, {0, 0, 10, 10}});
    auto made = ParseTemplate(R"({ "rect": { "size": [500, 200] }, "components": { "UImage": { "drawType": "Tiled" } } })", "tiles");
    auto& image = *Copy(*made, &stage.root).Get<Lumora::UImage>();
    image.SetSprite(&tile);
    stage.engine.Step(0.01f);
    if (image.CanvasRenderer()->GetMesh().positions.size() != CORNERS) state.SkipWithError("there are not 1,000 quads");
    for (auto _ : state) {
        image.SetVerticesDirty();
        image.Rebuild();
    }
    Destroy(&stage.root);
}
BENCHMARK(BuildTiles)->Name("BuildTiles/1000_quads")->Unit(benchmark::kMicrosecond);

void CopyCorners(benchmark::State& state) {
    std::vector<Lumora::UIVertex> corners(CORNERS), once, twice;
    for (auto _ : state) {
        once = corners;
        benchmark::DoNotOptimize(once.data());
        twice = once;
        benchmark::DoNotOptimize(twice.data());
    }
}
BENCHMARK(CopyCorners)->Name("BuildTiles/4000_corners_copied_twice")->Unit(benchmark::kMicrosecond);

}  // namespace
