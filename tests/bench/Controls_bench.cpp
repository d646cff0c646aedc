// Measures controls, beside the bare text or picture that they show.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/base/Text.h"
#include "engine/canvas/EventSystem.h"
#include "engine/scene/Template.h"
#include "engine/system/Keyboard.h"
#include "support/ui/UiStage.h"
#include "ui/controls/UInputField.h"
#include "ui/drawables/UText.h"

using namespace engine;
using bench::Stage;

namespace {

/// An input field with 5,000 letters, of which 20 lines show. The caret stands in the middle.
struct Page : Stage {
    Page() {
        Object& made = Copy(*Load<Template>("ui/input_multi"), &root);
        field = made.Get<Lumora::UInputField>();
        field->SetSize({800, 20 * 42 + 24});
        std::string text;
        while (text.size() < 5000) text += "marbles of light ";
        field->SetText(text);
        field->ActivateInputField();
        engine.Step(0.01f);
        engine.Step(0.01f);
        field->Select(2500, 2500);
    }
    Lumora::UInputField* field;
};

void TypeALetter(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        Keyboard::FeedText("a");
        page.engine.Step(0.01f);
        state.PauseTiming();
        Keyboard::FeedKey(Key::Backspace, true);
        Keyboard::FeedKey(Key::Backspace, false);
        page.engine.Step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(TypeALetter)->Unit(benchmark::kMicrosecond);

void LayOutTheSameText(benchmark::State& state) {
    Page page;
    TextSettings settings = page.field->InputText()->GetGenerationSettings(page.field->InputText()->RectSize());
    settings.generateOutOfBounds = true;
    TextGenerator layout;
    std::u16string text = ToUtf16(page.field->Text()), longer = text + u"a";
    for (bool isLonger = false; auto _ : state) layout.Generate((isLonger = !isLonger) ? longer : text, settings);
}
BENCHMARK(LayOutTheSameText)->Unit(benchmark::kMicrosecond);

void FrameWith200(benchmark::State& state, const char* controls) {
    Stage stage;
    auto shown = ParseTemplate(
        std::string(R"({ "rect": { "size": [100, 40] }, "components": { )") + controls +
            R"( }, "children": [ { "name": "Face", "rect": { "size": [100, 40] }, "components": { "UImage": { "sprite": "ui/pill" } } } ] })",
        "button");
    for (int i = 0; i < 200; ++i)
        Copy(*shown, &stage.root)
            .Get<Lumora::UWidget>()
            ->SetAnchoredPosition({static_cast<float>(i % 10 * 105 - 475), static_cast<float>(i / 10 * 50 - 475)});
    stage.engine.Step(0.01f);
    for (auto _ : state) stage.engine.Step(0.01f);
}
BENCHMARK_CAPTURE(FrameWith200, Buttons,
                  R"("UButton": { "visibility": "Visible", "controllerList": [ { "controllerName": "button", "pages": ["normal", "pressed"] } ] })")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWith200, Pictures, R"("UWidget": {})")->Unit(benchmark::kMicrosecond);

}  // namespace
