// Readies the home and the panels while the film plays, a little in each frame: a worker reads the home's pictures, and each panel is
// copied once where nobody sees it, so that its template and letters are there when a player opens it. The home does the rest at once for
// who skips the film.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Has a worker read the pages that these pictures lie on, one after the other: the memory for reading is needed once.
engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures);

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< one on each page that the home shows
    engine::Ref<engine::Canvas> canvas;                      ///< for the copies

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// False when all are ready.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine ReadyPanels();
};

}  // namespace Vantorel
