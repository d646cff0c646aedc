// Rotates an object steadily around its own y axis, like a coin that spins on its edge.
#pragma once

#include "engine/scene/Object.h"

namespace Vantorel {

class RotateSelf final : public engine::Component {
public:
    float rotateSpeed = 0;  ///< degrees per second

    void OnFrame() override;
    FIELDS(rotateSpeed)
};

}  // namespace Vantorel
