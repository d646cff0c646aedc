// Where widgets get what they show by address: pictures, templates, pages. The application installs its own loader.
//
// An owner has an id for each thing that it loads, from `GetLoadingID`. For a new address it cancels the load that still runs, loads,
// and gives the old address back when the new asset has come:
//
//     ULoader::Instance().CancelLoading(id);
//     ULoader::Instance().LoadAsset<engine::Sprite>(id, url, [](bool success, engine::AssetRef<engine::Sprite> sprite) { ... });
//     ULoader::Instance().UnloadAsset(id, oldUrl);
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

    /// The installed one, else one that loads nothing.
    static ULoader& Instance();
    static void SetLoader(std::shared_ptr<ULoader> loader);
    static std::string GetLoadingID(const engine::Handled& source, std::string_view desc) { return Instance()._GetLoadingID(source, desc); }

    /// Calls back once, now or in a later frame; never after `CancelLoading`.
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
    /// The owner of this id no longer uses what lies there.
    virtual void UnloadAsset(const std::string& id, const std::string& url) {}
    virtual void CancelLoading(const std::string& id) {}
    virtual void LoadSpriteAtlas(const std::string& atlasName, OnComplete<engine::Asset> onLoadFinish) {}

protected:
    virtual void Load(const std::type_info& type, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) {}
    virtual AnyAsset LoadSync(const std::type_info& type, const std::string& id, const std::string& url) { return nullptr; }
    virtual std::string _GetLoadingID(const engine::Handled& source, std::string_view desc) const;
};

}  // namespace Lumora
