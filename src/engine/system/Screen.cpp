#include "engine/system/Screen.h"

namespace engine {

namespace {
Vector2Int screen{1080, 1920};
std::optional<Rect> safeArea;
bool isFlipped = false;
}  // namespace

Vector2Int Screen::Size() { return screen; }
void Screen::SetSize(Vector2Int size) { screen = size; }
void Screen::SetFlipped(bool flipped) { isFlipped = flipped; }
bool Screen::IsFlipped() { return isFlipped; }
ScreenOrientation Screen::Orientation() {
    if (IsPortrait()) return isFlipped ? ScreenOrientation::PortraitUpsideDown : ScreenOrientation::Portrait;
    return isFlipped ? ScreenOrientation::LandscapeRight : ScreenOrientation::LandscapeLeft;
}
void Screen::SetSafeArea(std::optional<Rect> area) { safeArea = area; }
Rect Screen::SafeArea() { return safeArea.value_or(Rect{0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)}); }

}  // namespace engine
