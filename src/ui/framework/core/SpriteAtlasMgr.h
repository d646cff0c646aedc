// Passes the engine's requests for sprite atlases that aren't loaded yet to `ULoader`. For games that load their atlases late.
#pragma once

#include <functional>
#include <string>

#include "engine/base/AssetRef.h"

namespace Lumora {

class SpriteAtlasMgr {
public:
    static void Init();
    /// Loads a sprite atlas and calls `onLoadFinish` with it. Doesn't call back if the atlas can't be loaded.
    static void OnAtlasRequested(const std::string& atlasName, const std::function<void(engine::Asset*)>& onLoadFinish);
};

}  // namespace Lumora
