// The asset store: loads content by path and type, shares it, drops what nobody uses.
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

/// One designer-written record in one file, shared by all who refer to it and read-only at run time.
/// Derive, list FIELDS, and `REGISTER_DATA_ASSET(Type)`.
class DataAsset : public Asset {
public:
    FIELDS()
};

/// How one type of asset is read.
struct AssetLoader {
    const std::type_info* type;
    std::string typeName;
    std::string folder;     ///< below content, "" or "templates/"
    std::string extension;  ///< of its files, ".json"
    /// Null when there is none; throws `DataError` when the file is broken.
    std::function<std::unique_ptr<Asset>(const std::string& path)> load;
    std::function<bool(const std::string& path)> exists = nullptr;  ///< for assets without a file of their own
};
bool RegisterAssetLoader(AssetLoader loader);

/// Null with one error in the log when the asset is missing or broken.
Asset* LoadAsset(const std::type_info& type, std::string_view path);
/// Every asset of the type in a folder, in order of their names.
std::vector<Asset*> LoadAssetFolder(const std::type_info& type, std::string_view folder);
bool HasAsset(const std::type_info& type, std::string_view path);
/// Drops assets that no `AssetRef` holds. Returns how many went.
int DropUnusedAssets();
/// At the engine's end.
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

/// References to assets in content files: by path, loaded at once.
class AssetReferences : public ReferenceTranslator {
public:
    explicit AssetReferences(std::string source) : source_(std::move(source)) {}
    void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) override;
    Json Write(const ReferenceType& type, const void* field) override;

protected:
    std::string source_;
};

std::unique_ptr<Asset> ReadDataAsset(std::unique_ptr<Asset> asset, const FieldTable& fields, void* record, const std::string& path);

/// Files of this type all lie in one folder below content, "animations/", which their paths leave out.
#define REGISTER_DATA_ASSET_IN(Type, Folder)                                                                                                    \
    [[maybe_unused]] static const bool registeredAsset##Type =                                                                                  \
        ::engine::RegisterAssetLoader({&typeid(Type), #Type, Folder, ".json", [](const std::string& path) {                                     \
                                           auto asset = std::make_unique<Type>();                                                               \
                                           void* record = asset.get();                                                                          \
                                           return ::engine::ReadDataAsset(std::move(asset), ::engine::FieldsOf<Type>(), record, Folder + path); \
                                       }});
#define REGISTER_DATA_ASSET(Type) REGISTER_DATA_ASSET_IN(Type, "")

/// A private, writable copy of a data asset.
template <class T>
std::unique_ptr<T> CopyRecord(const T& asset) {
    auto copy = std::make_unique<T>();
    CopyFields(FieldsOf<T>(), copy.get(), &asset);
    return copy;
}

}  // namespace engine
