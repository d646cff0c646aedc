#include "engine/scene/Assets.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <typeindex>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/system/Files.h"

namespace engine {

/// Owns every loaded asset.
class AssetStore {
public:
    static AssetStore& Get() {
        static AssetStore store;
        return store;
    }

    Asset* Load(const std::type_info& type, const std::string& path) {
        const Key key{type, path};
        if (auto held = assets_.find(key); held != assets_.end()) return held->second.get();
        const AssetLoader* loader = FindLoader(type);
        if (!loader) {
            LogError("no loader is registered for assets of the type {}", ReadableClassName(type));
            return nullptr;
        }
        if (!loading_.insert(key).second) {
            LogError("the {} \"{}\" refers to itself, directly or through other files", loader->typeName, path);
            return nullptr;
        }
        std::unique_ptr<Asset> asset;
        try {
            asset = loader->load(path);
            if (!asset) LogError("there is no {} \"{}\"", loader->typeName, path);
        } catch (const std::exception& problem) {
            LogError("{}", problem.what());
        }
        loading_.erase(key);
        if (!asset) return nullptr;
        asset->path_ = path;
        return (assets_[key] = std::move(asset)).get();
    }

    int DropUnused() {
        int dropped = 0;
        // A freed asset may have been the last user of another one, so this repeats until nothing more is freed.
        for (bool again = true; again;) {
            again = false;
            for (auto entry = assets_.begin(); entry != assets_.end();) {
                bool isUnused = entry->second->users_ == 0;
                if (isUnused) again = true, ++dropped;
                entry = isUnused ? assets_.erase(entry) : std::next(entry);
            }
        }
        return dropped;
    }

    void Clear() { assets_.clear(); }

    static const AssetLoader* FindLoader(const std::type_info& type) {
        for (const AssetLoader& loader : AssetLoaders())
            if (*loader.type == type) return &loader;
        return nullptr;
    }

private:
    using Key = std::pair<std::type_index, std::string>;
    std::map<Key, std::unique_ptr<Asset>> assets_;
    std::set<Key> loading_;
};

namespace {
std::vector<AssetLoader>& Loaders() {
    static std::vector<AssetLoader> loaders;
    return loaders;
}
}  // namespace

bool RegisterAssetLoader(AssetLoader loader) {
    Loaders().push_back(std::move(loader));
    return true;
}

const std::vector<AssetLoader>& AssetLoaders() { return Loaders(); }

Asset* LoadAsset(const std::type_info& type, std::string_view path) { return AssetStore::Get().Load(type, std::string(path)); }

std::vector<Asset*> LoadAssetFolder(const std::type_info& type, std::string_view folder) {
    std::vector<Asset*> found;
    const AssetLoader* loader = AssetStore::FindLoader(type);
    if (!loader) return found;
    for (const std::string& file : ListFiles(FileRoot::Content, loader->folder + std::string(folder))) {
        if (!file.ends_with(loader->extension)) continue;
        std::string name = file.substr(0, file.size() - loader->extension.size());
        if (Asset* asset = LoadAsset(type, folder.empty() ? name : std::string(folder) + "/" + name)) found.push_back(asset);
    }
    return found;
}

bool HasAsset(const std::type_info& type, std::string_view path) {
    const AssetLoader* loader = AssetStore::FindLoader(type);
    if (loader && loader->exists) return loader->exists(std::string(path));
    return loader && FileExists(FileRoot::Content, loader->folder + std::string(path) + loader->extension);
}

int DropUnusedAssets() { return AssetStore::Get().DropUnused(); }
void DropAllAssets() { AssetStore::Get().Clear(); }

void AssetReferences::Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) {
    if (!type.IsAsset()) throw DataError(source_, path, "only assets can be named here, not objects or components");
    if (!json.is_null() && !json.is_string()) throw DataError(source_, path, "expected the path of an asset");
    std::string name = json.is_null() ? "" : json.get<std::string>();
    Asset* asset = name.empty() ? nullptr : LoadAsset(type.Target(), name);
    if (!name.empty() && !asset) throw DataError(source_, path, "the asset \"" + name + "\" is missing or broken");
    if (!type.Set(field, asset)) throw DataError(source_, path, "the asset \"" + name + "\" is of another type");
}

std::unique_ptr<Asset> ReadDataAsset(std::unique_ptr<Asset> asset, const FieldTable& fields, void* record, const std::string& path) {
    std::string file = path + ".json";
    auto text = ReadFile(FileRoot::Content, file);
    if (!text) return nullptr;
    AssetReferences references(file);
    ReadRules rules = ReadRules::STRICT;
    rules.references = &references;
    ReadFields(fields, record, ParseJson(*text, file, Comments::Allowed), rules, file);
    return asset;
}

}  // namespace engine
