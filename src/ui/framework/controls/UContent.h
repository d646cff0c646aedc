// The base of all controls that a player presses, hovers, selects or reaches with keys.
//
// A page of the control's controller "button" shows its state: normal, pressed, highlight, focus, disabled. A template gives each page its looks; if
// it leaves out a page, the looks of the page before remain.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/controls/UComponent.h"
#include "ui/framework/core/FNavigation.h"
#include "ui/framework/core/UIConfig.h"

namespace Lumora {

class ClickEventListener;

class UContent : public UComponent {
public:
    // --- State and events ---
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool isInteractable);
    bool IsPointerInside() const { return isPointerInside_; }
    bool IsPointerDown() const { return isPointerDown_; }
    bool IsFocus() const { return isFocus_; }
    /// Returns the page for the present state.
    FText TargetState() { return OnUpdateState(); }

    FAction<UContent*, FPointerEventData&> onClick;         ///< after a click by key, the event's `isValid` is false
    FAction<UContent*, FPointerEventData&> onInvalidClick;  ///< a click while the control isn't interactable
    FAction<UContent*, FPointerEventData&> onPress, onRelease, onHover, onUnhover;
    FAction<UContent*> onFocus, onBlur;
    FAction<UContent*, FAxisEventData&> onMove;
    bool useGlobalEvents = true;  ///< `UIConfig::buttonCallbackEvents` apply to the control, too

    // --- Sounds. An empty url stands for the sound of `UIConfig` ---
    bool enabledClickSound = false, enabledPressSound = false, enabledHoverSound = false;
    std::string clickSoundUrl, pressSoundUrl, hoverSoundUrl;

    // --- Scale and opacity while the control is pressed or hovered, as factors from 0.5 to 1.5; 1: unchanged ---
    float PressScaleValue() const { return pressScaleValue_; }
    float PressAlphaValue() const { return pressAlphaValue_; }
    float HoverScaleValue() const { return hoverScaleValue_; }
    float HoverAlphaValue() const { return hoverAlphaValue_; }
    void SetPressScaleValue(float factor);
    void SetPressAlphaValue(float factor);
    void SetHoverScaleValue(float factor);
    void SetHoverAlphaValue(float factor);

    // --- Focus, and moving it with keys or a gamepad ---
    void Focus();
    void UnFocus();
    static void GlobalUnFocus();
    const FNavigation& Navigation() const { return navigation_; }
    void SetNavigation(const FNavigation& navigation);
    /// Sets the mode, and removes all explicit neighbours.
    void ResetNavigation(FNavigation::EMode mode) { navigation_ = {mode, {}, {}, {}, {}}; }
    bool IsNavigable() const;
    /// Changes the control's value as a direction key does; no-op for controls without a value.
    virtual void Move(EMoveDirection) {}
    /// Returns the control that a move in this direction gives the focus to; null if there is none.
    virtual UContent* FindSelectableOnLeft() { return FindNeighbour(EMoveDirection::Left); }
    virtual UContent* FindSelectableOnRight() { return FindNeighbour(EMoveDirection::Right); }
    virtual UContent* FindSelectableOnUp() { return FindNeighbour(EMoveDirection::Up); }
    virtual UContent* FindSelectableOnDown() { return FindNeighbour(EMoveDirection::Down); }
    UContent* FindSelectable(EMoveDirection direction);
    /// Returns the nearest control in a direction of world space; null if there is none.
    UContent* FindSelectable(Vector3 direction) const;
    /// All enabled controls, in no particular order.
    static const std::vector<UContent*>& AllSelectables();

    void SetActiveQuickly(bool isShown) override;
    void SetActiveFastest(bool isShown) override;
    void OnAnimationWrote() override;

    FIELDS_AND(UComponent, interactable_, enabledClickSound, clickSoundUrl, enabledPressSound, pressSoundUrl, enabledHoverSound, hoverSoundUrl,
               pressScaleValue_, pressAlphaValue_, hoverScaleValue_, hoverAlphaValue_, useGlobalEvents, navigation_)

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnDisableInRuntime() override;
    void ClearEvent() override;
    void OnSetDraggable(bool isForced) override;
    void OnWidgetInitDrag(FPointerEventData& eventData) override;
    void OnWidgetBeginDrag(FPointerEventData& eventData) override;
    void OnWidgetDrag(FPointerEventData& eventData) override;
    void OnWidgetEndDrag(FPointerEventData& eventData) override;

    // --- For controls whose value follows the pointer, such as bars and text fields. Not used while the control itself is draggable ---
    virtual bool FollowsPointer() const { return false; }
    /// Called at the press. By default the drag begins with the very first movement, without a threshold.
    virtual void OnFollowInit(FPointerEventData& eventData) { eventData.SetUseDragThreshold(false); }
    virtual void OnFollowBegin(FPointerEventData&) {}
    virtual void OnFollow(FPointerEventData&) {}
    virtual void OnFollowEnd(FPointerEventData&) {}

    virtual void OnNonInteractable();
    virtual FText OnUpdateState();
    /// Resets pointer state and focus, without an animation.
    virtual void InstantClearState();
    virtual void OnHover(FPointerEventData& eventData);
    virtual void OnUnhover(FPointerEventData& eventData);
    virtual void OnMove(FAxisEventData& eventData);
    virtual void OnPress(FPointerEventData& eventData);
    virtual void OnRelease(FPointerEventData& eventData);
    virtual void OnClick(FPointerEventData& eventData);
    virtual void OnSelect(FBaseEventData& eventData);
    virtual void OnDeselect(FBaseEventData& eventData);
    virtual void OnUpdateSelected(FBaseEventData&) {}

    ClickEventListener& Clicks() const { return *clickEventListener_; }
    bool Reacts() const { return interactable_ && IsActiveAndEnabled(); }
    bool ReactsTo(const FPointerEventData& eventData) const { return Reacts() && eventData.Button() == EInputButton::Left; }
    /// Shows the page of its present state.
    void EvaluateAndTransitionToState();
    void DoStateTransition(FText state, bool isInstant);
    void TryFocus(FPointerEventData& eventData);
    void TellOfClick(FPointerEventData& eventData);
    void TryPlayClickSound() { PlaySound(enabledClickSound, clickSoundUrl, &UIConfig::clickSoundUrl); }
    /// Plays a sound if `isOn`: `own`, or the one of `UIConfig` if that is empty.
    void PlaySound(bool isOn, const std::string& own, std::string UIConfig::* configured) const;
    static bool ShowsHover();  ///< false on phones, which have no resting pointer

private:
    /// Animates scale and opacity to the factors of the present state: pressed, hovered or neither. Does nothing if they are all 1.
    void DoFadeTween();
    void ClearFadeTween();
    UContent* FindNeighbour(EMoveDirection direction);

    Ref<ClickEventListener> clickEventListener_;
    int selectableIndex_ = -1;  ///< in `AllSelectables`; -1 while the control is disabled

    bool interactable_ = true;
    bool isPointerInside_ = false, isPointerDown_ = false, isFocus_ = false;
    float pressScaleValue_ = 1, pressAlphaValue_ = 1, hoverScaleValue_ = 1, hoverAlphaValue_ = 1;
    FNavigation navigation_;
};

}  // namespace Lumora
