// Where an object stands: place, rotation and scale relative to its parent, and the same in the world.
// Every change is visible to every reader in the same call.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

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
    /// About z, in [0, 360).
    float LocalAngle() const { return rotation_.ToEuler().z; }
    void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::AroundZ(degrees)); }

    Vector3 Position() const;
    Quaternion Rotation() const;
    /// Accumulated over all ancestors.
    Vector3 Scale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    float Angle() const { return Rotation().ToEuler().z; }
    void SetAngle(float degrees) { SetRotation(Quaternion::AroundZ(degrees)); }

    /// The local y axis in the world. Setting a zero direction changes nothing.
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    void SetUp(const Vector3& direction);

    const Matrix4& LocalToWorld() const;
    Vector3 ToWorld(const Vector3& localPoint) const { return LocalToWorld().Point(localPoint); }
    Vector3 ToLocal(const Vector3& worldPoint) const;
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return Rotation().Inverse() * direction; }

    /// Counts up with every change of the place in the world, of its own or of an ancestor: readers such as physics and
    /// canvases compare it with the number they saw last.
    uint32_t Version() const;

protected:
    friend class Object;
    friend class SceneWorld;
    friend class TreeBuilder;
    friend class TreeCopier;
    /// Forgets cached world values of this tree and counts the versions up.
    virtual void Touch();
    /// A fresh transform of the same kind with the same local values.
    virtual std::unique_ptr<Transform> Clone() const;
    /// Follows the parent anew, from the stored values: after they were read, and after a copy was put below its parent.
    virtual void Arrange() {}
    /// The object became active for the first time, under its parent.
    virtual void OnFirstActivated() {}
    /// Another parent, or another place among its children. The stored values are right already.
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

/// A further kind of transform (rectangles of a canvas), chosen in templates by its own key: "rect": {...}.
struct TransformKind {
    std::string key;
    std::unique_ptr<Transform> (*create)();
    const FieldTable& (*fields)();
    void* (*address)(Transform&);
};
bool RegisterTransformKind(TransformKind kind);
const std::vector<TransformKind>& TransformKinds();

}  // namespace engine
