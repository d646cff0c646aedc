// The screen as game code sees it: pixels, from the bottom left corner.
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
    /// The window's shape; the two flipped kinds exist on devices that are turned around, and in tests.
    static ScreenOrientation Orientation();
    static bool IsFlipped();
    /// Free of notches and rounded corners: on the desktop the whole window.
    static Rect SafeArea();

    /// By the engine each frame, and by tests.
    static void SetSize(Vector2Int size);
    static void SetFlipped(bool isFlipped);
    /// For tests: a screen with a notch. None: the whole window again.
    static void SetSafeArea(std::optional<Rect> area);
};

}  // namespace engine
