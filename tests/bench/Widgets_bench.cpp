// What a screen of 500 widgets costs, each figure beside its bare counterpart.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "support/ui/UiStage.h"
#include "ui/framework/widgets/UWidget.h"

using namespace engine;
using bench::Stage;

namespace {

/// A panel of 20 rows with 24 cells each, of these components.
std::unique_ptr<Template> Panel(const std::string& components) {
    std::string text = R"({ "rect": { "size": [1000, 1000] }, "components": )" + components + R"(, "children": [)";
    for (int row = 0; row < 20; ++row) {
        text += std::string(row ? ", " : "") + R"({ "rect": { "position": [0, )" + std::to_string(row * 50 - 475) + R"(] }, "components": )" + components + R"(, "children": [)";
        for (int cell = 0; cell < 24; ++cell)
            text += std::string(cell ? ", " : "") + R"({ "rect": { "size": [40, 40], "position": [)" + std::to_string(cell * 40 - 460) + R"(, 0] }, "components": )" + components + "}";
        text += "] }";
    }
    return ParseTemplate(text + "] }", "panel");
}

const char* const BOX = R"({ "URayBox": { "visibility": "Visible" }, "CanvasRenderer": {} })";
const char* const BARE = R"({ "CanvasRenderer": {} })";

/// Below an inactive object only the copy is made: nothing is placed, nothing starts.
void Open(benchmark::State& state, bool starts) {
    Stage stage;
    auto panel = Panel(BOX);
    Object& parent = MakeObject("parent", &stage.root);
    parent.SetActive(starts);
    for (auto _ : state) {
        Object& copy = Copy(*panel, &parent);
        state.PauseTiming();
        Destroy(&copy);
        stage.engine.Step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(Open, 500_copied_only, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Open, 500_widgets, true)->Unit(benchmark::kMicrosecond);

void Frame(benchmark::State& state, const char* components, bool drags, bool isDrawn = false) {
    Stage stage(isDrawn);
    auto panel = Panel(components);
    Copy(*panel, &stage.root);
    if (drags) Input::FeedTouch(0, TouchPhase::Began, {540, 960});
    for (int i = 0; i < 5; ++i) stage.engine.Step(0.01f);
    float way = 0;
    for (auto _ : state) {
        if (drags) Input::FeedTouch(0, TouchPhase::Moved, {540 + (way = way > 300 ? 0 : way + 7), 960});
        stage.engine.Step(0.01f);
    }
}
BENCHMARK_CAPTURE(Frame, 500_bare_renderers, BARE, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, 500_widgets, BOX, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, 500_widgets_and_a_finger, BOX, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, 500_widgets_drawn, R"({ "USimpleRect": { "visibility": "Visible" } })", false, true)->Unit(benchmark::kMicrosecond);

}  // namespace
