// Preloads the home and all panels while the intro film plays, a little in each frame. It reads the atlas pages of the home's pictures, then makes
// an invisible copy of each panel, so that the panel's template is loaded and its letters are drawn before the player opens it.
//
// If the film ends early because the player skips it, `UIManager` preloads the remaining panels at once when the next scene starts.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Reads the atlas pages of these pictures, one in each frame. Without this, the first frame that shows the pictures would read all pages.
engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures);

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< one of each atlas page that the home shows, the largest first
    engine::Ref<engine::Canvas> canvas;                      ///< parent of the invisible copies

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// Preloads the next panel of `GUIConst::UI_TABLE`. False if all were preloaded.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine Readying();
};

}  // namespace Vantorel
