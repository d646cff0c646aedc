// Base class of all components that a camera draws. These values decide the drawing order, the most important first: sorting layer, `order`, the
// material's queue, z (objects that are farther away are drawn first), position in the tree of objects.
#pragma once

#include "engine/base/Color.h"
#include "engine/render/Material.h"
#include "engine/render/PropertyBlock.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

class Batcher;
class Camera;

/// The key by which renderers are sorted. A renderer with a greater key is drawn over those with smaller keys, and gets touches before them.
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

    /// Returns this renderer's own copy of its material: changing the copy affects no other renderer. It's made at the first call, and used until
    /// the field `material` is written.
    Material& GetMaterial();
    /// Returns the material that this renderer draws with; null: the default one. Other renderers may use the same material. Call `GetMaterial` for a
    /// copy that you can change.
    Material* SharedMaterial() const { return HasPrivateMaterial() ? privateMaterial_.get() : material.Get(); }
    void SetSharedMaterial(Material* shared);

    AssetRef<Material> material;
    PropertyBlock properties;  ///< shader property values that this renderer uses instead of its material's

    /// Returns the key that decides which renderer covers which. Call `SceneWorld::UpdateTreeOrder` before, since the key includes the object's
    /// place in the tree.
    DrawPlace PlaceInDrawing() const;
    /// Draws this renderer by adding its triangles to the batcher. Called for each camera that sees the object's layer.
    virtual void Draw(Batcher& batcher, const Camera& camera) = 0;
    /// Returns whether this renderer fills the camera's whole view with opaque pixels. If it does, the renderers behind it aren't drawn.
    virtual bool Covers(const Camera&) { return false; }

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
    bool isInBackdrop_ = false;  ///< true: a `Backdrop` shows this renderer in its texture, so that the renderer doesn't draw itself
};

}  // namespace engine
