#include "ui/game/battle/SkillTooltip.h"

#include "archive/LevelNumber.h"
#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Tween.h"
#include "ui/game/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(SkillTooltip)

void SkillTooltip::OnCreated() {
    button = GetObject().Get<Lumora::UButton>();
    button->onClick.SetListener(this, &SkillTooltip::Fade);
}

void SkillTooltip::OnEnabled() { button->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible); }

void SkillTooltip::Init(const BuffData& buff) {
    IconText description = buff.description();
    name->SetTextId(description.key.NameKey);
    SetWords(*detail, [description] { return description.Detail(); });
    BringToFront();
}
void SkillTooltip::Init(const LevelNumber&) { BringToFront(); }

void SkillTooltip::BringToFront() {
    if (auto* canvas = GetObject().Get<engine::Canvas>()) canvas->sortingLayer = engine::SortingLayer::FrontUI;
}

void SkillTooltip::Fade(Lumora::UContent*, Lumora::FPointerEventData&) {
    constexpr float SECONDS = 0.2f;
    engine::TweenTo([shown = button] { return shown->RenderOpacity(); }, [shown = button](float opacity) { shown->SetRenderOpacity(opacity); }, 0.0f, SECONDS)
        .SetOwner(button.Get())
        .SetClock(engine::TweenClock::Interface)
        .OnComplete([shown = button] { shown->SetVisibility(Lumora::EVisibility::Hidden); });
}

}  // namespace Vantorel
