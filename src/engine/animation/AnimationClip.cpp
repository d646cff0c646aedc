#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Assets.h"

namespace engine {

REGISTER_DATA_ASSET_IN(AnimationClip, "animations/")

namespace {

/// The fields of a transform that clips can change.
struct PlaceFields {
    Vector3 position, scale;
    float angle = 0;
    Vector2 size;
    FIELDS(position, scale, angle, size)
};

void PoseTransform(Transform& transform, const std::string& field, float value, float weight) {
    auto* rect = dynamic_cast<RectTransform*>(&transform);
    PlaceFields place{rect ? rect->AnchoredPosition() : transform.LocalPosition(), transform.LocalScale(), transform.LocalAngle(),
                      rect ? rect->SizeDelta() : Vector2()};
    if (field == "scale") {  // x and y alike
        place.scale = {Lerp(place.scale.x, value, weight), Lerp(place.scale.y, value, weight), place.scale.z};
        return transform.SetLocalScale(place.scale);
    }
    if (field == "angle")  // turns by the shorter way
        return transform.SetLocalAngle(place.angle + std::remainder(value - place.angle, 360.0f) * weight);
    FieldPlace found = FindField(FieldsOf<PlaceFields>(), &place, field);
    if (!found.type || found.type->kind != FieldKind::Real)
        return LogErrorAt(&transform.GetObject(), "a clip moves the unknown field Transform.{}; expected position, scale, angle or size", field);
    const auto& real = static_cast<const RealType&>(*found.type);
    real.Set(found.at, Lerp(static_cast<float>(real.Get(found.at)), value, weight));
    if (field.starts_with("position")) rect ? rect->SetAnchoredPosition(place.position) : transform.SetLocalPosition(place.position);
    else if (field.starts_with("scale")) transform.SetLocalScale(place.scale);
    else if (rect) rect->SetSizeDelta(place.size);
}

constexpr std::string_view MATERIAL = "material._";

/// Sets a shader property for this renderer alone. `field` is, for example, "material._Glow", or "material._Tint.g" for one of its numbers.
void PoseMaterial(Renderer& renderer, std::string_view field, float value, float weight) {
    std::string_view name = field.substr(MATERIAL.size() - 1), part;
    if (size_t dot = name.find('.'); dot != name.npos) {
        part = name.substr(dot + 1);
        name = name.substr(0, dot);
    }
    size_t number = part.empty() ? 0 : std::string_view("xyzwrgba").find(part);
    if (part.size() > 1 || number == std::string_view::npos)
        return LogErrorAt(&renderer, "a clip changes the unknown field {}; expected a form such as material._Tint.r", field);
    int property = PropertyId(name);
    const Vector4* own = renderer.properties.FindNumbers(property);
    const Material* material = renderer.SharedMaterial();
    Vector4 values = own ? *own : material ? material->Get(property) : Vector4();
    float* const places[]{&values.x, &values.y, &values.z, &values.w};
    *places[number % 4] = Lerp(*places[number % 4], value, weight);
    renderer.properties.Set(property, values);
}

void PoseComponent(Component& component, const AnimationTrack& track, float time, float weight) {
    if (auto* renderer = track.field.starts_with(MATERIAL) ? dynamic_cast<Renderer*>(&component) : nullptr)
        return PoseMaterial(*renderer, track.field, Curve{track.keys}.Evaluate(time), weight);
    const ComponentClass& kind = component.Class();
    FieldPlace place = FindField(*kind.fields(), kind.address(component), track.field);
    if (!place.type) return LogErrorAt(&component, "a clip changes the field {}, which this component does not have", track.field);
    if (!track.sprites.empty()) {
        auto key = std::upper_bound(track.sprites.begin(), track.sprites.end(), time, [](float t, const SpriteKey& k) { return t < k.time; });
        Sprite* sprite = (key == track.sprites.begin() ? key : key - 1)->sprite.Get();
        if (place.type->kind == FieldKind::Reference && weight > 0.5f)
            static_cast<void>(static_cast<const ReferenceType*>(place.type)->Set(place.at, sprite));
        return;
    }
    float value = Curve{track.keys}.Evaluate(time);
    switch (place.type->kind) {
        case FieldKind::Real: {
            const auto& real = static_cast<const RealType&>(*place.type);
            return real.Set(place.at, Lerp(static_cast<float>(real.Get(place.at)), value, weight));
        }
        case FieldKind::Integer: return static_cast<void>(static_cast<const IntegerType*>(place.type)->Set(place.at, RoundToInt(value)));
        case FieldKind::Boolean: BooleanType::Value(place.at) = value > 0.5f; return;
        default: return LogErrorAt(&component, "a clip cannot change the field {}: it is neither a number nor true or false", track.field);
    }
}

Object* FindPart(Object& root, const std::string& path) { return path.empty() ? &root : root.FindChild(path); }

Component* FindByClass(const Object& object, const std::string& name) {
    auto found = std::ranges::find_if(object.Components(), [&name](const Component* component) { return component->Class().name == name; });
    return found == object.Components().end() ? nullptr : *found;
}

void MakeCall(Object& root, const AnimationCall& call) {
    Object* object = FindPart(root, call.object);
    if (!object) return;  // not every object that plays the clip has this part
    Component* component = FindByClass(*object, call.component);
    if (!component) return LogErrorAt(object, "a clip calls the component {}, which this object does not have", call.component);
    const std::vector<ComponentOperation>& operations = component->Class().operations;
    auto operation = std::ranges::find(operations, call.operation, &ComponentOperation::name);
    if (operation == operations.end()) return LogErrorAt(component, "has no operation \"{}\"", call.operation);
    Guarded(component, "a clip's call", [&] { operation->call(*component); });
}

}  // namespace

void AnimationClip::Call(Object& root, float from, float to) const {
    bool isRepeated = loops && length > 0;
    if (!isRepeated && to >= length) to = std::numeric_limits<float>::infinity();  // also calls at the very end, which `time < to` would skip
    for (float round = 0; round < to; round += length) {
        for (const AnimationCall& call : calls) {
            float time = isRepeated ? round + std::fmod(call.time, length) : call.time;
            if (from <= time && time < to && root.IsAlive()) MakeCall(root, call);
        }
        if (!isRepeated) return;
    }
}

void AnimationClip::Pose(Object& root, float time, float weight) const {
    std::vector<Object*> written;
    for (const AnimationTrack& track : tracks) {
        Object* object = FindPart(root, track.object);
        if (!object) continue;  // not every object that plays the clip has this part
        if (track.component == "Transform") {
            PoseTransform(object->GetTransform(), track.field, Curve{track.keys}.Evaluate(time), weight);
        } else if (track.component == "Object") {
            object->SetActive(Curve{track.keys}.Evaluate(time) > 0.5f);
        } else if (Component* component = FindByClass(*object, track.component)) {
            PoseComponent(*component, track, time, weight);
        }
        if (std::find(written.begin(), written.end(), object) == written.end()) written.push_back(object);
    }
    for (Object* object : written) {
        auto components = object->Components();
        for (Component* component : components)  // also disabled ones: the clip may have changed a field by which they become enabled again
            if (component->IsAlive()) Guarded(component, "OnAnimationWrote", [&] { component->OnAnimationWrote(); });
    }
}

}  // namespace engine
