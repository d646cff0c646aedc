// Shows fewer particles at a lower effect quality: deactivates those descendants of the object whose particle systems emit most.
#pragma once

#include "engine/scene/Object.h"

namespace Vantorel {

class EffectLevelSettings final : public engine::Component {
public:
    void OnEnabled() override;
};

}  // namespace Vantorel
