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
    /// Portrait or landscape by the window's shape. `PortraitUpsideDown` and `LandscapeRight` only occur if the screen is flipped.
    static ScreenOrientation Orientation();
    static bool IsFlipped();  ///< the device is turned around; on the desktop only in tests
    /// The part without notches and rounded corners. On the desktop the whole screen.
    static Rect SafeArea();

    /// Called by the engine and by tests.
    static void SetSize(Vector2Int size);
    static void SetFlipped(bool isFlipped);
    /// For tests: sets the safe area, as of a screen with a notch. std::nullopt makes it the whole screen again.
    static void SetSafeArea(std::optional<Rect> area);
};

}  // namespace engine
