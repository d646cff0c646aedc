#include "ui/controls/UButton.h"

#include <utility>

#include "engine/scene/Time.h"
#include "ui/widgets/EventListeners.h"
#include "ui/widgets/UGuide.h"

namespace Lumora {

REGISTER_COMPONENT(UButton)

void UButton::ListFields(engine::FieldList& list) {
    UContent::ListFields(list);
    list.Add("guidePath_, buttonType, isSelected_, enabledSelectedSound, selectedSoundUrl, enabledLongPressSound, longPressSoundUrl", guidePath_,
             buttonType, isSelected_, enabledSelectedSound, selectedSoundUrl, enabledLongPressSound, longPressSoundUrl);
    list.Add("enabledDoubleClick_, enabledDraggingClick, enabledQuickClick, enabledClosingClick, enabledEarlyClick, enabledLongPress_, "
             "customLongPressSetting_, longPressThreshold_",
             enabledDoubleClick_, enabledDraggingClick, enabledQuickClick, enabledClosingClick, enabledEarlyClick, enabledLongPress_,
             customLongPressSetting_, longPressThreshold_);
    list.Add("buttonControllerName_, buttonPageIndex_", buttonControllerName_, buttonPageIndex_);
    drag_.ListFields(list);
    redDot_.ListFields(list);
    list.Key("redDot", "copiedRedDot");  // a name for copies only: in templates, `templateKey` chooses the badge
    tooltip_.ListFields(list);
}

// --- Life ---

void UButton::CacheInRuntime() {
    UContent::CacheInRuntime();
    guide_ = FindPart<UGuide>(guidePath_);
}

void UButton::OnInit() {
    UContent::OnInit();
    Clicks().onSubmit = {this, &UButton::OnSubmit};
    BindListener();
}

void UButton::OnEnableInRuntime() {
    UContent::OnEnableInRuntime();
    shownAt_ = engine::Time::UnscaledNow();
}

void UButton::StartInRuntime() {
    UContent::StartInRuntime();
    RefreshFromGroup(true);
    redDot_.Start(*this);
}

void UButton::OnWidgetDestroy() {
    redDot_.Release(*this);
    tooltip_.Release();
    UContent::OnWidgetDestroy();
}

void UButton::ClearEvent() {
    UContent::ClearEvent();
    onDoubleClick.ClearListener();
    onBeginLongPress.ClearListener();
    onLongPress.ClearListener();
    onEndLongPress.ClearListener();
    onSelectChanged.ClearListener();
    tooltip_.onRenderTooltip.ClearListener();
    tooltip_.onTooltipPopup.ClearListener();
}

void UButton::BindListener() {
    if (!IsHierarchyInit()) return;
    ClickEventListener& clicks = Clicks();
    clicks.onDoubleClick = enabledDoubleClick_ ? PointerEventDelegate(this, &UButton::OnDoubleClicked) : PointerEventDelegate();
    if (enabledLongPress_) {
        clicks.onBeginLongPress = {this, &UButton::OnBeginLongPressed};
        clicks.onLongPress = {this, &UButton::OnLongPressed};
        clicks.onEndLongPress = {this, &UButton::OnEndLongPressed};
    } else {
        clicks.onBeginLongPress = clicks.onEndLongPress = {};
        clicks.onLongPress = {};
    }
    clicks.longPressThreshold = customLongPressSetting_ ? longPressThreshold_ : 0;
}

void UButton::SetEnabledDoubleClick(bool isOn) {
    enabledDoubleClick_ = isOn;
    BindListener();
}
void UButton::SetEnabledLongPress(bool isOn) {
    enabledLongPress_ = isOn;
    BindListener();
}
void UButton::SetCustomLongPressSetting(bool isOn) {
    customLongPressSetting_ = isOn;
    BindListener();
}
void UButton::SetLongPressThreshold(float seconds) {
    longPressThreshold_ = seconds;
    BindListener();
}

// --- State ---

FText UButton::OnUpdateState() {
    auto page = [&](FText plain, FText selected) { return isSelected_ ? selected : plain; };
    if (!Interactable()) return page(Defines::C_BTN_DISABLED, Defines::C_BTN_S_DISABLED);
    if (IsPointerDown()) return page(Defines::C_BTN_PRESSED, Defines::C_BTN_S_PRESSED);
    if (ShowsHover() && IsFocus()) return page(Defines::C_BTN_FOCUS, Defines::C_BTN_S_FOCUS);
    if (ShowsHover() && IsPointerInside()) return page(Defines::C_BTN_HIGHLIGHT, Defines::C_BTN_S_HIGHLIGHT);
    return page(Defines::C_BTN_NORMAL, Defines::C_BTN_S_NORMAL);
}

void UButton::OnNonInteractable() {
    UContent::OnNonInteractable();
    tooltip_.Close();
}

void UButton::InstantClearState() {
    submit_.Stop();
    tooltip_.Close();
    isLongPress_ = false;
    CancelSharedDrag();
    UContent::InstantClearState();
}

// --- Selection ---

void UButton::SetIsSelected(bool isSelected) { ChangeSelection(isSelected, true); }
void UButton::SetSelected(bool isSelected) { ChangeSelection(isSelected, false); }

void UButton::ChangeSelection(bool isSelected, bool isReported) {
    if (isSelected_ == isSelected) return;
    isSelected_ = isSelected;
    if (isReported) onSelectChanged.Invoke(this, isSelected);
    if (isSelected_ != isSelected) return;  // a listener has taken it back
    if (isSelected) PlaySound(enabledSelectedSound, selectedSoundUrl, &UIConfig::selectedSoundUrl);
    InvokeCallback(isSelected ? EInvokeTime::Selected : EInvokeTime::Deselected, false);
    DoStateTransition(OnUpdateState(), false);
}

FController* UButton::ButtonController() const { return FController::Around(*this, buttonControllerName_); }

void UButton::SetButtonControllerName(const std::string& name) {
    if (std::exchange(buttonControllerName_, name) != name && HasStarted()) RefreshFromGroup(true);
}
void UButton::SetButtonPageIndex(int index) {
    if (std::exchange(buttonPageIndex_, index) != index && HasStarted()) RefreshFromGroup(true);
}

void UButton::OnControllerPageChanged(FController& controller, bool isInstant) {
    UContent::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == buttonControllerName_) RefreshFromGroup(isInstant);
}

void UButton::RefreshFromGroup(bool isInstant) {
    const FController* group = ButtonController();
    if (!group || buttonType == EButtonType::Default) return;
    struct Quietly {
        bool& flag;
        bool before;
        ~Quietly() { flag = before; }
    } quietly{disableAllTweenEffect, std::exchange(disableAllTweenEffect, isInstant)};
    SetIsSelected(group->CurrentPage().pageIndex == buttonPageIndex_);
}

bool UButton::TurnGroupTo(int page) {
    FController* group = ButtonController();
    return group && group->TryChangePage(page, disableAllTweenEffect, true);
}

void UButton::Press() {
    switch (buttonType) {
        case EButtonType::Default: TurnGroupTo(buttonPageIndex_); break;
        case EButtonType::Radio:
            if (isSelected_) break;
            if (TurnGroupTo(buttonPageIndex_)) RefreshFromGroup(disableAllTweenEffect);  // a listener may have turned the group to another page
            else SetIsSelected(true);
            break;
        case EButtonType::Check: {
            const bool wanted = !isSelected_;
            SetIsSelected(wanted);
            if (isSelected_ != wanted) break;  // a listener has taken it back
            if (wanted) {
                TurnGroupTo(buttonPageIndex_);
            } else if (const FController* group = ButtonController()) {
                // Turns to another page than the button's own: the last one, or the one before that.
                int last = group->PageCount() - 1;
                TurnGroupTo(group->CurrentPage().pageIndex == last ? last - 1 : last);
            }
            break;
        }
    }
    tooltip_.OnClicked();
}

// --- Events ---

void UButton::OnPress(FPointerEventData& eventData) {
    tooltip_.OnPressed();
    UContent::OnPress(eventData);
}

void UButton::OnClick(FPointerEventData& eventData) {
    constexpr double SECONDS_TO_SEE = 0.7;
    if (eventData.Dragging() && !enabledDraggingClick) return;
    if (eventData.IsSecondHalf() && !enabledQuickClick) return;
    if (eventData.IsSpent() && !enabledClosingClick) return;
    if (!enabledEarlyClick && !engine::Time::HasCome(shownAt_ + SECONDS_TO_SEE, engine::Time::UnscaledNow())) return;
    if (ReactsTo(eventData)) {
        Press();
        if (IsAlive()) TellOfClick(eventData);  // also if the press has hidden or disabled the button
        return;
    }
    UContent::OnClick(eventData);
}

void UButton::OnHover(FPointerEventData& eventData) {
    UContent::OnHover(eventData);
    if (Reacts()) tooltip_.OnHover(true);
}
void UButton::OnUnhover(FPointerEventData& eventData) {
    UContent::OnUnhover(eventData);
    if (Reacts()) tooltip_.OnHover(false);
}

void UButton::OnDoubleClicked(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left || !Reacts()) return;
    onDoubleClick.Invoke(this, eventData);
    InvokeCallback(EInvokeTime::DoubleClick, false);
}

void UButton::OnBeginLongPressed() {
    if (!Reacts() || IsDragging() || drag_.IsBubbleDragging()) return;
    isLongPress_ = true;
    tooltip_.OnLongPress(true);
    onBeginLongPress.Invoke(this);
    PlaySound(enabledLongPressSound, longPressSoundUrl, &UIConfig::longPressSoundUrl);
    InvokeCallback(EInvokeTime::BeginLongPress, false);
}

void UButton::OnLongPressed(float seconds) {
    if (isLongPress_) onLongPress.Invoke(this, seconds);
}

void UButton::OnEndLongPressed() {
    if (!std::exchange(isLongPress_, false) || !Reacts()) return;
    tooltip_.OnLongPress(false);
    onEndLongPress.Invoke(this);
    InvokeCallback(EInvokeTime::EndLongPress, false);
}

void UButton::OnSubmit(FBaseEventData&) {
    if (!Reacts()) return;
    Press();
    FPointerEventData noPointer;
    onClick.Invoke(this, noPointer);
    InvokeCallback(EInvokeTime::Submit, false);
    DoStateTransition(isSelected_ ? Defines::C_BTN_S_PRESSED : Defines::C_BTN_PRESSED, false);
    submit_.Stop();
    if (IsActiveAndEnabled()) submit_ = Start(EndSubmit());
}

engine::Routine UButton::EndSubmit() {
    co_await engine::RealSeconds{UIConfig::Instance().buttonFadeDuration};
    DoStateTransition(OnUpdateState(), false);
}

void UButton::InvokeCallback(EInvokeTime time, bool isInstant) {
    UContent::InvokeCallback(time, isInstant);
    if (!useGlobalEvents) return;
    for (FCallback& callback : UIConfig::Instance().buttonCallbackEvents)
        if (callback.invokeTime == time) callback.staticMethod.Invoke(*this, isInstant);
}

}  // namespace Lumora
