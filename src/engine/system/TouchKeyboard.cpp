#include "engine/system/TouchKeyboard.h"

namespace engine {

namespace {
TouchKeyboard::Platform device;
}

TouchKeyboard::Platform& TouchKeyboard::Device() { return device; }
void TouchKeyboard::Reset() { device = Platform(); }

}  // namespace engine
