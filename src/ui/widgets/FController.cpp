#include "ui/widgets/FController.h"

#include "ui/controls/UComponent.h"
#include "ui/core/Defines.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"

namespace Lumora {

FController::FController(std::string name, FPage::Pages pages, std::vector<std::shared_ptr<FActEvent>> actEvents)
    : controllerName(std::move(name)), pages_(std::move(pages)), actEvents_(std::move(actEvents)) {
    NumberPages();
}

void FController::NumberPages() {
    for (size_t i = 0; i < pages_.size(); ++i) pages_[i] = FPage(static_cast<int>(i), pages_[i].pageNameText, pages_[i].pageDescText);
}

const FPage& FController::GetPage(int index) const {
    return index >= 0 && index < PageCount() ? pages_[static_cast<size_t>(index)] : FPage::invalidPage;
}

const FPage& FController::GetPage(FText name) const {
    for (const FPage& page : pages_)
        if (page.pageNameText == name) return page;
    return FPage::invalidPage;
}

FController* FController::Around(const UWidget& widget, std::string_view name) {
    const UComponent* around = Utils::IsEmpty(name) ? nullptr : widget.ParentComponent();
    return around ? around->GetController(name) : nullptr;
}

void FController::Init(UComponent* component) {
    isInit_ = true;
    component_ = component;
    NumberPages();  // pages read from a template have only their names
    currentPage_ = FirstPage();
    if (const FController* above = Followed()) {
        if (above->lastPage_.IsValid() && GetPage(above->lastPage_.pageIndex).IsValid()) lastPage_ = GetPage(above->lastPage_.pageIndex);
        if (above->currentPage_.IsValid() && GetPage(above->currentPage_.pageIndex).IsValid()) currentPage_ = GetPage(above->currentPage_.pageIndex);
    }
    if (currentPage_.IsValid()) savedIndex = currentPage_.pageIndex;
}

const FPage& FController::FirstPage() const {
    if (GetPage(savedIndex).IsValid()) return GetPage(savedIndex);
    const FPage& first = controllerName == Defines::C_PLATFORM       ? GetPage(UIConfig::adaptationPlatformName)
                         : controllerName == Defines::C_LOCALIZATION ? GetPage(UIConfig::currentLanguageName)
                                                                     : GetPage(defaultPageIndex);
    return first.IsValid() ? first : GetPage(0);
}

const FController* FController::Followed() const {
    const UComponent* above = autoBinding && component_ ? component_->ParentComponent() : nullptr;
    return above ? above->GetController(controllerName) : nullptr;
}

bool FController::IsBound() const { return autoBinding && component_ && component_->ParentComponent(); }

bool FController::TryChangePage(int pageIndex, bool isInstant, bool sendCallback) {
    return !IsBound() && Turn(GetPage(pageIndex), isInstant, sendCallback);
}

bool FController::TryChangePage(FText pageName, bool isInstant, bool sendCallback) {
    return !IsBound() && Turn(GetPage(pageName), isInstant, sendCallback);
}

void FController::UpdateAutoBinding(const FController& controller, bool isInstant) {
    if (autoBinding && controllerName == controller.controllerName) Turn(GetPage(controller.currentPage_.pageIndex), isInstant, true);
}

bool FController::Turn(const FPage& page, bool isInstant, bool sendCallback) {
    if (!isInit_ || !page.IsValid() || !component_) return false;
    const std::shared_ptr<FController> kept = weak_from_this().lock();  // a listener may remove this controller
    int index = page.pageIndex;
    if (!(page == currentPage_)) {
        lastPage_ = std::exchange(currentPage_, page);
        savedIndex = index;
        component_->InvokeChildrenPageChanged(*this, isInstant);
        if (currentPage_.pageIndex == index) InvokeActions(isInstant);
        if (currentPage_.pageIndex != index) return true;  // a listener has turned to another page, which everybody has been told of already
    }
    if (sendCallback && component_) component_->InvokeTryChangePage(controllerName, index);
    return true;
}

void FController::InvokeActions(bool isInstant) {
    const FPage last = lastPage_, current = currentPage_;
    for (size_t i = 0; i < actEvents_.size() && component_; ++i) {  // a method may destroy the component
        auto event = actEvents_[i];
        if (!event->TryInvoke(*component_, last, current, isInstant)) event->TryReverseInvoke(*component_, last, current, isInstant);
    }
}

}  // namespace Lumora
