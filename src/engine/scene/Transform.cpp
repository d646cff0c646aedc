#include "engine/scene/Transform.h"

#include "engine/scene/Object.h"

namespace engine {

std::string Transform::LogName() const { return object_ ? object_->Path() : std::string(); }

Transform* Transform::Parent() const {
    Object* parent = object_ ? object_->Parent() : nullptr;
    return parent ? &parent->GetTransform() : nullptr;
}

void Transform::Touch() {
    worldIsStale_ = true;
    ++version_;
    if (!object_) return;
    for (Object* child : object_->Children()) child->GetTransform().Touch();
}

std::unique_ptr<Transform> Transform::Clone() const {
    auto copy = std::make_unique<Transform>();
    copy->position_ = position_;
    copy->rotation_ = rotation_;
    copy->scale_ = scale_;
    return copy;
}

void Transform::SetLocalPosition(const Vector3& position) {
    if (position_ == position) return;
    position_ = position;
    Touch();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    if (rotation_ == rotation) return;
    rotation_ = rotation;
    Touch();
}

void Transform::SetLocalScale(const Vector3& scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    Touch();
}

const Matrix4& Transform::LocalToWorld() const {
    if (worldIsStale_) {
        Matrix4 local = Matrix4::Compose(position_, rotation_, scale_);
        const Transform* parent = Parent();
        world_ = parent ? parent->LocalToWorld() * local : local;
        worldIsStale_ = false;
    }
    return world_;
}

Vector3 Transform::Position() const {
    const Matrix4& world = LocalToWorld();
    return {world.m[12], world.m[13], world.m[14]};
}

Quaternion Transform::Rotation() const {
    const Transform* parent = Parent();
    return parent ? parent->Rotation() * rotation_ : rotation_;
}

Vector3 Transform::Scale() const {
    const Transform* parent = Parent();
    if (!parent) return scale_;
    Vector3 above = parent->Scale();
    return {above.x * scale_.x, above.y * scale_.y, above.z * scale_.z};
}

void Transform::SetPosition(const Vector3& position) {
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    const Transform* parent = Parent();
    SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
}

void Transform::SetUp(const Vector3& direction) {
    if (IsNoDirection(direction.XY())) return;
    SetAngle(SignedAngle({0, 1}, direction.XY()));
}

Vector3 Transform::ToLocal(const Vector3& worldPoint) const {
    const Transform* parent = Parent();
    Vector3 point = (parent ? parent->ToLocal(worldPoint) : worldPoint) - position_;
    if (!(rotation_ == Quaternion())) point = rotation_.Inverse() * point;
    auto shrink = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
    return {shrink(point.x, scale_.x), shrink(point.y, scale_.y), shrink(point.z, scale_.z)};
}

uint32_t Transform::Version() const { return version_; }

}  // namespace engine
