#include "engine/system/Screen.h"

namespace engine {

namespace {
Vector2Int screen{1080, 1920};
}

Vector2Int Screen::Size() { return screen; }
void Screen::SetSize(Vector2Int size) { screen = size; }
Rect Screen::SafeArea() { return {0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)}; }

}  // namespace engine
