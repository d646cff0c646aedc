// The base of tests that look at what the UI draws. One unit of the root canvas is one pixel, and 0, 0 is the middle of the screen.
#pragma once

#include "support/engine/GraphicsTest.h"
#include "ui/core/UIConfig.h"
#include "ui/widgets/UWidget.h"

namespace test {

class UiPictureTest : public GraphicsTest {
protected:
    UiPictureTest(engine::Vector2Int screen, std::initializer_list<const char*> shaders);
    ~UiPictureTest() override;

    engine::Object& Root() { return *root_; }
    Lumora::UIConfig& Config() { return *config_; }

    template <class T = Lumora::UWidget>
    T& MakeWidget(const std::string& templateText, engine::Object* parent = nullptr) {
        return *Make(templateText, parent ? parent : root_).template Get<T>();
    }
    /// Draws a frame, and returns the colour of the pixel that is `x` to the right of the screen's middle and `y` above it.
    engine::Color::Bytes At(int x, int y = 0);

    static constexpr engine::Color::Bytes RED{255, 0, 0, 255}, GREEN{0, 255, 0, 255}, BLUE{0, 0, 255, 255}, WHITE{255, 255, 255, 255},
        BLACK{0, 0, 0, 255};

private:
    std::unique_ptr<Lumora::UIConfig> config_;
    engine::Object* root_;
};

}  // namespace test
