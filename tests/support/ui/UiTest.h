// An engine with the interface's stage on it: a configuration, cameras and a root canvas of 1080 x 1920 units, one for each pixel.
//
//     UWidget& panel = MakeWidget(R"({ "rect": { "size": [200, 100] }, "components": { "URayBox": { "visibility": "Visible" } } })");
//     Tap(panel);
#pragma once

#include "support/EngineTest.h"
#include "ui/framework/core/UIConfig.h"
#include "ui/framework/widgets/UWidget.h"

namespace test {

class UiTest : public EngineTest {
protected:
    UiTest();
    ~UiTest() override;

    engine::Object& Root() { return *root_; }
    Lumora::UIConfig& Config() { return *config_; }

    /// A copy of a template written in a few lines, below the root canvas when no parent is given.
    template <class T = Lumora::UWidget>
    T& MakeWidget(const std::string& templateText, engine::Object* parent = nullptr) {
        return *Make(templateText, parent ? parent : root_).Get<T>();
    }

    // --- Fingers. Each step takes a frame. Places are units from the widget's middle ---
    void Press(const Lumora::UWidget& widget, engine::Vector2 place = {}, int finger = 0);
    void Move(const Lumora::UWidget& widget, engine::Vector2 place, int finger = 0);
    void Lift(int finger = 0);
    void Tap(const Lumora::UWidget& widget, engine::Vector2 place = {});
    /// Press, a few moves, lift.
    void Drag(const Lumora::UWidget& widget, engine::Vector2 from, engine::Vector2 to);
    /// In pixels of the screen.
    static engine::Vector2 PlaceOf(const Lumora::UWidget& widget, engine::Vector2 place = {});

private:
    std::unique_ptr<Lumora::UIConfig> config_;
    engine::Object* root_;
    std::map<int, engine::Vector2> fingers_;
};

}  // namespace test
