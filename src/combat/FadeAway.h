// Thins and fades a sprite from the moment it is shown: beams, bolts.
#pragma once

#include <optional>

#include "engine/render/SpriteRenderer.h"

namespace Vantorel {

class FadeAway final : public engine::Component {
public:
    float seconds = 0.3f;
    float width = 0;  ///< width at the end, as a share of the initial one

    void OnEnabled() override;
    void OnFrame() override;

    FIELDS(seconds, width)

private:
    float age_ = 0;
    std::optional<engine::Vector3> size_;
};

}  // namespace Vantorel
