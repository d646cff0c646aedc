// Keeps what a camera sees as wide as the design on screens that are taller. Wider ones see more at their sides.
#pragma once

#include "engine/scene/Component.h"

namespace Vantorel {

class ScreenFit final : public engine::Component {
public:
    /// How much more of the world a screen of this shape shows from top to bottom.
    static float Zoom();

    void OnCreated() override;
    void OnFrame() override;
    FIELDS()

private:
    float size_ = 0;  ///< of the camera, for the design's screen
};

}  // namespace Vantorel
