#include "ui/drawables/UParticle.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UParticle)

using engine::Material;
using engine::Matrix4;
using engine::ParticleSystem;

namespace {
std::vector<UParticle*> activeParticles;
}  // namespace

// --- Settings ------------------------------------------------------------------------------------------------------

void UParticle::SetScale(float scale) {
    scale = std::max(scale, 0.0f);
    if (scale == scale_) return;
    scale_ = scale;
    if (trailParticle_) trailParticle_->SetScale(scale);
    SetVerticesDirty();
}

Material* UParticle::GetMaterial() const {
    const ParticleSystem* system = cachedParticleSystem_.Get();
    Material* material = !system ? nullptr : isTrail_ ? system->trail.material.Get() : system->SharedMaterial();
    return material ? material : DefaultMaterial();
}

void UParticle::SetMaterial(Material* material) {
    ParticleSystem* system = cachedParticleSystem_.Get();
    if (!system) return;
    if (isTrail_) system->trail.material = material;
    else system->SetSharedMaterial(material);
    SetMaterialDirty();
}

engine::Texture* UParticle::MainTexture() const {
    const ParticleSystem* system = cachedParticleSystem_.Get();
    if (!system) return DefaultTexture();
    if (!isTrail_) return &system->FirstSprite().GetTexture();
    return system->trail.sprite ? &system->trail.sprite->GetTexture() : DefaultTexture();
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UParticle::CacheInRuntime() {
    UMaskableGraphic::CacheInRuntime();
    if (!isTrail_) cachedParticleSystem_ = GetObject().Get<ParticleSystem>();
}

void UParticle::OnInit() {
    UMaskableGraphic::OnInit();
    if (!cachedParticleSystem_ || isTrail_) return;
    cachedParticleSystem_->usesUnscaledTime = true;
    cachedParticleSystem_->maxParticles = std::min(cachedParticleSystem_->maxParticles, PARTICLE_LIMIT);
    cachedParticleSystem_->drawsItself = false;
}

void UParticle::OnDefaultShow() {
    UMaskableGraphic::OnDefaultShow();
    BeginShow();
}
void UParticle::OnQuickShow() {
    UMaskableGraphic::OnQuickShow();
    BeginShow();
}
void UParticle::OnDefaultHide() {
    UMaskableGraphic::OnDefaultHide();
    EndShow();
}
void UParticle::OnQuickHide() {
    UMaskableGraphic::OnQuickHide();
    EndShow();
}

void UParticle::BeginShow() {
    oldPos_ = GetTransform().Position();
    wasPlaying_ = false;
    SetMoving(true);
    SetVerticesDirty();  // otherwise the particles from before it was hidden would still show
    if (isTrail_ || !cachedParticleSystem_) return;
    CheckTrail();
    if (cachedParticleSystem_->playsAtStart) cachedParticleSystem_->Play();
}

void UParticle::EndShow() {
    SetMoving(false);
    if (isTrail_ || !cachedParticleSystem_) return;
    if (trailParticle_) trailParticle_->SetVisibility(EVisibility::Collapsed);
    if (cachedParticleSystem_->IsPlaying()) cachedParticleSystem_->Stop(true);
}

void UParticle::CheckTrail() {
    bool isWanted = cachedParticleSystem_->trail.isOn;
    if (isWanted && !trailParticle_) {
        engine::Object& object = Utils::CreateUIObject("ParticleTrail", &GetObject());
        auto& trail = object.Add<UParticle>();
        ExtensionMethod::AnchorFill(*trail.GetRectTransform());
        trail.cachedParticleSystem_ = cachedParticleSystem_;
        trail.isTrail_ = true;
        trail.scale_ = scale_;
        trailParticle_ = &trail;
    }
    if (trailParticle_) trailParticle_->SetVisibility(isWanted ? EVisibility::HitTestInvisible : EVisibility::Collapsed);
}

// --- Updates -------------------------------------------------------------------------------------------------------

void UParticle::SetMoving(bool isMoving) {
    static const engine::Callback<> update = &UParticle::UpdateMeshes;
    bool wasEmpty = activeParticles.empty();
    if (isMoving) AddSelfToList(activeParticles);
    else RemoveSelfFromList(activeParticles);
    if (activeParticles.empty() == wasEmpty) return;
    auto& afterGraphics = CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::MovingPictures);
    if (wasEmpty) afterGraphics.Add(update);
    else afterGraphics.Remove(update);
}

/// Called once a frame. Systems whose particles move with the widget (`isLocal`) are rebuilt only every other frame, half of them in each, to save
/// time. The others have to keep their place in the world, so they are rebuilt in each frame.
void UParticle::UpdateMeshes() {
    static bool isOddFrame = false;
    isOddFrame = !isOddFrame;
    int localCount = 0;
    for (UParticle* particle : activeParticles) {
        const ParticleSystem* system = particle->cachedParticleSystem_.Get();
        bool isPlaying = system && system->IsPlaying();
        if (!particle->wasPlaying_) particle->oldPos_ = particle->GetTransform().Position();  // there were no particles that could stay behind
        if (!isPlaying && !particle->wasPlaying_) continue;
        if (system && system->isLocal && (++localCount % 2 == 1) != isOddFrame) continue;
        particle->wasPlaying_ = isPlaying;  // after the end it is rebuilt once more, or its last particles would stay
        particle->SetVerticesDirty();
    }
}

// --- Shape ---------------------------------------------------------------------------------------------------------

void UParticle::UpdateGeometry() {
    UpdateMesh();
    CanvasRenderer()->SetOpacity(SelfAlpha() * SelfOpacity());
}

void UParticle::UpdateMaterial() {
    UMaskableGraphic::UpdateMaterial();
    Material* material = MaterialInRendering();
    if (!cachedParticleSystem_ || !material) return;
    const engine::PropertyBlock& own = cachedParticleSystem_->properties;
    for (const AnimatableProperty& property : animatableProperties) {
        int id = engine::PropertyId(property.name);
        if (property.type == ShaderPropertyType::Texture) {
            if (engine::Texture* texture = own.FindTexture(id)) material->Set(property.name, texture);
        } else if (const engine::Vector4* value = own.FindNumbers(id)) {
            material->Set(id, *value);
        }
    }
}

void UParticle::UpdateMesh() {
    constexpr float LEAST_DEPTH = 0.01f;
    if (!cachedParticleSystem_ || !GetCanvas()) return CanvasRenderer()->Clear();
    Vector3 place = GetTransform().LocalPosition();
    if (std::abs(place.z) < LEAST_DEPTH) GetTransform().SetLocalPosition({place.x, place.y, LEAST_DEPTH});

    static engine::Mesh mesh;  // shared, because systems are built one after the other
    mesh.Clear();
    Matrix4 toWidget = ToWidget(GetCanvas()->Root()->GetTransform().LocalScale());
    if (isTrail_) cachedParticleSystem_->WriteTrails(mesh);
    else cachedParticleSystem_->WriteParticles(mesh);
    for (Vector3& corner : mesh.positions) corner = toWidget.Point(corner);
    CanvasRenderer()->SetMesh(mesh);
}

/// Returns the matrix from the space in which the system writes its particles to the space of the widget.
Matrix4 UParticle::ToWidget(const Vector3& rootScale) {
    bool hasAllScales = cachedParticleSystem_->scaling == engine::ParticleScaling::Hierarchy;
    Vector3 factor = (hasAllScales ? Vector3(1, 1, 1) : rootScale) * scale_;
    Matrix4 toLocal = GetTransform().LocalToWorld().Inverse();
    if (cachedParticleSystem_->isLocal) toLocal.m[12] = toLocal.m[13] = toLocal.m[14] = 0;
    else KeepPlaces(factor);
    return Matrix4::Compose({}, {}, factor) * toLocal;
}

/// Lets particles keep their place on the screen when the widget moves. Their distance from the widget is drawn `factor` times as long, so they
/// are moved by a part of the widget's way to make up for that.
void UParticle::KeepPlaces(const Vector3& factor) {
    Vector3 here = GetTransform().Position(), way = here - std::exchange(oldPos_, here);
    if (isTrail_ || way == Vector3() || engine::Approximately(factor.x, 0) || engine::Approximately(factor.y, 0)) return;
    Vector2 follow{way.x * (1 - 1 / factor.x), way.y * (1 - 1 / factor.y)};
    for (ParticleSystem::Particle& particle : cachedParticleSystem_->Particles()) {
        if (particle.age == 0) continue;  // has just started, where the widget is now
        particle.position += follow;
        for (ParticleSystem::Particle::Place& place : particle.trail) place.position += follow;
    }
}

}  // namespace Lumora
