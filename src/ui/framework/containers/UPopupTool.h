// Opens a popup beside a widget, or fixed on the screen, and closes it again: tooltips, drop-downs, filters.
//
//     UPopupTool popup(*this, popupSetting);                         // both live as long as the widget
//     popup.onRenderPopup.SetListener(this, &USelector::FillPopup);  // a new popup: fill it
//     popup.OpenPopup();
//
// The popup is a copy of a template: of one for this time, of the tool's own, or of the default one. A page of its controller "direction"
// tells where it stands, and its clips whose names end in "open_down" or "close_down" move it; without them it fades.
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
    AutoVertical = 1,  ///< towards the middle of the screen
    AutoHorizontal = 2,
    Up = 4,
    Down = 8,
    Left = 16,
    Right = 32,
    FixedCenter = 64,  ///< in the middle of the canvas
    FixedFill = 128,   ///< over all of it
};
ENUM_NAMES(EPopupDirection, AutoVertical, AutoHorizontal, Up, Down, Left, Right, FixedCenter, FixedFill)

/// What templates say. Changes count from the next opening on.
struct FPopupSetting {
    FWidgetTemplate popupTemplate;
    EPopupDirection popupDirection = EPopupDirection::AutoVertical;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;  ///< above and below; `Fill`: as wide as the widget
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;         ///< at its sides
    int padding = 0;                       ///< between widget and popup
    float popupSize = 0;                   ///< away from the widget; 0: the template's
    bool blockRaycast = false;             ///< touches beside it reach nothing
    bool forceStayHierarchy = false;       ///< stays below the widget, and moves with it
    bool enabledConstrainToScreen = true;
    bool enabledAutoClose = true;          ///< a touch elsewhere closes it,
    bool includeSelf = true;               ///< but not one on the widget
    FIELDS(popupTemplate, popupDirection, horizontalAlignment, verticalAlignment, padding, popupSize, blockRaycast, forceStayHierarchy,
           enabledConstrainToScreen, enabledAutoClose, includeSelf)
};

class UPopupTool final : public engine::Handled {
public:
    UPopupTool(UWidget& widget, FPopupSetting& setting) : widget_(&widget), setting_(setting) {}
    ~UPopupTool() override;

    FWidgetTemplate defaultTemplate;           ///< when there is no other
    const UParentPopupTool* parentPopupTool = nullptr;  ///< the container's, which outlives its items
    std::function<bool(engine::Vector2)> validateTouch;  ///< false: this touch closes nothing

    FAction<UComponent*> onRenderPopup;  ///< a new popup, to be filled
    FAction<bool> onPopup;               ///< opened or closed

    // --- Templates by address. The callback comes when the template is there; at once for the address that it has ---
    using Callback = std::function<void()>;
    void SetUrl(const std::string& url, Callback then = nullptr) { own_.Load(*this, url, std::move(then)); }
    const std::string& Url() const { return own_.url; }
    /// For the next opening only.
    void SetDisposableUrl(const std::string& url, Callback then = nullptr) { disposable_.Load(*this, url, std::move(then)); }
    void SetPopupTemplate(const FWidgetTemplate& popupTemplate);

    /// Anew, if one is open, and then as its opening animation leaves it. Does nothing without a template, or while one is being loaded.
    void OpenPopup();
    void ClosePopup(bool isForced);
    bool IsOpen() const { return isOpen_; }
    /// It was made from the template for one opening.
    bool IsDisposableOpen() const { return isDisposableOpen_; }
    UComponent* PopupInstance() const { return popup_.Get(); }  ///< also while it closes

    /// For drop-downs: the part "List" of a new popup, to choose a record from. Null without one.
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
    bool TryClip(const char* word, Callback then);
    void SetOpen(bool isOpen);
    void Clear(bool isForced);
    void DestroyPopup();
    void OnFrame();
    void OnResolutionChanged() { ClosePopup(true); }

    engine::Ref<UWidget> widget_;
    FPopupSetting& setting_;
    Source own_{"PopupTemplate", false, {}}, disposable_{"PopupDisposableTemplate", true, {}};
    FWidgetTemplate disposableTemplate_;
    bool isDisposableArmed_ = false, isDisposableOpen_ = false;
    bool isOpen_ = false, isClosing_ = false;
    int64_t frameOfOpening_ = -1;
    engine::Ref<UComponent> popup_;
    engine::Ref<URayBox> blocker_;
};

}  // namespace Lumora
