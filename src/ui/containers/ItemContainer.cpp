#include "ui/containers/ItemContainer.h"

#include "engine/scene/Scene.h"
#include "ui/core/Defines.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"

namespace Lumora {

namespace {

engine::RectTransform& MakeRect(const char* name, engine::Object& parent) {
    return dynamic_cast<engine::RectTransform&>(Utils::CreateUIObject(name, &parent).GetTransform());
}

}  // namespace

// --- Its life ---

void ItemContainer::OnInit() {
    UWidget::OnInit();
    templateTool_.Init();
    MakeView();
    poolTool_.Init(SourceCount());
    poolTool_.onGetFromPool.AddListener({this, &ItemContainer::OnItemTaken});
    poolTool_.onSetToPool.AddListener({this, [this](int, UWidget* item) { OnItemPooled(*item); }});
    maskTool_.Init(this, view_.Get());
    scroll_.Init(this, view_.Get(), content_.Get(), {this, &ItemContainer::OnSetScrollType});
    layout_.Init(this, view_.Get(), content_.Get());
    offsetTool_.Init(this, {this, &ItemContainer::RefreshOffset});
    parentPopupTool_.widget = this;
    DecideMode();
    scroll_.onValueChanged.AddListener({this, [this](Vector2) { OnScrolled(); }});
    UIConfig::onLanguageChanged.Add(this, &ItemContainer::OnLanguageChanged);
    OnContainerInit();
}

void ItemContainer::OnItemTaken(int, UWidget* item) { item->SetBindingLayoutWidget(this); }

/// Makes view and content. Objects that the container's template has inside its view are only examples for designers, and are removed.
void ItemContainer::MakeView() {
    engine::Object* view = GetObject().FindChild(Defines::NAME_VIEW);
    view_ = view ? dynamic_cast<engine::RectTransform*>(&view->GetTransform()) : &MakeRect(Defines::NAME_VIEW, GetObject());
    const std::vector<engine::Object*> shown = view_->GetObject().Children();
    for (engine::Object* child : shown) engine::Destroy(child);
    view_->SetAnchors({0, 0}, {1, 1});
    view_->SetAnchoredPosition({});
    view_->SetSizeDelta({});

    content_ = &MakeRect(Defines::NAME_CONTENT, view_->GetObject());
    content_->SetPivot({0, 1});
    content_->SetAnchors({0, 1}, {0, 1});
    content_->SetAnchoredPosition({});
    content_->SetSize(RectSize());
    knownSize_ = RectSize();
}

void ItemContainer::DecideMode() {
    isVirtual_ = forceVirtual_ || (enabledVirtual_ && scroll_.IsSingleScroll() && maskTool_.MaskType() != EMaskType::None);
    layout_.isVirtual = isVirtual_;
    layout_.virtualSetSize = offsetTool_.enabledOffset;
    layout_.onGetVirtualSize = [this](int index, int axis, float crossSize) { return VirtualSize(index, axis, crossSize); };
}

void ItemContainer::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    // Records are measured at the container's width. The layout around the container sets it later in this frame, so the refresh waits for the next.
    isWaiting_ = dataDirty_ && isVirtual_ && enabledDynamicVirtual_;
    if (isWaiting_) later_ = Start(NextFrame(&ItemContainer::ProcessDirty));
    else ProcessDirty();
}

engine::Routine ItemContainer::NextFrame(void (ItemContainer::*step)()) {
    co_await engine::NextFrame();
    (this->*step)();
}

void ItemContainer::ProcessDirty() {
    isWaiting_ = false;
    if (dataDirty_) RefreshList();
    GoWhereAsked();
    scroll_.Enable();
    offsetTool_.Enable();
}

void ItemContainer::OnDisableInRuntime() {
    if (later_.IsRunning()) dataDirty_ = true;
    later_.Stop();
    isWaiting_ = false;
    scroll_.Disable();
    UWidget::OnDisableInRuntime();
}

void ItemContainer::OnWidgetDestroy() {
    scroll_.End();
    offsetTool_.End();
    maskTool_.End();
    layout_.End();
    poolTool_.OnDestroy();
    items_.clear();
    UWidget::OnWidgetDestroy();
}

void ItemContainer::ClearEvent() {
    UWidget::ClearEvent();
    for (auto* drags : {&onInitDrag, &onBeginDrag, &onDrag, &onEndDrag}) drags->ClearListener();
}

void ItemContainer::FindMistakes(const Report& report) const {
    templateTool_.FindMistakes(report);
    maskTool_.FindMistakes(report);
    scroll_.FindMistakes(report);
}

// --- Showing records ---

void ItemContainer::RefreshList() {
    if (!IsReady()) {
        dataDirty_ = true;
        return;
    }
    if (isShowing_) {  // the refresh was asked for by a listener that is just filling an item
        if (!later_.IsRunning()) later_ = Start(NextFrame(&ItemContainer::RefreshList));
        return;
    }
    dataDirty_ = false;
    hasReportedTemplate_ = false;
    BeforeRefresh();
    if (!CanShow()) return;
    if (isVirtual_) RebuildWindow();
    else ShowAll();
    CanvasUpdateMgr::ForceRebuildLayoutImmediate(this);
    AfterRefresh();
    AfterFullRefresh();
}

void ItemContainer::RefreshElement(int index) {
    const bool isMeasured = isVirtual_ && enabledDynamicVirtual_;
    if (const std::optional<int> place = LayoutIndexOf(index); place && isMeasured) ForgetSize(*place);
    if (!IsReady()) {
        dataDirty_ = true;
        return;
    }
    if (isMeasured && isShowing_) return RefreshList();  // which waits for the next frame
    if (!CanShow()) return;
    BeforeRefresh();
    for (size_t i = 0; i < items_.size(); ++i)
        if (DataIndexOf(first_ + static_cast<int>(i)) == index) Redraw(i);
    if (isMeasured) CanvasUpdateMgr::ForceRebuildLayoutImmediate(this);
    else if (isVirtual_ && templateTool_.Count() > 1) SetLayoutDirty();  // the record may have got a template of another size
    AfterRefresh();
}

}  // namespace Lumora
