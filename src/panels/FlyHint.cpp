#include "panels/FlyHint.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "panels/UIManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(FlyHint)

using engine::Ease;
using engine::TweenClock;

void FlyHint::OnCreated() {
    root_ = GetObject().Get<Lumora::UComponent>();
    hint_ = root_->GetChildWithPath("Hint");
    title_ = hint_->GetChildWithPath<Lumora::UText>("Title");
    bg_ = hint_->GetChildWithPath<Lumora::UImage>("bg1");
}

/// Returns how many seconds it takes to notice and to read a text: 15 letters a second, or 5 characters of Chinese, which have three bytes each.
static float ReadingTime(const std::string& text) { return 0.5f + static_cast<float>(text.size()) / 15; }

void FlyHint::Init(std::function<std::string()> words, float time) {
    SetWords(*title_, std::move(words));
    Start(Live(time));
}

engine::Routine FlyHint::Live(float time) {
    static engine::Ref<FlyHint> newest;  // covers all others
    newest = this;
    constexpr float RISE = 5;  // world units; a cell of the field is one
    engine::Transform& hint = hint_->GetTransform();
    engine::Vector3 place = hint.Position();
    hint.SetPosition(place - engine::Vector3(0, RISE));
    hint.SetLocalScale({0, 0, 0});
    engine::MoveTo(hint, place, 0.5f).SetClock(TweenClock::Interface);
    engine::ScaleTo(hint, {1, 1, 1}, 0.3f).SetEase(Ease::OutExpo).SetClock(TweenClock::Interface);
    hint_->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
    const float reading = std::max(time, ReadingTime(title_->Text()));
    const double start = engine::Time::Real();  // also passes in a paused battle
    // A toast that a newer one covers doesn't stay until it is read: it would appear again when the newer one is gone.
    while (engine::Time::Real() - start < (newest == this ? reading : time) && !UIManager::Instance()->IsRevealing()) co_await engine::NextFrame();

    for (Lumora::UWidget* part : {static_cast<Lumora::UWidget*>(bg_.Get()), static_cast<Lumora::UWidget*>(title_.Get())})
        engine::TweenTo([part] { return part->RenderOpacity(); }, [part](float opacity) { part->SetRenderOpacity(opacity); }, 0, 0.3f)
            .SetEase(Ease::InExpo)
            .SetClock(TweenClock::Interface)
            .SetOwner(part);
    co_await engine::RealSeconds(0.35f);
    root_->DestroySafely();
}

}  // namespace Vantorel
