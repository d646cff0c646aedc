// Measures a panel of 500 widgets, and the same boxes without widgets.

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <filesystem>

#include "BareProgram.h"
#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "support/ui/UiStage.h"
#include "ui/widgets/UWidget.h"

using namespace engine;
using bench::Stage;

namespace {

/// Returns a panel of 20 rows with 24 cells each. Every object has these components.
std::unique_ptr<Template> Panel(const std::string& components) {
    std::string text = R"({ "rect": { "size": [1000, 1000] }, "components": )" + components + R"(, "children": [)";
    for (int row = 0; row < 20; ++row) {
        text += std::string(row ? ", " : "") + R"({ "rect": { "position": [0, )" + std::to_string(row * 50 - 475) + R"(] }, "components": )" +
                components + R"(, "children": [)";
        for (int cell = 0; cell < 24; ++cell)
            text += std::string(cell ? ", " : "") + R"({ "rect": { "size": [40, 40], "position": [)" + std::to_string(cell * 40 - 460) +
                    R"(, 0] }, "components": )" + components + "}";
        text += "] }";
    }
    return ParseTemplate(text + "] }", "panel");
}

const char* const BOX = R"({ "URayBox": { "visibility": "Visible" }, "CanvasRenderer": {} })";
const char* const BARE = R"({ "CanvasRenderer": {} })";

/// Measures the opening of a panel. Without `starts` only the copy counts: below an inactive object nothing is laid out or started.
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

void Frame(benchmark::State& state, const char* components, bool drags) {
    Stage stage;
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

/// The same boxes without widgets, canvas and frame, drawn with one call.
class BareBoxes {
public:
    explicit BareBoxes(const Object& panel) {
        for (const CanvasRenderer* box : panel.GetAllInChildren<CanvasRenderer>()) {
            const Mesh& mesh = box->GetMesh();
            for (uint16_t index : mesh.indices) indices_.push_back(static_cast<uint16_t>(vertices_.size() + index));
            for (size_t i = 0; i < mesh.positions.size(); ++i)
                vertices_.push_back({box->GetTransform().ToWorld(mesh.positions[i]), mesh.colors[i], {}});
        }
    }
    void Draw(const Camera& view) const {
        Device::UseTarget({});
        program_.Use(view.ViewProjection());
        program_.SetTexture(Texture::White());
        Device::Draw(vertices_, indices_);
    }

private:
    BareProgram program_;
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
};

/// With software OpenGL the time is that of the drawing. What resting widgets cost the main thread stands in the column "CPU".
void DrawnFrame(benchmark::State& state, bool isBare) {
    Stage stage(true);
    auto panel = Panel(R"({ "USimpleRect": { "visibility": "Visible" } })");
    Object& shown = Copy(*panel, &stage.root);
    for (int i = 0; i < 5; ++i) stage.engine.Step(0.01f);
    BareBoxes boxes(shown);
    for (auto _ : state) {
        if (isBare) boxes.Draw(*Lumora::UWidget::UICamera());
        else stage.engine.Step(0.01f);
        glFinish();
    }
}
BENCHMARK_CAPTURE(DrawnFrame, 500_bare_boxes, true)->Unit(benchmark::kMicrosecond)->Iterations(600);
BENCHMARK_CAPTURE(DrawnFrame, 500_widgets, false)->Unit(benchmark::kMicrosecond)->Iterations(600);

}  // namespace
