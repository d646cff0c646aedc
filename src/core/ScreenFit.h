// Adapts the camera on its object to the shape of the screen. The design is for 1080 x 1920 pixels. On taller screens the camera shows the
// design's full width, and more at the top and bottom; on wider ones it shows more at the sides.
#pragma once

#include "engine/scene/Component.h"

namespace Vantorel {

class ScreenFit final : public engine::Component {
public:
    /// Returns the height of the visible part of the world, relative to that on a screen of 1080 x 1920 pixels; at least 1.
    static float Zoom();

    void OnCreated() override;
    void OnFrame() override;
    FIELDS()

private:
    float size_ = 0;  ///< the camera's size on a screen of 1080 x 1920 pixels
};

}  // namespace Vantorel
