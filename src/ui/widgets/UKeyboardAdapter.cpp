#include "ui/widgets/UKeyboardAdapter.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/scene/Time.h"
#include "engine/system/App.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "ui/controls/UInputField.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/UpdateMgr.h"

namespace Lumora {

REGISTER_COMPONENT(UKeyboardAdapter)

void UKeyboardAdapter::OnCreated() {
    widget_ = GetObject().Get<UWidget>();
    const auto& spared = UIConfig::Instance().keyboardAdapterDeviceWhiteList;
    if (std::find(spared.begin(), spared.end(), engine::App::DeviceModel()) != spared.end()) SetEnabled(false);
}

void UKeyboardAdapter::OnEnabled() {
    const auto& extras = engine::Input::GetExtras();
    if (widget_ && extras.isKeyboardVisible && extras.keyboardHeight) UpdateMgr::RegisterForUpdate(this, &UKeyboardAdapter::UpdateAdapter);
}
void UKeyboardAdapter::OnDisabled() {
    UpdateMgr::UnRegisterForUpdate(this, &UKeyboardAdapter::UpdateAdapter);
    if (std::exchange(lastKeyboardHeight_, 0) != 0) ResetKeyboardPosition();
}

bool UKeyboardAdapter::CheckAdapterValidation(UInputField*& field, float& offset) {
    for (size_t i = 0; i < inputFields.size(); ++i) {
        if (!inputFields[i] || !inputFields[i]->IsEditing()) continue;
        field = inputFields[i].Get();
        offset = i < heightOffsetList.size() ? heightOffsetList[i] : 0;
        return wasEditing_ = true;
    }
    if (inputFields.empty()) return true;
    if (std::exchange(wasEditing_, false)) editEnd_ = engine::Time::UnscaledNow();
    // The widget stays lifted for a moment after the player has left a field, because he may go on to the next one.
    return editEnd_ >= 0 && engine::Time::UnscaledNow() < editEnd_ + UIConfig::Instance().keyboardAdapterHideDelay;
}

void UKeyboardAdapter::UpdateAdapter() {
    const auto& extras = engine::Input::GetExtras();
    UInputField* field = nullptr;
    float offset = 0;
    if (extras.isKeyboardVisible() && CheckAdapterValidation(field, offset)) Lift(field, offset, extras.keyboardHeight());
    else if (std::exchange(lastKeyboardHeight_, 0) != 0) ResetKeyboardPosition();
}

void UKeyboardAdapter::Lift(const UInputField* field, float offset, float keyboardHeight) {
    engine::RectTransform* rect = widget_->GetRectTransform();
    if (!rect || keyboardHeight == lastKeyboardHeight_) return;
    if (lastKeyboardHeight_ == 0)
        resting_ = {rect->AnchoredPosition(),
                    rect->AnchorMin(),
                    rect->AnchorMax(),
                    rect->SizeDelta(),
                    widget_->EnabledConstrainToScreen(),
                    ExtensionMethod::GetRectBound(*rect).y};
    lastKeyboardHeight_ = keyboardHeight;
    widget_->SetEnabledConstrainToScreen(false);
    float unitsPerPixel = ScreenMgr::CanvasSize().y / static_cast<float>(engine::Screen::Height());
    rect->SetInsetAndSize(engine::RectEdge::Bottom, offset + keyboardHeight * unitsPerPixel, rect->GetRect().height);
    if (ExtensionMethod::GetRectBound(*rect).y < resting_.bottom) return ResetKeyboardPosition();  // the widget was higher than that before

    const engine::Canvas* canvas = UWidget::RootCanvas();
    if (field && canvas) {
        const engine::Rect region = ExtensionMethod::GetRectBoundWithSize(canvas->GetRectTransform(), *field->GetRectTransform());
        float place = field->Position().y, seen = engine::Clamp(place, region.y, region.Top());
        if (seen != place) {
            rect->SetPosition(rect->Position() + Vector3(0, seen - place));
            rect->SetAnchoredPosition(rect->AnchoredPosition() - Vector3(0, UIConfig::Instance().keyboardAdapterTopPadding));
        }
    }
    widget_->InvokePosChanged();
}

void UKeyboardAdapter::ResetKeyboardPosition() {
    engine::RectTransform* rect = widget_ ? widget_->GetRectTransform() : nullptr;
    if (!rect) return;
    rect->SetAnchors(resting_.anchorMin, resting_.anchorMax);
    rect->SetSizeDelta(resting_.sizeDelta);
    rect->SetAnchoredPosition(resting_.anchoredPosition);
    widget_->SetEnabledConstrainToScreen(resting_.isConstrained);
    widget_->InvokePosChanged();
}

}  // namespace Lumora
