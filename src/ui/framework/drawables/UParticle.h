// Draws the particle system beside it on the canvas: in the canvas's order, masked and clipped like any picture.
//
//     { "ParticleSystem": { "bursts": [{ "count": 20 }], "speed": [5, 9] }, "UParticle": { "scale": 10 } }
//
// The trails of the particles are drawn by a second one of these, which it makes below itself.
#pragma once

#include "engine/render/ParticleSystem.h"
#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

enum class ShaderPropertyType { Color, Vector, Float, Range, Texture };
ENUM_NAMES(ShaderPropertyType, Color, Vector, Float, Range, Texture)

/// A value of the system's own, see PropertyBlock.h, that its material on the canvas gets too: clips can move it.
struct AnimatableProperty {
    std::string name;
    ShaderPropertyType type = ShaderPropertyType::Vector;
    FIELDS(name, type)
};

class UParticle final : public UMaskableGraphic {
public:
    /// So many particles fly at most.
    static constexpr int PARTICLE_LIMIT = 30;

    std::vector<AnimatableProperty> animatableProperties;
    float Scale() const { return scale_; }  ///< units of the canvas for one of the system
    void SetScale(float scale);

    engine::ParticleSystem* CachedParticleSystem() const { return cachedParticleSystem_.Get(); }
    UParticle* TrailParticle() const { return trailParticle_.Get(); }
    bool IsTrail() const { return isTrail_; }

    /// Touches go through it.
    bool RaycastTarget() const override { return false; }
    void SetRaycastTarget(bool) override { UMaskableGraphic::SetRaycastTarget(false); }
    /// Those of the system.
    engine::Material* GetMaterial() const override;
    void SetMaterial(engine::Material* material) override;
    engine::Texture* MainTexture() const override;

    FIELDS_AND(UMaskableGraphic, scale_, animatableProperties)

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnQuickShow() override;
    void OnDefaultShow() override;
    void OnQuickHide() override;
    void OnDefaultHide() override;
    void UpdateGeometry() override;
    void UpdateMaterial() override;

private:
    static void UpdateMeshes();
    void SetMoving(bool isMoving);
    void BeginShow();
    void EndShow();
    void CheckTrail();
    void UpdateMesh();
    engine::Matrix4 ToWidget(const engine::Vector3& rootScale);
    void KeepPlaces(const engine::Vector3& factor);

    Ref<engine::ParticleSystem> cachedParticleSystem_;
    Ref<UParticle> trailParticle_;
    bool isTrail_ = false;
    bool wasPlaying_ = false;
    Vector3 oldPos_;  ///< in the world
    float scale_ = 10;
};

}  // namespace Lumora
