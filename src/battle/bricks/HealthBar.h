// A bar, one unit long, that shows the share of a brick's hit points that is left.
#pragma once

#include "engine/render/SpriteRenderer.h"

namespace Vantorel {

class HealthBar final : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> fill;  ///< the child object "Fill": its size shows the value

    float Value() const { return value_; }
    /// Sets the part of the brick's hit points that is left, from 0 to 1.
    void SetValue(float value);

    void OnCreated() override;
    FIELDS()

private:
    float value_ = 1;
};

}  // namespace Vantorel
