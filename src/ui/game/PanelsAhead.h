// Readies the panels before a player opens them, one in a frame while the film plays: each is copied once where nobody sees it, so that its
// template, pictures and letters are there. The home does the rest at once for who skips the film.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< of the home; workers read the pages that they lie on
    engine::Ref<engine::Canvas> canvas;                      ///< for the copies

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// False when all are ready.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine Reading();
};

}  // namespace Vantorel
