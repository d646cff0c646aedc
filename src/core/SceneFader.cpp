#include "core/SceneFader.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(SceneFader)

SceneFader& SceneFader::Make() { return engine::Copy(*engine::Load<engine::Template>("core/scene_fader")).GetOrAdd<SceneFader>(); }

void SceneFader::OnCreated() {
    GetObject().KeepThroughSceneChanges();
    group_ = GetObject().GetInChildren<engine::CanvasGroup>();
    image_ = GetObject().GetInChildren<engine::CanvasImage>();
}

engine::Routine SceneFader::FadeOut(float time, engine::Color color) {
    image_->SetColor(color);
    while (group_->Opacity() < 1) {
        group_->SetOpacity(group_->Opacity() + engine::Time::UnscaledDelta() / time);
        co_await engine::NextFrame();
    }
}

engine::Routine SceneFader::FadeIn(float time, engine::Color color) {
    image_->SetColor(color);
    while (group_->Opacity() > 0) {
        group_->SetOpacity(group_->Opacity() - engine::Time::UnscaledDelta() / time);
        co_await engine::NextFrame();
    }
    engine::Destroy(&GetObject());
}

}  // namespace Vantorel
