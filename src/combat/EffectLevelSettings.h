// Shows fewer particles at lower effect quality: switches off those particle systems of the object and its children that emit most.
#pragma once

#include "engine/scene/Object.h"

namespace Vantorel {

class EffectLevelSettings final : public engine::Component {
public:
    void OnEnabled() override;
};

}  // namespace Vantorel
