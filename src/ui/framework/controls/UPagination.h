// A row of buttons, one for each page around the present one, with an arrow at each end if wanted.
//
//     { "UPagination": { "totalSize": 6, "subBtn": "Previous", "addBtn": "Next", "templateTool": { "rawItems": [ "ui/dot" ] },
//                        "layoutTool": { "horizontalAlignment": "Center", "colSpacing": 12 } } }
//
// Containers that scroll in pages tell it where they are and follow its taps. It may mirror a controller of the component around it, and
// turn its pages by itself.
#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "ui/framework/containers/IOffsetable.h"
#include "ui/framework/containers/IPagination.h"
#include "ui/framework/containers/UOffsetTool.h"
#include "ui/framework/containers/UPoolTool.h"
#include "ui/framework/containers/USLayoutTool.h"
#include "ui/framework/containers/UTemplateTool.h"
#include "ui/framework/core/CanvasUpdateMgr.h"
#include "ui/framework/core/Defines.h"
#include "ui/framework/widgets/UWidget.h"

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
    /// All at once. Both sizes are at least 1.
    void SetValueWithParams(int current, int showSize, int totalSize, bool sendCallback);
    FAction<int> onPageChanged;
    FAction<int>& PageChanged() override { return onPageChanged; }

    // --- Which of them have a button ---
    int ShowSize() const { return showSize_; }  ///< so many at most
    void SetShowSize(int count);
    bool ShowAll() const { return showAll_; }
    void SetShowAll(bool isOn) { Change(showAll_, isOn); }
    bool AutoHide() const { return autoHide_; }  ///< a single page has none
    void SetAutoHide(bool isOn) { Change(autoHide_, isOn); }
    int CurStart() const { return curStart_; }
    int CurEnd() const { return curEnd_; }
    /// A button has begun to stand for a page. Until somebody else listens, it shows the page's number.
    FAction<UButton*, int> onRenderItem;

    // --- Arrows ---
    UButton* SubBtn() const { return subBtn_.Get(); }
    void SetSubBtn(UButton* button);
    UButton* AddBtn() const { return addBtn_.Get(); }
    void SetAddBtn(UButton* button);

    // --- By itself ---
    bool AutoPagination() const { return autoPagination_; }
    void SetAutoPagination(bool isOn);
    float Duration() const { return duration_; }  ///< seconds for each page, whatever the game's time does
    void SetDuration(float seconds);              ///< at least 1

    // --- The controller that goes with it ---
    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    FController* TabController() const;  ///< null when the component around it has none of this name

    // --- Layout: one line ---
    int RowCount() const override { return 1; }
    void SetRowCount(int) override {}
    int ColCount() const override { return 1; }
    void SetColCount(int) override {}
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

    // --- Coming and going ---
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
    bool isContentDirty_ = false;  ///< to be shown anew once it is on, or once the showing that runs has ended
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
