// Lets clips make sounds: they call its operations.
#pragma once

#include <vector>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SoundEvent final : public engine::Component {
public:
    void StarAppear();

    static std::vector<engine::ComponentOperation> Operations() { return {OPERATION(SoundEvent, StarAppear)}; }
    FIELDS()
};

}  // namespace Vantorel
