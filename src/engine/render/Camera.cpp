#include "engine/render/Camera.h"

#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/system/Screen.h"

namespace engine {

REGISTER_COMPONENT(Camera)

Camera* Camera::Main() { return RenderSystem::Get().CameraTagged("MainCamera"); }

Vector2Int Camera::PixelSize() const { return target_ ? target_->Size() : Screen::Size(); }
float Camera::Aspect() const { return static_cast<float>(PixelSize().x) / static_cast<float>(std::max(PixelSize().y, 1)); }

Matrix4 Camera::View() const {
    // Scale does not count: a camera under a scaled object sees the same.
    Matrix4 view = Matrix4::Compose(GetTransform().Position(), GetTransform().Rotation(), {1, 1, 1}).Inverse();
    return Matrix4::Compose({}, {}, {1, 1, -1}) * view;
}

Matrix4 Camera::Projection() const {
    return isOrthographic ? Matrix4::Orthographic(-size * Aspect(), size * Aspect(), -size, size, nearPlane, farPlane)
                          : Matrix4::Perspective(fieldOfView, Aspect(), nearPlane, farPlane);
}

Vector3 Camera::WorldToViewport(const Vector3& world) const {
    Vector4 clip = ViewProjection() * Vector4{world.x, world.y, world.z, 1};
    Vector3 fromCamera = GetTransform().Rotation().Inverse() * (world - GetTransform().Position());
    return {(clip.x / clip.w + 1) / 2, (clip.y / clip.w + 1) / 2, fromCamera.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& viewport) const {
    float half = isOrthographic ? size : viewport.z * std::tan(fieldOfView * 0.5f * DEGREES_TO_RADIANS);
    Vector3 fromCamera((viewport.x * 2 - 1) * half * Aspect(), (viewport.y * 2 - 1) * half, viewport.z);
    return GetTransform().Position() + GetTransform().Rotation() * fromCamera;
}

Vector3 Camera::WorldToScreen(const Vector3& world) const {
    Vector3 v = WorldToViewport(world);
    return {v.x * static_cast<float>(PixelSize().x), v.y * static_cast<float>(PixelSize().y), v.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& screen) const {
    return ViewportToWorld({screen.x / static_cast<float>(PixelSize().x), screen.y / static_cast<float>(PixelSize().y), screen.z});
}

Camera::Ray Camera::ScreenToRay(Vector2 screen) const {
    Vector3 from = ScreenToWorld(Vector3(screen, nearPlane)), to = ScreenToWorld(Vector3(screen, nearPlane + 1));
    return {from, (to - from).Normalized()};
}

void Camera::RenderInto(RenderTexture& target) {
    Ref<RenderTexture> before = std::exchange(target_, &target), used = Graphics::Target();
    RenderSystem::Get().Render(*this);
    target_ = before;
    Graphics::SetTarget(used.Get());
}

void Camera::OnEnabled() { RenderSystem::Get().Add(*this); }
void Camera::OnDisabled() { RenderSystem::Get().Remove(*this); }

}  // namespace engine
