// Preloads the home scene's pictures and all panels while the intro film plays, a little in each frame. Makes an invisible copy of each panel,
// so that the panel's template is loaded and its letters are drawn before the player opens it.
//
// If the film ends early because the player skips it, `UIManager` preloads the remaining panels at once when the next scene starts.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Loads the textures (atlas pages) of these pictures, one in each frame, so that the frame that first shows the pictures needn't load them all.
engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures);

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< one picture from each atlas page that the home scene needs, the largest page first
    engine::Ref<engine::Canvas> canvas;  ///< parent of the invisible panels that are made only to load their content

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// Preloads the next panel of `GUIConst::UI_TABLE`. Returns false if all panels were already preloaded.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine Readying();
};

}  // namespace Vantorel
