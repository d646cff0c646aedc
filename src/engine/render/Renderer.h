// Base of all components that a camera draws. What decides the drawing order, the most important first: sorting layer, `order`, the material's
// queue, distance (farther ones first), place in the tree.
#pragma once

#include "engine/base/Color.h"
#include "engine/render/Material.h"
#include "engine/render/PropertyBlock.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

class Batcher;
class Camera;

/// The key by which renderers are sorted, for drawing and for touches alike: a greater one covers a smaller one.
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

    /// Returns this renderer's own copy of the material: changing it changes no other renderer. The copy is made at the first call, and used
    /// until `material` is written.
    Material& GetMaterial();
    /// Returns the material that is drawn with, without making a copy. Null: the default one.
    Material* SharedMaterial() const { return HasPrivateMaterial() ? privateMaterial_.get() : material.Get(); }
    void SetSharedMaterial(Material* shared);

    AssetRef<Material> material;
    PropertyBlock properties;  ///< values that this renderer uses in place of the material's

    /// Call `SceneWorld::UpdateTreeOrder` before: the result includes the place in the tree.
    DrawPlace PlaceInDrawing() const;
    /// Adds the triangles to the batcher; called for each camera that sees the object's layer.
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
    size_t place_ = 0;  ///< index in the render system's list
    bool isInBackdrop_ = false;  ///< drawn by a `Backdrop`, as part of its picture
};

}  // namespace engine
