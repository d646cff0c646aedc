// Readies the home and the panels while the film plays, a little in each frame: the home's pictures are read, and each panel is copied once
// where nobody sees it, so that its template and letters are there when a player opens it. The home does the rest at once for who skips the film.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// The pages that these pictures lie on, one in a frame: else the first frame that shows them would read them all.
engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures);

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< one on each page that the home shows, the largest first: before the film
    engine::Ref<engine::Canvas> canvas;                      ///< for the copies

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// False when all are ready.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine Readying();
};

}  // namespace Vantorel
