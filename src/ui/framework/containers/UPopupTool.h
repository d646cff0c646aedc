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
    AutoVertical = 1,  ///< above or below the widget, towards the middle of the screen
    AutoHorizontal = 2,  ///< to its left or right, towards the middle of the screen
    Up = 4,
    Down = 8,
    Left = 16,
    Right = 32,
    FixedCenter = 64,  ///< in the middle of the canvas
    FixedFill = 128,   ///< over the whole canvas
};
ENUM_NAMES(EPopupDirection, AutoVertical, AutoHorizontal, Up, Down, Left, Right, FixedCenter, FixedFill)

/// The settings of a popup, from the widget's template. Changes count from the next opening on.
struct FPopupSetting {
    FWidgetTemplate popupTemplate;
    EPopupDirection popupDirection = EPopupDirection::AutoVertical;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;  ///< of a popup above or below; `Fill`: as wide as the widget
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;         ///< of a popup to the left or right; `Fill`: as high as it
    int padding = 0;                       ///< between widget and popup, in units
    float popupSize = 0;                   ///< in the direction away from the widget; 0: the template's size
    bool blockRaycast = false;             ///< touches beside the popup reach nothing else
    bool forceStayHierarchy = false;       ///< stays a child of the widget: moves with it, and masks cut it off
    bool enabledConstrainToScreen = true;
    bool enabledAutoClose = true;          ///< a touch outside of the popup closes it
    bool includeSelf = true;               ///< a touch on the widget doesn't close it
    FIELDS(popupTemplate, popupDirection, horizontalAlignment, verticalAlignment, padding, popupSize, blockRaycast, forceStayHierarchy,
           enabledConstrainToScreen, enabledAutoClose, includeSelf)
};

class UPopupTool final : public engine::Handled {
public:
    UPopupTool(UWidget& widget, FPopupSetting& setting) : widget_(&widget), setting_(setting) {}
    ~UPopupTool() override;

    FWidgetTemplate defaultTemplate;           ///< when there is no other
    const UParentPopupTool* parentPopupTool = nullptr;  ///< for an item: that of its container, which outlives it; else null
    std::function<bool(engine::Vector2)> validateTouch;  ///< asked before a touch closes the popup; false: it stays open

    FAction<UComponent*> onRenderPopup;  ///< a new popup, to be filled
    FAction<bool> onPopup;               ///< true: opened; false: closed

    // --- Templates by url. `then` is called when loading has ended; at once if the url is the present one ---
    using Callback = std::function<void()>;
    void SetUrl(const std::string& url, Callback then = nullptr) { own_.Load(*this, url, std::move(then)); }
    const std::string& Url() const { return own_.url; }
    /// Sets a template for the next opening only.
    void SetDisposableUrl(const std::string& url, Callback then = nullptr) { disposable_.Load(*this, url, std::move(then)); }
    void SetPopupTemplate(const FWidgetTemplate& popupTemplate);

    /// Opens a new popup. One that is open is replaced, without an opening animation. Opens nothing without a template, or while one is being loaded.
    void OpenPopup();
    void ClosePopup(bool isForced);  ///< forced: at once, without an animation
    bool IsOpen() const { return isOpen_; }
    /// True if the open popup was made from the template for one opening.
    bool IsDisposableOpen() const { return isDisposableOpen_; }
    UComponent* PopupInstance() const { return popup_.Get(); }  ///< also while it closes; null if there is none

    /// For drop-downs: returns the part "List" of a new popup, set up for choosing a record. Null if the popup has none.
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
    bool isDisposableArmed_ = false, isDisposableOpen_ = false;  ///< the next popup, the open popup is made from `disposableTemplate_`
    bool isOpen_ = false, isClosing_ = false;
    int64_t frameOfOpening_ = -1;
    engine::Ref<UComponent> popup_;
    engine::Ref<URayBox> blocker_;
};

}  // namespace Lumora
