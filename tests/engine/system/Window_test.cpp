#include "engine/system/Window.h"

#include <SDL.h>

#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Screen.h"
#include "engine/system/TextInput.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;

namespace {

/// Shows a green game for windows from 1:2 to 1:1 (width to height). In any other window, such as this one of 2:1, a red frame fills the rest.
class WindowTest : public test::EngineTest {
protected:
    WindowTest() : EngineTest(Wide()) {
        test::KeepDriverLoaded();
        MakeObject("Camera").Add<Camera>().clearColor = {0, 1, 0, 1};
        Step();
    }
    static EngineSettings Wide() {
        EngineSettings settings = test::InWindow(Settings(), {200, 100});
        settings.slimmest = 0.5f;
        settings.widest = 1;
        settings.frame = {1, 0, 0, 1};
        return settings;
    }
    /// Returns whether a pixel shows the game. `x` and `y` count from the upper left corner of the window.
    static bool ShowsGame(int x, int y) {
        Device::UseTarget({});
        return Device::ReadPixels({200, 100}).At(x, y)[1] == 255;
    }
    void PointAt(int x, int y) {
        SDL_Event event{};
        event.motion.type = SDL_MOUSEMOTION;
        event.motion.x = x;
        event.motion.y = y;
        SDL_PushEvent(&event);
        Step();
    }
};

TEST_F(WindowTest, AShapeTheGameCannotFillHasItsPictureInTheMiddle) {
    EXPECT_EQ(Screen::Size(), (Vector2Int{100, 100}));
    EXPECT_FALSE(ShowsGame(49, 50));
    EXPECT_TRUE(ShowsGame(50, 50));
    EXPECT_TRUE(ShowsGame(149, 50));
    EXPECT_FALSE(ShowsGame(150, 50));
    PointAt(60, 30);
    EXPECT_EQ(Input::MousePosition(), (Vector2{10, 70})) << "touches meet what one sees";
}

TEST_F(WindowTest, ANewSizeFitsAtOnce) {
    TheEngine().ResizeWindow({40, 100});
    Step(2);
    EXPECT_EQ(Screen::Size(), (Vector2Int{40, 80}));
    TheEngine().ResizeWindow({60, 100});
    Step(2);
    EXPECT_EQ(Screen::Size(), (Vector2Int{60, 100})) << "it fills the window again";
    EXPECT_TRUE(ShowsGame(0, 50));
    PointAt(60, 30);
    EXPECT_EQ(Input::MousePosition(), (Vector2{60, 70}));
}

TEST_F(WindowTest, AHiddenWindowIsDrawnOnlyOnceItIsBack) {
    Camera& camera = *FindObject("Camera")->Get<Camera>();
    TheEngine().SetPaused(true);
    camera.clearColor = {0, 0, 1, 1};
    Step();
    EXPECT_TRUE(ShowsGame(100, 50)) << "still the last picture";
    TheEngine().SetPaused(false);
    Step();
    EXPECT_FALSE(ShowsGame(100, 50));
}

TEST_F(WindowTest, AShortcutWritesNothing) {
    auto write = [this](Uint16 modifiers) {
        SDL_Event key{}, text{};
        key.key.type = SDL_KEYDOWN;
        key.key.keysym.sym = SDLK_1;
        key.key.keysym.mod = modifiers;
        text.text.type = SDL_TEXTINPUT;
        text.text.text[0] = '1';
        SDL_PushEvent(&key);
        SDL_PushEvent(&text);
        Step();
        std::string written;
        for (KeyEvent event; Keyboard::Take(event);)
            if (event.character) written += static_cast<char>(event.character);
        return written;
    };
    TextInput::SetActive(true);
    Step();
    EXPECT_EQ(write(KMOD_SHIFT), "1");
    EXPECT_EQ(write(KMOD_CTRL), "") << "though some systems send its character";
    EXPECT_EQ(write(KMOD_LALT), "");
    EXPECT_EQ(write(KMOD_RALT), "1") << "AltGr";
}

}  // namespace
