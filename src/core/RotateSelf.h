// Turns its object about its own upright axis, as a coin spins on its edge.
#pragma once

#include "engine/scene/Object.h"

namespace Vantorel {

class RotateSelf final : public engine::Component {
public:
    float rotateSpeed = 0;  ///< degrees a second

    void OnFrame() override;
    FIELDS(rotateSpeed)
};

}  // namespace Vantorel
