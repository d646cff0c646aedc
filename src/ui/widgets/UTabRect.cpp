#include "ui/widgets/UTabRect.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "ui/controls/UComponent.h"
#include "ui/core/ULoader.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UTabRect)

// --- Selecting a tab ---------------------------------------------------------------------------------------------------

void UTabRect::Set(int index) {
    if (std::clamp(index, -1, SelectedLimit()) != selectedIndex_) ForceSelect(index);
}

void UTabRect::ForceSelect(int index) {
    selectedIndex_ = std::clamp(index, -1, SelectedLimit());
    UpdateVisual();
}

void UTabRect::UpdateVisual() {
    const int selected = selectedIndex_;
    const auto present = tabs_;  // a copy, because callbacks may select another tab
    for (const auto& [index, tab] : present) {
        if (!tab.widget) continue;
        float delay = tab.widget->ActiveCtrlDelay();
        if (index == selected) fastMode ? tab.widget->ShowWithVisible(EInvokeTime::Show) : tab.widget->ShowWithActive(EInvokeTime::Show);
        else fastMode ? tab.widget->DeactiveWithCollpased(delay, EInvokeTime::Hide) : tab.widget->DeactiveWithAnim(delay, EInvokeTime::Hide);
        if (selected != selectedIndex_) return;  // this tab has selected another one
    }
    auto found = present.find(selected);
    isAwaited_ = selected != -1 && found == present.end();
    if (isAwaited_) CreateTabInstance(selected, false, nullptr);
    else onTabChanged.Invoke(selected, selected == -1 ? nullptr : found->second.widget.Get());
}

// --- Loading and unloading tabs ----------------------------------------------------------------------------------------

std::string UTabRect::LoadingID(int index) const {
    return ULoader::GetLoadingID(*this, fmt::format("TabRect_{}_{}", tabPathList[static_cast<size_t>(index)], index));
}

bool UTabRect::TryGetTabInstance(int index, UWidget*& instance) const {
    auto found = tabs_.find(index);
    instance = found == tabs_.end() ? nullptr : found->second.widget.Get();
    return found != tabs_.end();
}

void UTabRect::ForceGetTabInstance(int index, const Callback& onComplete) {
    UWidget* instance = nullptr;
    if (!TryGetTabInstance(index, instance)) CreateTabInstance(index, true, onComplete);
    else if (onComplete) onComplete(instance);
}

void UTabRect::CreateTabInstance(int index, bool reload, const Callback& onComplete) {
    if (index < 0 || index > SelectedLimit()) return;
    const std::string path = tabPathList[static_cast<size_t>(index)], id = LoadingID(index);
    if (path.empty()) return Keep(index, nullptr, onComplete);
    ULoader& loader = ULoader::Instance();
    if (reload) {
        loader.CancelLoading(id);
        loading_.erase(id);
    }
    if (forceSyncLoad) {
        if (auto loaded = loader.LoadAssetSync<engine::Template>(id, path)) Keep(index, loaded, onComplete);
    } else if (loading_.insert(id).second) {
        loader.LoadAsset<engine::Template>(
            id, path, [self = Ref<UTabRect>(this), id, index, onComplete](bool success, const engine::AssetRef<engine::Template>& loaded) {
                if (!self) return;
                self->loading_.erase(id);
                if (success && loaded) self->Keep(index, loaded, onComplete);
            });
    }
}

void UTabRect::Keep(int index, const engine::AssetRef<engine::Template>& loaded, const Callback& onComplete) {
    auto* widget = Utils::InstantiateWidget<UWidget>(FWidgetTemplate(loaded), &GetObject());
    if (loaded && !widget) return engine::LogErrorAt(this, "the template \"{}\" has no widget at its root", tabPathList[static_cast<size_t>(index)]);
    tabs_[index] = {widget, loaded};
    if (widget) {
        bool isSelected = index == selectedIndex_;
        if (fastMode) widget->SetVisibility(isSelected ? EVisibility::Visible : EVisibility::Collapsed);
        else widget->SetActive(isSelected);
        if (engine::RectTransform* rect = widget->GetRectTransform()) ExtensionMethod::AnchorFill(*rect);
    }
    // Also raised if `ForceGetTabInstance` has started the load.
    if (index == selectedIndex_ && std::exchange(isAwaited_, false)) onTabChanged.Invoke(index, widget);
    if (onComplete) onComplete(widget);
}

void UTabRect::ClearUnusedTabInstance() {
    for (int index = 0; index <= SelectedLimit(); ++index) {
        auto found = tabs_.find(index);
        if (index == selectedIndex_ || found == tabs_.end()) continue;
        Tab tab = found->second;
        tabs_.erase(found);
        if (tab.widget) tab.widget->DestroySafely();
        const std::string& path = tabPathList[static_cast<size_t>(index)];
        if (!path.empty()) ULoader::Instance().UnloadAsset(LoadingID(index), path);
    }
}

void UTabRect::OnWidgetDestroy() {
    ULoader& loader = ULoader::Instance();
    for (const std::string& id : loading_) loader.CancelLoading(id);
    loading_.clear();
    for (const auto& [index, tab] : tabs_)
        if (tab.source) loader.UnloadAsset(LoadingID(index), tabPathList[static_cast<size_t>(index)]);
    tabs_.clear();
    UWidget::OnWidgetDestroy();
}

void UTabRect::ClearEvent() {
    UWidget::ClearEvent();
    onTabChanged.ClearListener();
}

// --- Its controller ----------------------------------------------------------------------------------------------------

FController* UTabRect::TabController() const { return FController::Around(*this, tabControllerName_.controllerName); }

void UTabRect::SetTabControllerName(const std::string& name) {
    if (tabControllerName_ == name) return;
    tabControllerName_.controllerName = name;
    FollowController();
}

void UTabRect::FollowController() {
    if (const FController* controller = TabController()) Set(controller->CurrentPage().pageIndex);
}

void UTabRect::StartInRuntime() {
    UWidget::StartInRuntime();
    FollowController();
}

void UTabRect::OnControllerPageChanged(FController& controller, bool isInstant) {
    UWidget::OnControllerPageChanged(controller, isInstant);
    if (tabControllerName_ == controller.controllerName) FollowController();
}

}  // namespace Lumora
