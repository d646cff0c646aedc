#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/RoutineRunner.h"

namespace engine {

Component::~Component() = default;

Transform& Component::GetTransform() const { return object_->GetTransform(); }
Scene& Component::GetScene() const { return object_->GetScene(); }

std::string Component::LogName() const { return object_ ? object_->Path() + " (" + class_->name + ")" : std::string(); }

bool Component::IsActiveAndEnabled() const { return enabled_ && !dying_ && object_ && object_->IsActive(); }

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (!created_) return;
    if (enabled) CallEnabled();
    else CallDisabled();
}

void Component::CallEnabled() {
    if (enabledCalled_ || isBeingCreated_ || !IsActiveAndEnabled()) return;
    enabledCalled_ = true;
    Guarded(this, "OnEnabled", [this] { OnEnabled(); });
}

void Component::CallDisabled() {
    if (!enabledCalled_) return;
    enabledCalled_ = false;
    Guarded(this, "OnDisabled", [this] { OnDisabled(); });
}

RoutineHandle Component::Start(Routine routine) { return RoutineRunner::Get().Start(*this, std::move(routine)); }
void Component::StopRoutines() { RoutineRunner::Get().StopAll(*this); }
RoutineHandle Component::After(float seconds, std::function<void()> callback) {
    return RoutineRunner::Get().After(*this, seconds, std::move(callback));
}

}  // namespace engine
