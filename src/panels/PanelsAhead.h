// Preloads the home scene's sprites and all panels while the intro film plays, a little in each frame. Makes an invisible copy of each panel: this
// loads the panel's template and sprites, and renders the letters of its texts, before the player opens the panel.
//
// If the player skips the film, `UIManager` preloads the remaining panels all together when the next scene starts.
#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Loads the textures (atlas pages) of these sprites, one in each frame. Otherwise the first frame that shows the sprites would load all of them.
engine::Routine ReadPages(std::vector<engine::AssetRef<engine::Sprite>> pictures);

class PanelsAhead final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> pictures;  ///< one sprite from each atlas page that the home scene needs, the largest page first
    engine::Ref<engine::Canvas> canvas;  ///< parent of the invisible panels that are made only to load their content

    void OnFirstFrame() override;
    FIELDS(pictures, canvas)

    /// Preloads the next panel of `GUIConst::UI_TABLE`. Returns false if all panels were already preloaded.
    static bool ReadyNext(engine::Canvas& canvas);

private:
    engine::Routine Readying();
};

}  // namespace Vantorel
