// Opens a popup beside a widget, or fixed on the screen, and closes it again: tooltips, drop-downs, filters.
//
//     UPopupTool popup(*this, popupSetting);                         // both are members of the widget
//     popup.onRenderPopup.SetListener(this, &USelector::FillPopup);  // a new popup: fill it
//     popup.OpenPopup();
//
// The popup is a copy of a template: the one that `SetDisposableUrl` has loaded for this opening, else `FPopupSetting::popupTemplate`, else
// `defaultTemplate`. If the popup has clips whose names end in "open_down", "close_down" and so on, they animate it; otherwise it fades.
//
// The popup can look different on each side of the widget: the popup's `FController` "direction" gets the state "up", "down", "left" or "right", or
// "none" if the popup is fixed on the screen. If `Fill` stretches the popup, the state stays as in the template.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/containers/UParentPopupTool.h"
#include "ui/core/FAction.h"
#include "ui/core/FWidgetTemplate.h"

namespace Lumora {

class UList;
class URayBox;
enum class EGroupType;

enum class EPopupDirection {
    AutoVertical = 1,  ///< the popup opens above or below the widget, towards the middle of the screen
    AutoHorizontal = 2,  ///< the popup opens to the left or right of the widget, towards the middle of the screen
    Up = 4,
    Down = 8,
    Left = 16,
    Right = 32,
    FixedCenter = 64,  ///< the popup opens in the middle of the canvas
    FixedFill = 128,  ///< the popup covers the whole canvas
};
ENUM_NAMES(EPopupDirection, AutoVertical, AutoHorizontal, Up, Down, Left, Right, FixedCenter, FixedFill)

/// Where a popup opens and how it closes, as set in the template of the widget that opens it. Changes of `enabledAutoClose` and `includeSelf` also
/// affect an open popup, all others only the next one.
struct FPopupSetting {
    FWidgetTemplate popupTemplate;
    EPopupDirection popupDirection = EPopupDirection::AutoVertical;
    /// How a popup above or below the widget is aligned with it; `Fill`: the popup is as wide as the widget.
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    /// How a popup to the left or right of the widget is aligned with it; `Fill`: the popup is as high as the widget.
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    int padding = 0;  ///< distance between widget and popup, in units
    float popupSize = 0;  ///< size of the popup in the direction in which it opens, in units; 0: the template's size
    bool blockRaycast = false;  ///< true: while the popup is open, touches outside of it don't reach the widgets that are drawn below it
    /// True: a popup beside the widget moves, scales and fades with the widget. False: it doesn't, because it becomes a child of the canvas. With the
    /// alignment `Fill`, the popup always moves with the widget.
    bool forceStayHierarchy = false;
    bool enabledConstrainToScreen = true;
    /// True: a touch, a click or the mouse wheel outside of popup and widget closes the popup (on the widget: see `includeSelf`). A popup from
    /// `SetDisposableUrl` always closes like that.
    bool enabledAutoClose = true;
    bool includeSelf = true;  ///< true: a touch on the widget that opened the popup doesn't close it
    FIELDS(popupTemplate, popupDirection, horizontalAlignment, verticalAlignment, padding, popupSize, blockRaycast, forceStayHierarchy,
           enabledConstrainToScreen, enabledAutoClose, includeSelf)
};

class UPopupTool final : public engine::Handled {
public:
    UPopupTool(UWidget& widget, FPopupSetting& setting) : widget_(&widget), setting_(setting) {}
    ~UPopupTool() override;

    FWidgetTemplate defaultTemplate;  ///< the popup's template if no other was set
    /// If the widget is an item of a container: the container's rule for where the popups of its items open. Null for other widgets. Has to outlive
    /// this tool.
    const UParentPopupTool* parentPopupTool = nullptr;
    std::function<bool(engine::Vector2)> validateTouch;  ///< called with the position of a touch that may close the popup; false: it stays open

    FAction<UComponent*> onRenderPopup;  ///< raised with each newly made popup, for the listener to fill it
    FAction<bool> onPopup;  ///< raised with true when the popup begins to open, with false when it begins to close

    // --- Templates by URL. `then` is called when loading has ended, even if it failed; immediately if nothing has to be loaded ---
    using Callback = std::function<void()>;
    void SetUrl(const std::string& url, Callback then = nullptr) { own_.Load(*this, url, std::move(then)); }
    const std::string& Url() const { return own_.url; }
    /// Loads a template that is used for the next opening only. `then` is called when loading has ended, even if it failed.
    void SetDisposableUrl(const std::string& url, Callback then = nullptr) { disposable_.Load(*this, url, std::move(then)); }
    void SetPopupTemplate(const FWidgetTemplate& popupTemplate);

    /// Closes the popup if it is open, and opens a new one. No popup opens if there is no template, or while a template is being loaded.
    void OpenPopup();
    void ClosePopup(bool isForced);  ///< `isForced`: destroys the popup immediately, without its closing animation
    bool IsOpen() const { return isOpen_; }
    /// True if a popup is open whose template came from `SetDisposableUrl`.
    bool IsDisposableOpen() const { return isDisposableOpen_; }
    UComponent* PopupInstance() const { return popup_.Get(); }  ///< the popup, also while its closing animation plays; null if there is none

    /// Sets up the list named "List" in `popup`, and returns it; null if there is no such list. `choice`: whether the player can select no record,
    /// one or several. `cancelSupport`: a press on the selected record deselects it.
    static UList* ListOf(const UComponent& popup, EGroupType choice, bool cancelSupport = false);

private:
    struct Source {
        const char* name;
        bool isDisposable;
        std::string url;
        bool isLoading = false;
        void Load(UPopupTool& tool, const std::string& newUrl, Callback then);
        void Take(UPopupTool& tool, const std::string& newUrl, const FWidgetTemplate& loaded);
    };

    bool CreatePopup();
    FWidgetTemplate NextTemplate();
    bool IsPlacedByParent() const { return parentPopupTool && parentPopupTool->active; }
    void Place(UComponent& popup);
    void PlaceBeside(UComponent& popup, EDirection side);
    void MoveBelowCanvas(UComponent& popup, int ownerOrder);
    void BlockRaycasts(UComponent& popup);
    EPopupDirection ActualDirection() const;
    void Animate(const char* word, float opacity, Callback then);
    const engine::ClipPlayer::State* FindClip(const char* word) const;
    bool TryPlayClip(const char* word, Callback then);
    void SetOpen(bool isOpen);
    void Clear(bool isForced);
    void DestroyPopup();
    void OnFrame();
    void OnResolutionChanged() { ClosePopup(true); }

    engine::Ref<UWidget> widget_;
    FPopupSetting& setting_;
    Source own_{"PopupTemplate", false, {}}, disposable_{"PopupDisposableTemplate", true, {}};
    FWidgetTemplate disposableTemplate_;
    /// `isDisposableArmed_`: the next popup will be a copy of `disposableTemplate_`. `isDisposableOpen_`: the open popup is such a copy.
    bool isDisposableArmed_ = false, isDisposableOpen_ = false;
    bool isOpen_ = false, isClosing_ = false;
    int64_t frameOfOpening_ = -1;
    engine::Ref<UComponent> popup_;
    engine::Ref<URayBox> blocker_;
};

}  // namespace Lumora
