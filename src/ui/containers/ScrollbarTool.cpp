#include "ui/containers/ScrollbarTool.h"

#include <cmath>

#include "ui/containers/UBaseScrollTool.h"
#include "ui/core/AnimMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"

namespace Lumora {

namespace {

constexpr float OVERHANG = 0.01f;

}  // namespace

void ScrollbarTool::Make(const FWidgetTemplate& own) {
    UWidget* owner = tool_.Widget();
    if (made_ || !owner || visibility == EScrollbarVisibility::Hidden) return;
    const FWidgetTemplate& source = own || !UIConfig::HasInstance() ? own : UIConfig::Instance().scrollbar;
    made_ = Utils::InstantiateWidget<UScrollbar>(source, &owner->GetObject());
    if (!made_) return;
    made_->SetDirection(axis_);
    made_->SetFlip(false);
    isShown_ = true;
    made_->onValueChanged.AddListener(ScrollCallback());
}

void ScrollbarTool::Destroy() {
    if (made_) made_->DestroySafely();
    made_ = nullptr;
}

engine::Callback<float> ScrollbarTool::ScrollCallback() {
    return {tool_.Widget(), [this](float value) {
                axis_ == EAxis::Horizontal ? tool_.SetHorizontalNormalizedPosition(value) : tool_.SetVerticalNormalizedPosition(value);
            }};
}

void ScrollbarTool::Listen() {
    if (!placed) return;
    StopListening();
    onValueChanged_ = ScrollCallback();
    placed->onValueChanged.AddListener(onValueChanged_);
}

void ScrollbarTool::StopListening() {
    if (placed) placed->onValueChanged.RemoveListener(onValueChanged_);
}

float ScrollbarTool::Room() const {
    if (!made_ || visibility == EScrollbarVisibility::Hidden) return 0;
    return spacing + (axis_ == EAxis::Horizontal ? made_->RectSize().y : made_->RectSize().x);
}

bool ScrollbarTool::ScrollingNeeded() const {
    switch (visibility) {
        case EScrollbarVisibility::Hidden: return false;
        case EScrollbarVisibility::Permanent: return true;
        case EScrollbarVisibility::Auto: return Along(tool_.ContentBounds().Size(), axis_) - Along(tool_.ViewBounds().Size(), axis_) > OVERHANG;
        case EScrollbarVisibility::Float: return tool_.IsScrolling() || tool_.IsDragging();
    }
    return false;
}

void ScrollbarTool::UpdateHandle(engine::Vector2 overscroll) {
    if (!Bar()) return;
    const float content = Along(tool_.ContentBounds().Size(), axis_), view = Along(tool_.ViewBounds().Size(), axis_);
    const float size = content <= 0 ? 1 : (view - std::abs(Along(overscroll, axis_))) / content;
    // Raises no event: past an edge the bar clamps the value, and a listener that got the clamped value would pull the content back to the edge.
    Bar()->SetValueWithParams(Along(tool_.NormalizedPosition(), axis_), size, false);
}

void ScrollbarTool::UpdateVisibility() {
    if (!Bar()) return;
    const bool isNeeded = ScrollingNeeded();
    if (!IsFloating()) {
        placed ? placed->SetActiveQuickly(isNeeded) : made_->SetRenderOpacity(isNeeded ? 1 : 0);
        return;
    }
    if (isNeeded == isShown_) return;
    isShown_ = isNeeded;
    if (placed) placed->SetVisibility(EVisibility::HitTestInvisible);
    const char* const id = axis_ == EAxis::Horizontal ? "H_FADE" : "V_FADE";
    AnimMgr::Kill(Bar()->GetObject(), id);
    AnimMgr::DoAlpha(*Bar(), id, isNeeded ? 1 : 0, {.duration = FADE_SECONDS, .ease = engine::Ease::OutSine});
}

}  // namespace Lumora
