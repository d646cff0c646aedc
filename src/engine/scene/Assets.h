// Loads assets by type and path: `Load<Template>("bricks/simple")`. Most are files below content/.
//
// Each asset is loaded once and shared. Keep it in an `AssetRef` (engine/base/AssetRef.h), because `DropUnusedAssets` frees all others.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/AssetRef.h"
#include "engine/base/AtStart.h"
#include "engine/base/Json.h"

namespace engine {

/// Base class of assets that are one JSON record in a file of its own. Such assets are shared, so never change one at run time; `CopyRecord` returns
/// a copy that may be changed. To add a type, derive from this class, list its `FIELDS`, and write `REGISTER_DATA_ASSET(Type)` in the .cpp file.
class DataAsset : public Asset {
public:
    FIELDS()
};

/// Describes how the assets of one type are found and read.
struct AssetLoader {
    const std::type_info* type;
    std::string typeName;
    std::string folder;     ///< folder of the type's files below content/, such as "templates/"; empty for content/ itself
    std::string extension;  ///< extension of the type's files, such as ".json"
    /// Reads an asset. `path` comes without `folder` and `extension`. Returns null if the asset is missing; throws `DataError` if it is broken.
    std::function<std::unique_ptr<Asset>(const std::string& path)> load;
    /// Returns whether there is an asset with this path. Only needed for assets without a file of their own.
    std::function<bool(const std::string& path)> exists = nullptr;
};
bool RegisterAssetLoader(AssetLoader loader);

/// Returns the asset of this type and path, and loads it if needed. Null, with an error in the log, if the asset is missing or broken.
Asset* LoadAsset(const std::type_info& type, std::string_view path);
/// Loads every asset of this type in a folder, but not in its subfolders. Returns them in alphabetical order, without broken ones.
std::vector<Asset*> LoadAssetFolder(const std::type_info& type, std::string_view folder);
bool HasAsset(const std::type_info& type, std::string_view path);
/// Frees the assets that no `AssetRef` holds, and returns their number. The game never calls this function: loaded assets stay in memory.
int DropUnusedAssets();
/// Frees all assets, even those that an `AssetRef` holds. Called by the engine at its end.
void DropAllAssets();
const std::vector<AssetLoader>& AssetLoaders();

template <class T>
T* Load(std::string_view path) {
    return static_cast<T*>(LoadAsset(typeid(T), path));
}
template <class T>
std::vector<T*> LoadFolder(std::string_view folder) {
    std::vector<T*> found;
    for (Asset* asset : LoadAssetFolder(typeid(T), folder)) found.push_back(static_cast<T*>(asset));
    return found;
}

/// Reads fields that refer to assets. In JSON such a field holds the asset's path. Reading it loads the asset, and throws `DataError` if that fails.
class AssetReferences : public ReferenceTranslator {
public:
    explicit AssetReferences(std::string source) : source_(std::move(source)) {}
    void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) override;

protected:
    std::string source_;
};

/// Fills `asset` from the file content/`path`.json and returns it; null if there is no such file. Throws `DataError` if the file is broken.
/// `record`: the same asset, as a pointer to its own class; `fields`: the fields of that class. Used by `REGISTER_DATA_ASSET`.
std::unique_ptr<Asset> ReadDataAsset(std::unique_ptr<Asset> asset, const FieldTable& fields, void* record, const std::string& path);

/// Registers a type of data assets whose files lie in one folder below content/, such as "animations/". Their paths begin in that folder.
#define REGISTER_DATA_ASSET_IN(Type, Folder)                                                                                                    \
    [[maybe_unused]] static const bool registeredAsset##Type =                                                                                  \
        ::engine::RegisterAssetLoader({&typeid(Type), #Type, Folder, ".json", [](const std::string& path) {                                     \
                                           auto asset = std::make_unique<Type>();                                                               \
                                           void* record = asset.get();                                                                          \
                                           return ::engine::ReadDataAsset(std::move(asset), ::engine::FieldsOf<Type>(), record, Folder + path); \
                                       }});
#define REGISTER_DATA_ASSET(Type) REGISTER_DATA_ASSET_IN(Type, "")

/// Returns a copy of a data asset. The caller may change the copy.
template <class T>
std::unique_ptr<T> CopyRecord(const T& asset) {
    auto copy = std::make_unique<T>();
    CopyFields(FieldsOf<T>(), copy.get(), &asset);
    return copy;
}

}  // namespace engine
