// The base of all controls that a player presses, hovers over, selects or reaches with keys.
//
// A control is in one of the states normal, pressed, highlight, focus and disabled. Its `FController` "button" shows them: the template says how the
// control looks in each state. In a state that the template leaves out, the control keeps the looks that it had before.
#pragma once

#include <string>
#include <vector>

#include "ui/controls/UComponent.h"
#include "ui/core/FNavigation.h"
#include "ui/core/UIConfig.h"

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
    /// Returns the name of the control's present state, such as "normal", "pressed" or "disabled". For a selected button, the name begins with "s_".
    FText TargetState() { return OnUpdateState(); }

    /// Raised at a click. Buttons also raise it when a key activates them; the event's `isValid` is then false.
    FAction<UContent*, FPointerEventData&> onClick;
    FAction<UContent*, FPointerEventData&> onInvalidClick;  ///< raised at a click while the control isn't interactable
    FAction<UContent*, FPointerEventData&> onPress, onRelease, onHover, onUnhover;
    FAction<UContent*> onFocus, onBlur;
    FAction<UContent*, FAxisEventData&> onMove;
    /// Only for buttons. True: the callbacks in `UIConfig::buttonCallbackEvents`, which all buttons share, are invoked for this one, too.
    bool useGlobalEvents = true;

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
    /// Sets how arrow keys find the next control, and removes all neighbours that were set explicitly.
    void ResetNavigation(FNavigation::EMode mode) { navigation_ = {mode, {}, {}, {}, {}}; }
    bool IsNavigable() const;
    /// Changes the control's value as the arrow key of this direction does; no-op for controls without a value.
    virtual void Move(EMoveDirection) {}
    /// Returns the control that gets the focus when the player presses the left arrow key; null if there is none.
    virtual UContent* FindSelectableOnLeft() { return FindNeighbour(EMoveDirection::Left); }
    virtual UContent* FindSelectableOnRight() { return FindNeighbour(EMoveDirection::Right); }
    virtual UContent* FindSelectableOnUp() { return FindNeighbour(EMoveDirection::Up); }
    virtual UContent* FindSelectableOnDown() { return FindNeighbour(EMoveDirection::Down); }
    UContent* FindSelectable(EMoveDirection direction);
    /// Returns the control that lies in this direction: near, and as straight ahead as possible. Only positions count, not the neighbours that were
    /// set explicitly for arrow keys. `direction` is in world space. Null if there is none.
    UContent* FindSelectable(Vector3 direction) const;
    /// Returns all controls of the program that are active, whether interactable or not, in no particular order. The list is a copy, so a loop over
    /// it may make new controls.
    static std::vector<UContent*> AllSelectables();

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
    /// Called when the pointer goes down on a control whose value follows the pointer. By default the drag then begins with the very first movement,
    /// without a threshold.
    virtual void OnFollowInit(FPointerEventData& eventData) { eventData.SetUseDragThreshold(false); }
    virtual void OnFollowBegin(FPointerEventData&) {}
    virtual void OnFollow(FPointerEventData&) {}
    virtual void OnFollowEnd(FPointerEventData&) {}

    virtual void OnNonInteractable();
    virtual FText OnUpdateState();
    /// Makes the control unpressed, unhovered and unfocused, without an animation.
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
    /// Shows whether the control is pressed, hovered or focused, with an animation. No-op if the control is disabled or not interactable.
    void EvaluateAndTransitionToState();
    void DoStateTransition(FText state, bool isInstant);
    void TryFocus(FPointerEventData& eventData);
    void TellOfClick(FPointerEventData& eventData);
    virtual void ExplainInvalidClick() {}  ///< called when the player clicks a control that isn't interactable, before its callbacks for that
    void TryPlayClickSound() { PlaySound(enabledClickSound, clickSoundUrl, &UIConfig::clickSoundUrl); }
    /// Plays the sound at the URL `own` or, if that is empty, the one that `UIConfig` has in the field `configured`. No-op if `isOn` is false, or
    /// while `disableAllTweenEffect` is set.
    void PlaySound(bool isOn, const std::string& own, std::string UIConfig::* configured) const;
    static bool ShowsHover();  ///< false if `UIConfig::interactivePlatform` is `Mobile`: fingers don't hover

private:
    /// Animates scale and opacity to the values for the present state: pressed, hovered or neither. No-op if the control never changes them.
    void DoFadeTween();
    void ClearFadeTween();
    UContent* FindNeighbour(EMoveDirection direction);

    Ref<ClickEventListener> clickEventListener_;
    int selectableIndex_ = -1;  ///< index of the control in `AllSelectables`; -1 while the control is inactive

    bool interactable_ = true;
    bool isPointerInside_ = false, isPointerDown_ = false, isFocus_ = false;
    float pressScaleValue_ = 1, pressAlphaValue_ = 1, hoverScaleValue_ = 1, hoverAlphaValue_ = 1;
    FNavigation navigation_;
};

}  // namespace Lumora
