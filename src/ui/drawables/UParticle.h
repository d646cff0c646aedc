// Draws a particle system on the canvas: in the drawing order of the canvas, masked and clipped like any picture. The `ParticleSystem` has to be on
// the same object. It then runs in unscaled time, with at most `PARTICLE_LIMIT` particles.
//
//     { "ParticleSystem": { "bursts": [{ "count": 20 }], "speed": [5, 9] }, "UParticle": { "scale": 10 } }
//
// If the particles have trails, these are drawn by a second `UParticle`, which the first creates as its child.
#pragma once

#include "engine/render/ParticleSystem.h"
#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

enum class ShaderPropertyType { Color, Vector, Float, Range, Texture };
ENUM_NAMES(ShaderPropertyType, Color, Vector, Float, Range, Texture)

/// A shader property that animation clips can change: its value is copied from the particle system's `properties` into the material on the canvas.
struct AnimatableProperty {
    std::string name;
    ShaderPropertyType type = ShaderPropertyType::Vector;
    FIELDS(name, type)
};

class UParticle final : public UMaskableGraphic {
public:
    /// The maximum number of particles that a system can have on a canvas, even if its `maxParticles` is higher.
    static constexpr int PARTICLE_LIMIT = 30;

    std::vector<AnimatableProperty> animatableProperties;
    float Scale() const { return scale_; }  ///< how many units of the canvas one unit of the particle system takes up
    void SetScale(float scale);

    engine::ParticleSystem* CachedParticleSystem() const { return cachedParticleSystem_.Get(); }
    UParticle* TrailParticle() const { return trailParticle_.Get(); }
    bool IsTrail() const { return isTrail_; }

    /// Always false: touches never hit this widget.
    bool RaycastTarget() const override { return false; }
    void SetRaycastTarget(bool) override { UMaskableGraphic::SetRaycastTarget(false); }
    /// Returns the material of the particles, or the material of the trails if this widget draws the trails.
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
    Vector3 oldPos_;  ///< position of the widget in the world at the last update
    float scale_ = 10;
};

}  // namespace Lumora
