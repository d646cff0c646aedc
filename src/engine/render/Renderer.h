// Base of everything that a camera draws. Order: sorting layer, order, the material's queue, depth (farther first), place in the
// tree.
#pragma once

#include "engine/base/Color.h"
#include "engine/render/Material.h"
#include "engine/render/PropertyBlock.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

class Batcher;
class Camera;

/// Where something stands in the one sorting that drawing and touching follow: what comes later covers what came before.
struct DrawPlace {
    SortingLayer layer;
    int order, queue;
    float nearness;
    int tree, id;
    auto operator<=>(const DrawPlace&) const = default;
};

class Renderer : public Component {
public:
    SortingLayer sortingLayer = SortingLayer::Default;
    int order = 0;

    /// A private copy of the material, made at the first call and used until `material` is written.
    Material& GetMaterial();
    /// What is drawn with, without making a copy. Null: the default.
    Material* SharedMaterial() const { return HasPrivateMaterial() ? privateMaterial_.get() : material.Get(); }
    void SetSharedMaterial(Material* shared);

    AssetRef<Material> material;
    PropertyBlock properties;  ///< this renderer's own, over those of the material

    /// With the tree's order up to date; see `SceneWorld::UpdateTreeOrder`.
    DrawPlace PlaceInDrawing() const;
    virtual void Draw(Batcher& batcher, const Camera& camera) = 0;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(sortingLayer, order, material)

protected:
    const Material& UsedMaterial() const;

private:
    friend class Backdrop;
    friend class RenderSystem;
    bool HasPrivateMaterial() const { return privateMaterial_ && copiedFrom_ == material; }

    std::unique_ptr<Material> privateMaterial_;
    AssetRef<Material> copiedFrom_;
    size_t place_ = 0;  ///< in the render system's list
    bool isInBackdrop_ = false;  ///< which draws it
};

}  // namespace engine
