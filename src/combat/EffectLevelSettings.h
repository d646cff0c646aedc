// Thins an effect out on lower effect quality: the particle systems below it that emit most stay away.
#pragma once

#include "engine/scene/Object.h"

namespace Vantorel {

class EffectLevelSettings final : public engine::Component {
public:
    void OnEnabled() override;
};

}  // namespace Vantorel
