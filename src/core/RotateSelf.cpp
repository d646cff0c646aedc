#include "core/RotateSelf.h"

#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(RotateSelf)

void RotateSelf::OnFrame() {
    engine::Transform& place = GetTransform();
    place.SetLocalRotation(place.LocalRotation() * engine::Quaternion::AroundAxis({0, 1, 0}, rotateSpeed * engine::Time::Delta()));
}

}  // namespace Vantorel
