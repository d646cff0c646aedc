// A cache of copies of materials that differ from the original in some settings. These settings are the key: requests with the same material and key
// share one copy, which is deleted when its last user gives it up. The classes in MaskMaterials.h are built on it.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/render/Material.h"

namespace Lumora {

template <class Key>
class MaterialVariants {
public:
    /// `Add` returns the copy of `baseMat` for this key. Each call needs one `Remove`. If the copy is new, `set` writes the key's settings into it.
    template <class F>
    engine::Material* Add(engine::Material* baseMat, const Key& key, const F& set) {
        for (Variant& variant : variants_) {
            if (variant.baseMat != baseMat || !(variant.key == key)) continue;
            ++variant.count;
            return variant.customMat.get();
        }
        Variant& made = variants_.emplace_back(baseMat, key, std::make_unique<engine::Material>(*baseMat), 1);
        set(*made.customMat);
        return made.customMat.get();
    }
    /// Ends one use of a copy. When no use is left, the copy is deleted. Ignores materials that aren't from this cache.
    void Remove(const engine::Material* customMat) {
        auto found = std::find_if(variants_.begin(), variants_.end(), [&](const Variant& variant) { return variant.customMat.get() == customMat; });
        if (found != variants_.end() && --found->count <= 0) variants_.erase(found);
    }
    template <class F>
    void ForEach(const F& visit) {
        for (Variant& variant : variants_) visit(variant.key, *variant.customMat);
    }
    template <class F>
    void RemoveIf(const F& isOver) {
        std::erase_if(variants_, [&](const Variant& variant) { return isOver(variant.key); });
    }
    void Clear() { variants_.clear(); }
    int Count() const { return static_cast<int>(variants_.size()); }

private:
    struct Variant {
        engine::Ref<engine::Material> baseMat;
        Key key;
        std::unique_ptr<engine::Material> customMat;
        int count;
    };
    std::vector<Variant> variants_;
};

}  // namespace Lumora
