#include "core/FPSControl.h"

#include "engine/base/Text.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(FPSControl)

void FPSControl::Show() { engine::Copy(*engine::Load<engine::Template>("core/fps")); }

void FPSControl::OnCreated() { GetObject().KeepThroughSceneChanges(); }

void FPSControl::OnFrame() {
    accumTime_ += engine::Time::UnscaledDelta();
    ++framesCount_;
    if (accumTime_ < updateTimeT || accumTime_ <= 0) return;
    fpsText->SetText("FPS: " + engine::ToFixed(static_cast<float>(framesCount_) / accumTime_, 0));
    framesCount_ = 0;
    accumTime_ = 0;
}

}  // namespace Vantorel
