// Adapts the camera on the same object to the aspect ratio of the screen. Scenes are designed for 1080 x 1920 pixels. On a taller screen the camera
// shows the same width of the scene, and more at the top and bottom. On a wider screen it shows the same height, and more at the sides.
#pragma once

#include "engine/scene/Component.h"

namespace Vantorel {

class ScreenFit final : public engine::Component {
public:
    /// Returns the factor for the camera's size that keeps the scene's whole width visible on slim screens. 1 if the screen has the shape of 1080 x
    /// 1920 pixels or is wider.
    static float Zoom();

    void OnCreated() override;
    void OnFrame() override;
    FIELDS()

private:
    float size_ = 0;  ///< `Camera::size` for a screen of 1080 x 1920 pixels
};

}  // namespace Vantorel
