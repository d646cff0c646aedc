// What one object shows on a canvas: a mesh in its own rectangle's space, with material, texture and opacity.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {

class CanvasRenderer final : public Component {
public:
    void SetMesh(const Mesh& mesh);  ///< copied: one work mesh may serve all
    void SetMaterial(Material* material);  ///< null: the default
    void SetTexture(Texture* texture);
    void SetOpacity(float opacity);
    void SetCulled(bool isCulled);
    void Clear();

    const Mesh& GetMesh() const { return mesh_; }
    Material* GetMaterial() const { return material_.Get(); }
    Texture* GetTexture() const { return texture_.Get(); }
    float Opacity() const { return opacity_; }
    bool IsCulled() const { return isCulled_; }
    /// Place in the canvas's drawing order, with or without a mesh; -1 when it is off or inactive.
    int AbsoluteDepth() const;
    bool IsDrawn() const { return IsActiveAndEnabled() && !isCulled_ && !mesh_.IsEmpty(); }

    void OnEnabled() override { Tell(); }
    void OnDisabled() override { Tell(); }

private:
    friend class Canvas;
    void Tell();

    Mesh mesh_;
    Ref<Material> material_;
    Ref<Texture> texture_;
    float opacity_ = 1;
    bool isCulled_ = false;
    int depth_ = -1;
};

}  // namespace engine
