// The position, rotation and scale of an object: relative to its parent ("local") and in the world. Objects on a canvas have the derived
// `RectTransform` (engine/canvas), which adds a size.
//
// World values are computed when they are read. So a change of an object is visible immediately, also in its descendants.
#pragma once

#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

class Object;

class Transform : public Handled {
public:
    Object& GetObject() const { return *object_; }
    std::string LogName() const override;

    const Vector3& LocalPosition() const { return position_; }
    const Quaternion& LocalRotation() const { return rotation_; }
    const Vector3& LocalScale() const { return scale_; }
    virtual void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);
    /// The rotation about z in degrees, in [0, 360).
    float LocalAngle() const { return rotation_.ToEuler().z; }
    void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::AroundZ(degrees)); }

    Vector3 Position() const;
    Quaternion Rotation() const;
    /// The scale in the world: the product of the local scales of this object and all its ancestors.
    Vector3 Scale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    float Angle() const { return Rotation().ToEuler().z; }
    void SetAngle(float degrees) { SetRotation(Quaternion::AroundZ(degrees)); }

    /// The direction in the world of the object's own y axis.
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    /// Replaces the object's rotation by one about the z axis: `Up` then points along x and y of `direction`. If both are 0, nothing changes.
    void SetUp(const Vector3& direction);

    const Matrix4& LocalToWorld() const;
    Vector3 ToWorld(const Vector3& localPoint) const { return LocalToWorld().Point(localPoint); }
    Vector3 ToLocal(const Vector3& worldPoint) const;
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return Rotation().Inverse() * direction; }

    /// A number that grows with every change of this transform or of an ancestor. Physics and canvases compare it with the number that
    /// they saw last, to find out whether the object has moved.
    uint32_t Version() const;

protected:
    friend class Object;
    friend class SceneWorld;
    friend class TreeCopier;
    /// Invalidates the cached world values of this object and its descendants, and raises their `Version`.
    virtual void Touch();
    /// Returns a new transform of the same class with the same local values.
    virtual std::unique_ptr<Transform> Clone() const;
    /// Computes the layout again, if the transform depends on its parent's size. Called after the fields were read, and after a copy got its parent.
    virtual void Arrange() {}
    /// Called when the object becomes active for the first time. If `Object::SetTransform` replaces the transform after that, the new one gets this
    /// call immediately.
    virtual void OnFirstActivated() {}
    /// Called after the object got another parent or another index among its siblings. The local values already suit the new parent.
    virtual void OnParentChanged() {}
    Transform* Parent() const;

    Object* object_ = nullptr;
    Vector3 position_;
    Quaternion rotation_;
    Vector3 scale_{1, 1, 1};

private:
    mutable Matrix4 world_;
    mutable bool worldIsStale_ = true;
    uint32_t version_ = 0;
};

}  // namespace engine
