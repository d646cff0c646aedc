// Reads the panels and the home's pictures while the film plays: else the home would keep the player waiting.
#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< of the home; workers read the pages that they lie on

    void OnFirstFrame() override { Start(Reading()); }
    FIELDS(pictures)

private:
    engine::Routine Reading();
};

}  // namespace Vantorel
