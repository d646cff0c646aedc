// Loads a sprite atlas through `ULoader` when `engine::onAtlasRequested` asks for it. The engine never raises that signal, because it can load all
// atlases from the start.
#pragma once

#include <functional>
#include <string>

#include "engine/base/AssetRef.h"

namespace Lumora {

class SpriteAtlasMgr {
public:
    static void Init();
    /// Asks `ULoader` for a sprite atlas, and calls `onLoadFinish` if it loads one. Not used by the game: its loader ignores such requests.
    static void OnAtlasRequested(const std::string& atlasName, const std::function<void(engine::Asset*)>& onLoadFinish);
};

}  // namespace Lumora
