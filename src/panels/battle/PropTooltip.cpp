#include "panels/battle/PropTooltip.h"

#include "ui/widgets/GuideMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(PropTooltip)

using engine::EventKind;

/// Seconds for which the mouse has to rest on the button, or the player has to hold it, before the tooltip opens.
static constexpr float DELAY = 0.4f;

void PropTooltip::OnCreated() { button_ = GetObject().Get<Lumora::UButton>(); }

bool PropTooltip::Takes(EventKind kind) const {
    return kind == EventKind::Enter || kind == EventKind::Exit || kind == EventKind::Press || kind == EventKind::Click;
}

void PropTooltip::OnEvent(EventKind kind, engine::EventData& event) {
    opening_.Stop();
    switch (kind) {
        case EventKind::Enter:
            // A pointer that is already pressed was put down elsewhere: the player aims, and only passes the button. If the pointer rests, the button
            // has appeared below it, in place of the one that recalls the balls.
            if (auto& pointer = static_cast<engine::PointerEvent&>(event); !pointer.isPressed && pointer.delta != engine::Vector2())
                opening_ = Start(OpenLater());
            break;
        case EventKind::Press:
            hasExplained_ = false;
            opening_ = Start(OpenLater());
            break;
        case EventKind::Click: event.isUsed = hasExplained_; break;
        default: button_->Tooltip().Close(false);
    }
}

engine::Routine PropTooltip::OpenLater() {
    co_await engine::RealSeconds{DELAY};
    if (!Lumora::GuideMgr::ActiveGuideID().empty()) co_return;  // the tutorial explains the button itself, and waits for the click
    hasExplained_ = true;
    button_->Tooltip().Open();
}

}  // namespace Vantorel
