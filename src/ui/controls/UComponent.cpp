#include "ui/controls/UComponent.h"

#include "ui/core/UIConfig.h"
#include "ui/drawables/UBaseImage.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

REGISTER_COMPONENT(UComponent)

UComponent::UComponent() = default;
UComponent::~UComponent() = default;

void UComponent::CacheInRuntime() {
    UWidget::CacheInRuntime();
    title_ = FindPart<UBaseText>(titlePath_);
    icon_ = FindPart<UBaseImage>(iconPath_);
    background_ = FindPart<UBaseImage>(backgroundPath_);
}

void UComponent::OnInit() {
    UWidget::OnInit();
    OnSetDraggable(false);
}

void UComponent::OnDisableInRuntime() {
    CancelDrag();
    UWidget::OnDisableInRuntime();
}

void UComponent::ClearEvent() {
    UWidget::ClearEvent();
    onValidateDrag = nullptr;
    onInitDrag.ClearListener();
    onBeginDrag.ClearListener();
    onDrag.ClearListener();
    onEndDrag.ClearListener();
    onEnterDropWidget.ClearListener();
    onExitDropWidget.ClearListener();
    onTryChangePage.ClearListener();
}

// --- Controllers ---

FController* UComponent::GetController(std::string_view controllerName) const {
    for (const auto& controller : controllerList_)
        if (controller->controllerName == controllerName) return controller.get();
    return nullptr;
}

bool UComponent::TryChangePage(std::string_view controllerName, int pageIndex, bool isInstant, bool sendCallback) {
    FController* controller = GetController(controllerName);
    return controller && controller->TryChangePage(pageIndex, isInstant || disableAllTweenEffect, sendCallback);
}

bool UComponent::TryChangePage(std::string_view controllerName, FText pageName, bool isInstant, bool sendCallback) {
    FController* controller = GetController(controllerName);
    return controller && controller->TryChangePage(pageName, isInstant || disableAllTweenEffect, sendCallback);
}

int UComponent::CurrentPage(std::string_view controllerName) const {
    const FController* controller = GetController(controllerName);
    return controller ? controller->CurrentPage().pageIndex : -1;
}

void UComponent::SetGroupSelectedIndex(std::string_view groupName, int index, bool isInstant, bool sendCallback) {
    const FController* controller = GetController(groupName);
    if (!controller) return;
    bool exists = index >= 0 && index < controller->PageCount();
    TryChangePage(groupName, exists ? index : controller->PageCount() - 1, isInstant, sendCallback);
}

void UComponent::AddController(std::shared_ptr<FController> controller) {
    controllerList_.push_back(controller);
    controller->Init(this);
}

void UComponent::RemoveController(const FController& controller) {
    std::erase_if(controllerList_, [&](const auto& held) { return held.get() == &controller; });
}

void UComponent::OnControllerInit() {
    for (const auto& controller : controllerList_) controller->Init(this);
}

void UComponent::OnControllerPageChanged(FController& controller, bool isInstant) {
    UWidget::OnControllerPageChanged(controller, isInstant);
    const Controllers own = controllerList_;
    for (const auto& follower : own) follower->UpdateAutoBinding(controller, isInstant);
}

// --- Sounds ---

namespace {

const std::string& Either(const std::string& own, const std::string& configured) { return own.empty() ? configured : own; }

}  // namespace

void UComponent::TryPlayOpenSound() {
    if (disableAllTweenEffect) return;
    const UIConfig& config = UIConfig::Instance();
    if (enabledOpenSound) {
        const std::string& sound = Either(openSoundUrl, config.openSoundUrl);
        if (sound.empty()) return;  // an open sound that is switched on but not configured also silences the environment sound
        onPlaySound(sound);
    }
    const std::string& environment = Either(environmentSoundUrl, config.environmentSoundUrl);
    if (enabledEnvironmentSound && !environment.empty()) onPlaySound(environment);
}

void UComponent::TryPlayCloseSound() {
    const UIConfig& config = UIConfig::Instance();
    const std::string& sound = Either(closeSoundUrl, config.closeSoundUrl);
    if (enabledCloseSound && !disableAllTweenEffect && !sound.empty()) onPlaySound(sound);
    // Stopped in any case, for it would go on for ever.
    const std::string& environment = Either(environmentSoundUrl, config.environmentSoundUrl);
    if (enabledEnvironmentSound && !environment.empty()) onStopSound(environment);
}

}  // namespace Lumora
