#include "ui/core/SpriteAtlasMgr.h"

#include "engine/render/Sprite.h"
#include "ui/core/ULoader.h"

namespace Lumora {

void SpriteAtlasMgr::Init() {
    static const engine::Callback<const std::string&, const std::function<void(engine::Asset*)>&> handler = &OnAtlasRequested;
    engine::onAtlasRequested.Remove(handler);
    engine::onAtlasRequested.Add(handler);
}

void SpriteAtlasMgr::OnAtlasRequested(const std::string& atlasName, const std::function<void(engine::Asset*)>& onLoadFinish) {
    ULoader::Instance().LoadSpriteAtlas(atlasName, [onLoadFinish](bool success, engine::AssetRef<engine::Asset> atlas) {
        if (success && onLoadFinish) onLoadFinish(atlas.Get());
    });
}

}  // namespace Lumora
