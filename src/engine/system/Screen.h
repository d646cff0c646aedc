// Screen: the area that the game fills, in pixels from its lower left corner. This is the whole window, unless the window has a shape that the game
// can't fill (`EngineSettings::slimmest`).
#pragma once

#include <optional>

#include "engine/base/Math.h"

namespace engine {

enum class ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

class Screen {
public:
    static int Width() { return Size().x; }
    static int Height() { return Size().y; }
    static Vector2Int Size();
    static bool IsPortrait() { return Height() >= Width(); }
    /// Returns portrait or landscape, by the shape of the screen. `PortraitUpsideDown` and `LandscapeRight` only occur if `IsFlipped`.
    static ScreenOrientation Orientation();
    static bool IsFlipped();  ///< true if the device is held upside down; on the desktop only in tests
    /// The part of the screen that no notch or rounded corner covers, in pixels. On the desktop the whole screen.
    static Rect SafeArea();

    /// Sets the size of the area that the game fills, in pixels. Called by the engine and by tests.
    static void SetSize(Vector2Int size);
    static void SetFlipped(bool isFlipped);
    /// For tests: sets what `SafeArea` returns, to try a screen with a notch. std::nullopt means the whole screen.
    static void SetSafeArea(std::optional<Rect> area);
};

}  // namespace engine
