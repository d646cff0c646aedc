// Hands the engine's requests for sprite atlases that are not loaded yet to the loader. For games that load theirs late.
#pragma once

#include <functional>
#include <string>

#include "engine/base/AssetRef.h"

namespace Lumora {

class SpriteAtlasMgr {
public:
    static void Init();
    /// Never answers when the atlas could not be loaded.
    static void OnAtlasRequested(const std::string& atlasName, const std::function<void(engine::Asset*)>& onLoadFinish);
};

}  // namespace Lumora
