// Opens a popup beside a widget, or fixed on the screen, and closes it again: tooltips, drop-downs, filters.
//
//     UPopupTool popup(*this, popupSetting);                         // both live as long as the widget
//     popup.onRenderPopup.SetListener(this, &USelector::FillPopup);  // a new popup: fill it
//     popup.OpenPopup();
//
// The popup is a copy of a template: of the one for this opening only (`SetDisposableUrl`), else of the tool's own, else of `defaultTemplate`. Its
// controller "direction" turns to the page of the side on which the popup opens. If it has clips whose names end in "open_down", "close_down" and so
// on, they animate it; otherwise it fades.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/framework/containers/UParentPopupTool.h"
#include "ui/framework/core/FAction.h"
#include "ui/framework/core/FWidgetTemplate.h"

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

/// Where a popup opens and how it closes, as set in the template of the widget that opens it. Changes take effect at the next opening.
struct FPopupSetting {
    FWidgetTemplate popupTemplate;
    EPopupDirection popupDirection = EPopupDirection::AutoVertical;
    /// How a popup above or below the widget is aligned with it; `Fill`: it is as wide as the widget.
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    /// How a popup to the left or right of the widget is aligned with it; `Fill`: it is as high as the widget.
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    int padding = 0;  ///< distance between widget and popup, in units
    float popupSize = 0;  ///< size of the popup in the direction in which it opens, in units; 0: the template's size
    bool blockRaycast = false;  ///< true: while the popup is open, touches outside of it reach no other widget
    /// True: the popup stays a child of the widget, so that it moves with the widget, and masks around the widget clip it.
    bool forceStayHierarchy = false;
    bool enabledConstrainToScreen = true;
    bool enabledAutoClose = true;  ///< true: a touch outside of the popup closes it
    bool includeSelf = true;  ///< true: a touch on the widget that opened the popup doesn't close it
    FIELDS(popupTemplate, popupDirection, horizontalAlignment, verticalAlignment, padding, popupSize, blockRaycast, forceStayHierarchy,
           enabledConstrainToScreen, enabledAutoClose, includeSelf)
};

class UPopupTool final : public engine::Handled {
public:
    UPopupTool(UWidget& widget, FPopupSetting& setting) : widget_(&widget), setting_(setting) {}
    ~UPopupTool() override;

    FWidgetTemplate defaultTemplate;  ///< the popup's template if no other was set
    /// The setting by which a container places the popups of its items; the container outlives this tool. Null if the widget is no item of a
    /// container.
    const UParentPopupTool* parentPopupTool = nullptr;
    std::function<bool(engine::Vector2)> validateTouch;  ///< asked before a touch at this place closes the popup; false: it stays open

    FAction<UComponent*> onRenderPopup;  ///< raised with each newly made popup, for the listener to fill it
    FAction<bool> onPopup;  ///< raised with true when the popup has opened, with false when it closes

    // --- Templates by url. `then` is called when the template is loaded; at once if the url hasn't changed ---
    using Callback = std::function<void()>;
    void SetUrl(const std::string& url, Callback then = nullptr) { own_.Load(*this, url, std::move(then)); }
    const std::string& Url() const { return own_.url; }
    /// Sets a template that is used for the next opening only. `then` is called when it is loaded.
    void SetDisposableUrl(const std::string& url, Callback then = nullptr) { disposable_.Load(*this, url, std::move(then)); }
    void SetPopupTemplate(const FWidgetTemplate& popupTemplate);

    /// Opens a new popup, which replaces one that is open already. Does nothing if there is no template, or while a template is being loaded.
    void OpenPopup();
    void ClosePopup(bool isForced);  ///< `isForced`: closes the popup at once, without its closing animation
    bool IsOpen() const { return isOpen_; }
    /// True if the open popup was made from the template that `SetDisposableUrl` has set for one opening.
    bool IsDisposableOpen() const { return isDisposableOpen_; }
    UComponent* PopupInstance() const { return popup_.Get(); }  ///< the popup, also while its closing animation plays; null if there is none

    /// For drop-downs: returns the list with the name "List" in a new popup, and sets it up so that the player can choose a record. Null if there is
    /// no such list.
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
    /// `isDisposableArmed_`: the next popup will be a copy of `disposableTemplate_`. `isDisposableOpen_`: the open popup is one.
    bool isDisposableArmed_ = false, isDisposableOpen_ = false;
    bool isOpen_ = false, isClosing_ = false;
    int64_t frameOfOpening_ = -1;
    engine::Ref<UComponent> popup_;
    engine::Ref<URayBox> blocker_;
};

}  // namespace Lumora
