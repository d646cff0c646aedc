#include "ui/controls/UPagination.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "ui/controls/UButton.h"
#include "ui/core/Mark.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

REGISTER_COMPONENT(UPagination)

// --- Life ---

void UPagination::OnInit() {
    UWidget::OnInit();
    engine::Object* content = GetObject().FindChild(Defines::NAME_CONTENT);
    if (!content) content = &Utils::CreateUIObject(Defines::NAME_CONTENT, &GetObject());
    const std::vector<engine::Object*> shown = content->Children();  // only examples for designers
    for (engine::Object* child : shown) engine::Destroy(child);
    content_ = dynamic_cast<engine::RectTransform*>(&content->GetTransform());
    content_->SetAnchors({0, 0}, {1, 1});
    content_->SetAnchoredPosition({});
    content_->SetSizeDelta({});

    layoutTool_.Init(this, content_.Get(), content_.Get());
    layoutTool_.isVirtual = false;
    offsetTool_.Init(this, {this, &UPagination::RefreshOffset});
    templateTool_.Init();
    poolTool_.Init(templateTool_.Count());
    onRenderItem.SetListener(this, &UPagination::ShowNumber);
    SetSubBtn(SubBtn());
    SetAddBtn(AddBtn());
}

void UPagination::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    offsetTool_.Enable();
    StartPaging();
    if (HasStarted() && isContentDirty_) RefreshContent();
}

void UPagination::StartInRuntime() {
    UWidget::StartInRuntime();
    FollowTab();
    RefreshContent();
}

void UPagination::OnDisableInRuntime() {
    paging_.Stop();
    UWidget::OnDisableInRuntime();
}

void UPagination::OnWidgetDestroy() {
    offsetTool_.End();
    layoutTool_.End();
    poolTool_.OnDestroy();
    items_.clear();
    UWidget::OnWidgetDestroy();
}

void UPagination::ClearEvent() {
    UWidget::ClearEvent();
    onPageChanged.ClearListener();
}

// --- Pages ---

void UPagination::SetCurrent(int page) {
    page = std::max(std::min(page, CurrentMax()), 0);
    if (std::exchange(current_, page) == page) return;
    TurnTab();
    RefreshContent();
    onPageChanged.Invoke(current_);
}

void UPagination::SetTotalSize(int count) {
    count = std::max(count, 1);
    if (std::exchange(totalSize_, count) == count) return;
    if (current_ < count) RefreshContent();
    else SetCurrent(current_);
}

void UPagination::SetShowSize(int count) { Change(showSize_, std::max(count, 1)); }

void UPagination::SetValueWithParams(int current, int showSize, int totalSize, bool sendCallback) {
    totalSize_ = std::max(totalSize, 1);
    showSize_ = std::max(showSize, 1);
    current_ = std::max(std::min(current, CurrentMax()), 0);
    TurnTab();
    RefreshContent();
    if (sendCallback) onPageChanged.Invoke(current_);
}

// --- Buttons ---

void UPagination::SetSubBtn(UButton* button) { UButton::ListenTo(subBtn_, button, this, &UPagination::OnSubClick); }
void UPagination::SetAddBtn(UButton* button) { UButton::ListenTo(addBtn_, button, this, &UPagination::OnAddClick); }

/// Chooses the pages that have a button: the present page in the middle, except near the first and the last page.
void UPagination::RefreshCurRange() {
    const int count = showAll_ ? totalSize_ : std::min(totalSize_, showSize_);
    curStart_ = std::max(std::min(current_ - (count - 1) / 2, totalSize_ - count), 0);
    curEnd_ = curStart_ + count - 1;
}

void UPagination::RefreshContent() {
    if (!IsActiveAndEnabled() || isShowing_) {
        isContentDirty_ = true;
        return;
    }
    isContentDirty_ = false;
    RefreshArrows();
    if (!templateTool_.IsValid()) return;
    ShowPages();
    SetLayoutDirty();
    FollowTab();
    if (isContentDirty_) RefreshContent();
}

void UPagination::RefreshArrows() {
    if (subBtn_) subBtn_->SetInteractable(current_ > 0);
    if (addBtn_) addBtn_->SetInteractable(current_ < CurrentMax());
}

void UPagination::ShowPages() {
    Mark showing(isShowing_);
    RefreshCurRange();
    // Released from the last to the first, so that each button comes back to the place that it had.
    for (; !items_.empty(); items_.pop_back())
        if (UButton* button = items_.back().Get()) poolTool_.AddToBuffer(0, *button);
    const int end = autoHide_ && totalSize_ <= 1 ? curStart_ - 1 : curEnd_;
    for (int page = curStart_; page <= end; ++page) {
        auto* button = dynamic_cast<UButton*>(poolTool_.GetFromPool(0, *templateTool_.GetItem(0), &content_->GetObject()));
        if (!button) return;
        button->GetObject().MoveToLast();
        items_.emplace_back(button);
        RenderPage(*button, page);
        if (IsTornDown()) return;
    }
    poolTool_.SetToPool();
}

void UPagination::RenderPage(UButton& button, int page) {
    button.buttonType = EButtonType::Default;
    button.SetIsSelected(page == current_);
    button.onClick.SetListener(this, &UPagination::OnItemClick, page);
    onRenderItem.Invoke(&button, page);
}

void UPagination::ShowNumber(UButton* button, int page) {
    if (button->Title()) button->Title()->SetText(std::to_string(page + 1));
}

// --- Layout ---

void UPagination::CalculateLayout() {
    layoutTool_.PrepareLayout();
    layoutTool_.CalculateLayout();
}

void UPagination::SetLayout() {
    layoutTool_.SetLayout();
    if (offsetTool_.enabledOffset) RefreshOffset();
}

void UPagination::RefreshOffset() {
    if (layoutTool_.ValidCacheTrans()) offsetTool_.DoGeneralOffset(items_, 0, *content_, *content_, layoutTool_);
}

void UPagination::OnRectChanged() {
    UWidget::OnRectChanged();
    if (IsActiveAndEnabled() && IsRootLayoutWidget() && layoutTool_.ValidCacheTrans()) SetLayoutDirty();
}

// --- The coupled controller ---

FController* UPagination::TabController() const { return HasStarted() ? FController::Around(*this, tabControllerName_) : nullptr; }

void UPagination::SetTabControllerName(const std::string& name) {
    if (std::exchange(tabControllerName_, name) != name) FollowTab();
}

void UPagination::TurnTab() {
    if (FController* tab = TabController()) tab->TryChangePage(current_, disableAllTweenEffect, true);
}

void UPagination::FollowTab() {
    if (const FController* tab = TabController()) SetCurrent(tab->CurrentPage().pageIndex);
}

void UPagination::OnControllerPageChanged(FController& controller, bool isInstant) {
    UWidget::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == tabControllerName_) FollowTab();
}

// --- Turning pages automatically ---

void UPagination::SetAutoPagination(bool isOn) {
    if (std::exchange(autoPagination_, isOn) != isOn) StartPaging();
}

void UPagination::SetDuration(float seconds) {
    if (!(seconds >= 1) || seconds == duration_) return;
    duration_ = seconds;
    paging_.Stop();
    StartPaging();
}

void UPagination::StartPaging() {
    if (!autoPagination_) paging_.Stop();
    else if (!paging_.IsRunning() && IsActiveAndEnabled()) paging_ = Start(TurnPages());
}

engine::Routine UPagination::TurnPages() {
    while (true) {
        co_await engine::RealSeconds{duration_};
        SetCurrent(current_ < CurrentMax() ? current_ + 1 : 0);
    }
}

}  // namespace Lumora
