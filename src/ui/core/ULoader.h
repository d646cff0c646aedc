// Loads the assets that widgets name by URL, such as sprites, textures and templates. The application installs its own loader with `SetLoader`.
//
// A widget has a loading id for each thing that it shows, from `GetLoadingID`. To show another URL, it cancels the load that may still run, starts
// the new one, and unloads the old URL when the new asset has arrived:
//
//     ULoader::Instance().CancelLoading(id);
//     ULoader::Instance().LoadAsset<engine::Sprite>(id, url, [=](bool success, engine::AssetRef<engine::Sprite> sprite) {
//         ...  // show the sprite
//         ULoader::Instance().UnloadAsset(id, oldUrl);
//     });
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/base/AssetRef.h"

namespace Lumora {

class ULoader {
public:
    template <class T>
    using OnComplete = std::function<void(bool success, engine::AssetRef<T> asset)>;
    using AnyAsset = engine::AssetRef<engine::Asset>;

    virtual ~ULoader() = default;

    /// Returns the installed loader. If there is none, returns one that loads nothing and never calls back.
    static ULoader& Instance();
    static void SetLoader(std::shared_ptr<ULoader> loader);
    /// Returns the loading id for one thing that `source` shows: a key for loading the thing, and for cancelling or unloading it later. `desc` names
    /// the thing, such as "Sprite".
    static std::string GetLoadingID(const engine::Handled& source, std::string_view desc) { return Instance()._GetLoadingID(source, desc); }

    /// `LoadAsset` loads an asset and calls `onComplete` once, inside this call or in a later frame, but never after `CancelLoading`.
    template <class T>
    void LoadAsset(const std::string& id, const std::string& url, OnComplete<T> onComplete) {
        Load(typeid(T), id, url, [onComplete = std::move(onComplete)](bool success, AnyAsset asset) {
            T* fitting = dynamic_cast<T*>(asset.Get());
            if (onComplete) onComplete(success && fitting, fitting);
        });
    }
    template <class T>
    engine::AssetRef<T> LoadAssetSync(const std::string& id, const std::string& url) {
        return dynamic_cast<T*>(LoadSync(typeid(T), id, url).Get());
    }
    /// Tells the loader that the owner of this loading id doesn't use the asset at `url` any more.
    virtual void UnloadAsset(const std::string& id, const std::string& url) {}
    virtual void CancelLoading(const std::string& id) {}
    virtual void LoadSpriteAtlas(const std::string& atlasName, OnComplete<engine::Asset> onLoadFinish) {}

protected:
    virtual void Load(const std::type_info& type, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) {}
    virtual AnyAsset LoadSync(const std::type_info& type, const std::string& id, const std::string& url) { return nullptr; }
    virtual std::string _GetLoadingID(const engine::Handled& source, std::string_view desc) const;
};

}  // namespace Lumora
