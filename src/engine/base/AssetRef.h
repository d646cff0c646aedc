// Asset: a piece of content, such as a sprite, that is loaded by its path (scene/Assets.h). AssetRef: a pointer that keeps an asset loaded.
#pragma once

#include <string>

#include "engine/base/Ref.h"

namespace engine {

/// Base class of all assets. All code that loads the same path gets the same instance, so never change a loaded asset. Loaded assets stay in memory
/// until a call of `DropUnusedAssets`, which frees all assets without an `AssetRef`.
class Asset : public Handled {
public:
    /// The path with which `Load` returns this asset, such as "bricks/simple"; empty for assets made by code.
    const std::string& Path() const { return path_; }

private:
    friend class AssetStore;
    template <class T>
    friend class AssetRef;

    std::string path_;
    mutable int users_ = 0;  ///< number of `AssetRef`s that hold the asset
};

/// A pointer that keeps a loaded asset in memory. Assets that are made by code instead belong to that code: an `AssetRef` doesn't keep them alive.
template <class T>
class AssetRef {
public:
    AssetRef() = default;
    AssetRef(std::nullptr_t) {}
    AssetRef(T* asset) : ref_(asset) { Count(1); }
    AssetRef(const AssetRef& other) : ref_(other.ref_) { Count(1); }
    AssetRef(AssetRef&& other) noexcept : ref_(std::move(other.ref_)) {}
    ~AssetRef() { Count(-1); }
    AssetRef& operator=(AssetRef other) noexcept {
        std::swap(ref_, other.ref_);
        return *this;
    }

    T* Get() const { return ref_.Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    int32_t Id() const { return ref_.Id(); }
    bool operator==(const AssetRef& other) const { return ref_ == other.ref_; }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    void Count(int change) {
        if (T* asset = ref_.Get()) asset->Asset::users_ += change;
    }

    Ref<T> ref_;
};

}  // namespace engine

template <class T>
struct std::hash<engine::AssetRef<T>> {
    size_t operator()(const engine::AssetRef<T>& ref) const { return std::hash<int32_t>()(ref.Id()); }
};
