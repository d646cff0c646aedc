// The share of a brick's hit points that is left, as a bar one unit long.
#pragma once

#include "engine/render/SpriteRenderer.h"

namespace Vantorel {

class HealthBar final : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> fill;  ///< its child "Fill", drawn in a size

    float Value() const { return value_; }
    /// From 0 to 1.
    void SetValue(float value);

    void OnCreated() override;
    FIELDS()

private:
    float value_ = 1;
};

}  // namespace Vantorel
