#include "core/ScreenFit.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/system/Screen.h"

namespace Vantorel {

REGISTER_COMPONENT(ScreenFit)

float ScreenFit::Zoom() {
    constexpr float DESIGN = 1920.0f / 1080;
    float shape = static_cast<float>(engine::Screen::Height()) / static_cast<float>(engine::Screen::Width());
    return std::max(shape / DESIGN, 1.0f);
}

void ScreenFit::OnCreated() {
    size_ = GetObject().Get<engine::Camera>()->size;
    OnFrame();
}

void ScreenFit::OnFrame() { GetObject().Get<engine::Camera>()->size = size_ * Zoom(); }

}  // namespace Vantorel
