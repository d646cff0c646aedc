// The base of tests of widgets: an engine with the UI framework and its root canvas, which has 1080 x 1920 units, one for each pixel.
//
//     UWidget& panel = MakeWidget(R"({ "rect": { "size": [200, 100] }, "components": { "URayBox": { "visibility": "Visible" } } })");
//     Tap(panel);
#pragma once

#include "support/engine/EngineTest.h"
#include "support/ui/Fingers.h"
#include "ui/core/UIConfig.h"
#include "ui/widgets/UWidget.h"

namespace test {

class UiTest : public WithFingers<EngineTest> {
protected:
    UiTest();
    ~UiTest() override;

    engine::Object& Root() { return *root_; }
    Lumora::UIConfig& Config() { return *config_; }

    /// Creates a widget from the JSON text of a template. Without `parent`, it becomes a child of the root canvas.
    template <class T = Lumora::UWidget>
    T& MakeWidget(const std::string& templateText, engine::Object* parent = nullptr) {
        return *Make(templateText, parent ? parent : root_).Get<T>();
    }

private:
    std::unique_ptr<Lumora::UIConfig> config_;
    engine::Object* root_;
};

}  // namespace test
