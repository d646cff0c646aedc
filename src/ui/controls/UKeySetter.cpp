#include "ui/controls/UKeySetter.h"

#include <utility>

#include "engine/canvas/EventSystem.h"
#include "engine/scene/Time.h"
#include "ui/core/UpdateMgr.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

using engine::Key;
using engine::KeyEvent;

REGISTER_COMPONENT(UKeySetter)

// --- Life ---

void UKeySetter::CacheInRuntime() {
    UContent::CacheInRuntime();
    placeHolder_ = FindPart<UBaseText>(placeHolderPath_);
    keyText_ = FindPart<UBaseText>(keyTextPath_);
    keyIcon_ = FindPart<UImage>(keyIconPath_);
}
void UKeySetter::OnInit() {
    UContent::OnInit();
    Clicks().onSubmit = {this, &UKeySetter::OnSubmit};
}
void UKeySetter::OnEnableInRuntime() {
    UContent::OnEnableInRuntime();
    if (HasStarted()) {
        UpdateLabel();
        ShowActive(false, true);
    }
    UpdateMgr::RegisterForLateUpdate(this, &UKeySetter::InputLateUpdate);
}
void UKeySetter::StartInRuntime() {
    UContent::StartInRuntime();
    UpdateLabel();
    ShowActive(false, true);
}
void UKeySetter::OnDisableInRuntime() {
    UpdateMgr::UnRegisterForLateUpdate(this, &UKeySetter::InputLateUpdate);
    DeactivateKeySetter();
    UContent::OnDisableInRuntime();
}
void UKeySetter::ClearEvent() {
    UContent::ClearEvent();
    onValueChanged.ClearListener();
    onEndEdit.ClearListener();
}

// --- Listening ---

void UKeySetter::OnPress(FPointerEventData& eventData) {
    if (!ReactsTo(eventData)) return;
    eventData.SetSelectedObject(&GetObject());
    isPressTaken_ = frameOfEnd_ == engine::Time::Frame();
    UContent::OnPress(eventData);
    eventData.Use();
}
void UKeySetter::OnClick(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left) return;
    if (!std::exchange(isPressTaken_, false)) ActivateKeySetter();
    UContent::OnClick(eventData);
}
void UKeySetter::OnSubmit(FBaseEventData&) {
    if (!isListening_) ActivateKeySetter();
}
void UKeySetter::OnDeselect(FBaseEventData& eventData) {
    shouldActivate_ = false;
    DeactivateKeySetter();
    UContent::OnDeselect(eventData);
}

void UKeySetter::ActivateKeySetter() {
    if (Reacts()) shouldActivate_ = true;
}
void UKeySetter::InputLateUpdate() {
    if (std::exchange(shouldActivate_, false) && !isListening_) BeginListening();
}

void UKeySetter::BeginListening() {
    if (!Reacts()) return;
    engine::EventSystem& events = engine::EventSystem::Get();
    if (events.Selected() != &GetObject()) events.Select(&GetObject());
    if (events.Selected() != &GetObject()) return;  // a listener has selected something else
    originalKey_ = selectedKey_;
    isListening_ = true;
    wasCanceled_ = false;
    UpdateLabel();
    ShowActive(true, false);
}

void UKeySetter::DeactivateKeySetter() {
    if (!std::exchange(isListening_, false)) return;
    if (Interactable()) {
        if (wasCanceled_) Set(originalKey_, true);
        onEndEdit.Invoke(selectedKey_);
    }
    ShowActive(false, false);
}

void UKeySetter::OnUpdateSelected(FBaseEventData& eventData) {
    if (!isListening_) return;
    // Shift is a key like any other here, as there are no combinations of keys. It can be chosen even if `UIConfig` forbids it.
    for (Key shift : {Key::LeftShift, Key::RightShift}) {
        if (!engine::Keyboard::WentDown(shift)) continue;
        Set(shift, true);
        DeactivateKeySetter();
        return eventData.Use();
    }
    KeyEvent event;
    if (!engine::Keyboard::Take(event)) return;
    eventData.Use();  // the same key must neither submit nor move the selection
    if (event.kind == KeyEvent::Kind::MouseDown) return Take(event.key);
    if (event.kind != KeyEvent::Kind::KeyDown || event.isRepeated || event.key == Key::None) return;
    if (event.key == Key::Escape) {
        wasCanceled_ = true;
        return DeactivateKeySetter();
    }
    Take(event.key == Key::Delete ? Key::None : event.key);
}

void UKeySetter::Take(Key key) {
    frameOfEnd_ = engine::Time::Frame();
    if (UIConfig::Instance().CanBeBound(key)) Set(key, true);
    DeactivateKeySetter();
}

void UKeySetter::Set(Key key, bool sendCallback) {
    if (selectedKey_ == key) return;
    selectedKey_ = key;
    if (sendCallback) onValueChanged.Invoke(key);
    UpdateLabel();
}

// --- Looks ---

void UKeySetter::ShowActive(bool isActive, bool isInstant) {
    if (GetObject().IsActive() && HasStarted())
        TryChangePage(Defines::C_ACTIVE, isActive ? Defines::C_ACTIVE_ENABLED : Defines::C_ACTIVE_DISABLED, isInstant);
}

void UKeySetter::UpdateLabel() {
    bool hasKey = selectedKey_ != Key::None;
    const FKeyCode* shown = UIConfig::Instance().TryGetKeyBinding(selectedKey_);
    bool isIcon = hasKey && shown && shown->useIcon;
    auto show = [](UWidget* part, bool isShown) {
        if (part) part->SetVisibility(isShown ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
    };
    show(PlaceHolder(), !hasKey);
    show(KeyIcon(), isIcon);
    show(KeyText(), hasKey && !isIcon);
    if (isIcon && keyIcon_) keyIcon_->SetUrl(shown->keyIconUrl);
    if (hasKey && !isIcon && keyText_) keyText_->SetText(shown ? shown->keyText : engine::NameOf(selectedKey_));
}

}  // namespace Lumora
