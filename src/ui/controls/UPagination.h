// A page indicator: a row of buttons, one for each page around the current one. It can have two more buttons for the previous and the next page.
//
//     { "UPagination": { "totalSize": 6, "subBtn": "Previous", "addBtn": "Next", "templateTool": { "rawItems": [ "ui/dot" ] },
//                        "layoutTool": { "horizontalAlignment": "Center", "colSpacing": 12 } } }
//
// A container that scrolls in pages tells the indicator its current page, and scrolls when the indicator's page changes. The indicator may also be
// coupled with an `FController` of the component around it. A timer can turn the pages (`AutoPagination`).
#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "ui/containers/IOffsetable.h"
#include "ui/containers/IPagination.h"
#include "ui/containers/UOffsetTool.h"
#include "ui/containers/UPoolTool.h"
#include "ui/containers/USLayoutTool.h"
#include "ui/containers/UTemplateTool.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/Defines.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UButton;
class UContent;
class FPointerEventData;

class UPagination final : public UWidget, public ILayoutWidget, public IPagination, public IOffsetable {
public:
    // --- Pages, from 0 ---
    int Current() const override { return current_; }
    void SetCurrent(int page) override;
    int CurrentMax() const { return totalSize_ - 1; }
    int TotalSize() const { return totalSize_; }
    void SetTotalSize(int count) override;
    /// Sets the current page, the maximum number of buttons (`showSize`) and the number of pages (`totalSize`) together. Both numbers are raised to
    /// at least 1.
    void SetValueWithParams(int current, int showSize, int totalSize, bool sendCallback);
    FAction<int> onPageChanged;
    FAction<int>& PageChanged() override { return onPageChanged; }

    // --- Which pages have a button ---
    int ShowSize() const { return showSize_; }  ///< maximum number of buttons, unless `ShowAll`; they stand for the pages around the current one
    void SetShowSize(int count);
    bool ShowAll() const { return showAll_; }
    void SetShowAll(bool isOn) { Change(showAll_, isOn); }
    bool AutoHide() const { return autoHide_; }  ///< true: a single page gets no button; the two arrows stay
    void SetAutoHide(bool isOn) { Change(autoHide_, isOn); }
    int CurStart() const { return curStart_; }  ///< the first page that has a button
    int CurEnd() const { return curEnd_; }  ///< the last page that has a button
    /// Raised for each button whenever the row of buttons is refreshed, with the index of the button's page. By default the button then shows the
    /// page's number; `SetListener` replaces that.
    FAction<UButton*, int> onRenderItem;

    // --- Arrows ---
    UButton* SubBtn() const { return subBtn_.Get(); }
    void SetSubBtn(UButton* button);
    UButton* AddBtn() const { return addBtn_.Get(); }
    void SetAddBtn(UButton* button);

    // --- Turning pages automatically ---
    bool AutoPagination() const { return autoPagination_; }
    void SetAutoPagination(bool isOn);
    float Duration() const { return duration_; }  ///< seconds for which `AutoPagination` shows each page, in real time
    void SetDuration(float seconds);  ///< sets for how long `AutoPagination` shows each page; no-op for less than 1 second

    // --- An `FController` whose state is coupled with the current page ---
    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    /// Returns the `FController` that is coupled with the indicator: turning to another page changes its state, and the other way round. Null if
    /// there is none, or if the indicator hasn't started yet; when it starts, it takes the page of the controller.
    FController* TabController() const;

    // --- Layout: one line ---
    int RowSpacing() const override { return layoutTool_.RowSpacing(); }
    void SetRowSpacing(int spacing) override { layoutTool_.SetRowSpacing(spacing); }
    int ColSpacing() const override { return layoutTool_.ColSpacing(); }
    void SetColSpacing(int spacing) override { layoutTool_.SetColSpacing(spacing); }
    bool FlipHorizontal() const override { return layoutTool_.FlipHorizontal(); }
    void SetFlipHorizontal(bool isFlipped) override { layoutTool_.SetFlipHorizontal(isFlipped); }
    bool FlipVertical() const override { return layoutTool_.FlipVertical(); }
    void SetFlipVertical(bool isFlipped) override { layoutTool_.SetFlipVertical(isFlipped); }
    void CalculateLayout() override;
    void SetLayout() override;
    float GetPreferredWidth(float) override { return layoutTool_.PreferredSize().x; }
    float GetPreferredHeight(float) override { return layoutTool_.PreferredSize().y; }
    void OnRectChanged() override;

    // --- Start and end animations of the buttons: see UOffsetTool.h ---
    bool OffsetPlayAutomatically() const override { return offsetTool_.playAutomatically; }
    void SetOffsetPlayAutomatically(bool isOn) override { offsetTool_.playAutomatically = isOn; }
    void PlayStartOffsetAnim(float delay) override { offsetTool_.PlayStartAnim(delay); }
    void PlayEndOffsetAnim(float delay) override { offsetTool_.PlayEndAnim(delay); }
    void PlayBaseOffsetAnim(float target, float delay, bool isInstant) override { offsetTool_.PlayBaseAnim(target, delay, isInstant); }

    FIELDS_AND(UWidget, subBtn_, addBtn_, current_, showSize_, totalSize_, showAll_, autoHide_, autoPagination_, duration_, poolTool_, templateTool_,
               layoutTool_, offsetTool_, tabControllerName_)

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

private:
    template <class T>
    void Change(T& setting, const T& value) {
        if (std::exchange(setting, value) != value) RefreshContent();
    }
    void OnSubClick(UContent*, FPointerEventData&) { SetCurrent(current_ - 1); }
    void OnAddClick(UContent*, FPointerEventData&) { SetCurrent(current_ + 1); }
    void OnItemClick(UContent*, FPointerEventData&, int page) { SetCurrent(page); }

    void RefreshContent();
    void RefreshArrows();
    void RefreshCurRange();
    void ShowPages();
    void RenderPage(UButton& button, int page);
    void ShowNumber(UButton* button, int page);
    void RefreshOffset();

    void TurnTab();
    void FollowTab();
    void StartPaging();
    engine::Routine TurnPages();

    Ref<UButton> subBtn_, addBtn_;
    Ref<engine::RectTransform> content_;
    int current_ = 0, showSize_ = 5, totalSize_ = 10;
    bool showAll_ = false, autoHide_ = false;
    int curStart_ = 0, curEnd_ = 0;
    std::vector<Ref<UButton>> items_;
    bool isContentDirty_ = false;  ///< the buttons have to be refreshed once the widget is enabled, or once the refresh that is running has ended
    bool isShowing_ = false;

    bool autoPagination_ = false;
    float duration_ = 2;
    engine::RoutineHandle paging_;

    UPoolTool poolTool_;
    UTemplateTool templateTool_;
    USLayoutTool layoutTool_;
    UOffsetTool offsetTool_;
    std::string tabControllerName_ = Defines::EMPTY;
};

}  // namespace Lumora
