// Makes a sprite narrower and more transparent until it is invisible, beginning when its object is activated. Used for beams and bolts.
#pragma once

#include <optional>

#include "engine/render/SpriteRenderer.h"

namespace Vantorel {

class FadeAway final : public engine::Component {
public:
    float seconds = 0.3f;
    float width = 0;  ///< final width, as a fraction of the initial width

    void OnEnabled() override;
    void OnFrame() override;

    FIELDS(seconds, width)

private:
    float age_ = 0;
    std::optional<engine::Vector3> size_;
};

}  // namespace Vantorel
