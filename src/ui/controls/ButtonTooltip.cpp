#include "ui/controls/ButtonTooltip.h"

#include <map>
#include <utility>

#include "ui/controls/UButton.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

namespace {

/// The buttons with an open popup, by the instance id of the popup's object.
std::map<int, engine::Ref<UButton>> openTooltips;

ButtonTooltip* TooltipOf(int instanceId) {
    auto found = openTooltips.find(instanceId);
    return found != openTooltips.end() && found->second ? &found->second->Tooltip() : nullptr;
}

}  // namespace

UPopupTool& ButtonTooltip::Tool() {
    if (tool_) return *tool_;
    tool_ = std::make_unique<UPopupTool>(button_, popupTool);
    tool_->defaultTemplate = UIConfig::Instance().tooltip;
    tool_->parentPopupTool = parent_;
    tool_->onPopup.SetListener(engine::Callback<bool>(&button_, [this](bool isOpen) { OnPopup(isOpen); }));
    tool_->onRenderPopup.SetListener(engine::Callback<UComponent*>(&button_, [this](UComponent* popup) { OnRenderPopup(popup); }));
    ApplyMode();
    return *tool_;
}

void ButtonTooltip::Release() { tool_ = nullptr; }

void ButtonTooltip::SetParentPopupTool(const UParentPopupTool* parent) {
    parent_ = parent;
    if (tool_) tool_->parentPopupTool = parent;
}

void ButtonTooltip::SetEnabled(bool isEnabled) {
    enabledTooltip_ = isEnabled;
    if (!isEnabled) Close();
}

void ButtonTooltip::SetMode(ETooltipMode mode) {
    tooltipMode_ = mode;
    ApplyMode();
}
void ButtonTooltip::ApplyMode() {
    popupTool.includeSelf = false;
    popupTool.enabledAutoClose = tooltipMode_ != ETooltipMode::LongPress;
}

// --- Opening and closing ---

void ButtonTooltip::Open() { Tool().OpenPopup(); }

void ButtonTooltip::OpenWithUrl(const std::string& url) {
    Tool().SetUrl(url, [this] {
        if (button_.IsActiveAndEnabled()) Open();
    });
}

void ButtonTooltip::Close(bool isForced) {
    if (tool_) tool_->ClosePopup(isForced);
}

void ButtonTooltip::Close(int instanceId, bool isForced) {
    if (ButtonTooltip* tooltip = TooltipOf(instanceId)) tooltip->Close(isForced);
}

void ButtonTooltip::CloseAll(bool isForced) {
    const auto open = openTooltips;
    for (const auto& [id, owner] : open) Close(id, isForced);
}

UComponent* ButtonTooltip::Find(int instanceId) {
    const ButtonTooltip* tooltip = TooltipOf(instanceId);
    return tooltip && tooltip->tool_ ? tooltip->tool_->PopupInstance() : nullptr;
}

void ButtonTooltip::OpenPrompt() {
    const std::string& url = promptPopupUrl.empty() ? UIConfig::Instance().promptPopupUrl : promptPopupUrl;
    if (url.empty()) return;
    Tool().SetDisposableUrl(url, [this] {
        if (button_.IsActiveAndEnabled()) Open();
    });
}

void ButtonTooltip::OnClicked() {
    const bool wasOpen = std::exchange(wasOpenAtPress_, false);  // reset: a later click by key has no press that closed the tooltip
    if (!Is(ETooltipMode::Click)) return;
    bool isCheck = button_.buttonType == EButtonType::Check;
    if (isCheck && !button_.IsSelected()) return Close(false);
    if (!IsOpen() && (isCheck || !wasOpen)) Open();
}

void ButtonTooltip::OnLongPress(bool isBegin) {
    if (isBegin && (Is(ETooltipMode::LongPress) || Is(ETooltipMode::LongPressWithClick)) && !IsOpen()) Open();
    if (!isBegin && Is(ETooltipMode::LongPress)) Close(false);
}

void ButtonTooltip::OnHover(bool isInside) {
    if (!Is(ETooltipMode::Hover) || isInside == IsOpen()) return;
    isInside ? Open() : Close(false);
}

// --- Events of the popup ---

void ButtonTooltip::OnPopup(bool isOpen) {
    const engine::Ref<UComponent> popup = tool_->PopupInstance();
    if (popup && !isOpen) openTooltips.erase(popup->GetObject().InstanceId());
    onTooltipPopup.Invoke(&button_, isOpen);
    if (!popup || !isOpen || !IsOpen()) return;  // a listener may have closed it, or opened another one
    if (forceOneTooltip) CloseAll(false);
    openTooltips[popup->GetObject().InstanceId()] = &button_;
}

void ButtonTooltip::OnRenderPopup(UComponent* popup) {
    engine::Transform& transform = popup->GetTransform();
    transform.SetLocalScale({1, 1, 1});
    transform.SetRotation({});
    transform.SetPosition({transform.Position().XY(), UWidget::RootPosition().z});
    if (UBaseText* title = popup->Title()) title->SetTextId(IsPromptOpen() ? promptPopupId : tooltipId);
    onRenderTooltip.Invoke(&button_, popup);
}

}  // namespace Lumora
