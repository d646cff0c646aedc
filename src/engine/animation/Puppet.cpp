#include "engine/animation/Puppet.h"

#include "engine/base/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/ClassRegistry.h"

namespace engine {

REGISTER_COMPONENT(Puppet)

void Puppet::OnCreated() {
    for (SpriteRenderer* renderer : GetObject().GetAllInChildren<SpriteRenderer>(Inactive::Included)) slots_.push_back({renderer, renderer->sprite});
}

bool Puppet::SetSkin(std::string_view name) {
    for (const PuppetSkin& skin : skins) {
        if (skin.name != name) continue;
        for (const auto& [path, sprite] : skin.slots) {
            Object* bone = GetObject().FindChild(path);
            auto* renderer = bone ? bone->Get<SpriteRenderer>() : nullptr;
            if (renderer) renderer->sprite = sprite;
            else LogWarningAt(this, "skin \"{}\" has a sprite for the child \"{}\", which is missing or has no SpriteRenderer", name, path);
        }
        return true;
    }
    LogWarningAt(this, "has no skin \"{}\"", name);
    return false;
}

void Puppet::ResetSlots() {
    for (const Slot& slot : slots_)
        if (slot.renderer) slot.renderer->sprite = slot.sprite;
}

void Puppet::SetScaleX(float side) {
    Vector3 scale = GetTransform().LocalScale();
    GetTransform().SetLocalScale({std::copysign(scale.x, side), scale.y, scale.z});
}

void Puppet::HoldBone(std::string_view path, Vector3 worldPosition) {
    heldBone_ = GetObject().FindChild(path);
    heldAt_ = worldPosition;
}

void Puppet::OnLateFrame() {
    if (!heldBone_) return;
    heldBone_->GetTransform().SetPosition(heldAt_);
    for (const PuppetGaze& gaze : gazes) {
        Object* bone = GetObject().FindChild(gaze.bone);
        if (!bone) continue;
        Transform& transform = bone->GetTransform();
        Vector3 goal = bone->Parent()->GetTransform().ToLocal(heldAt_) - transform.LocalPosition();
        transform.SetLocalAngle(gaze.share * SignedAngle({0, 1}, goal.XY()));
    }
}

}  // namespace engine
