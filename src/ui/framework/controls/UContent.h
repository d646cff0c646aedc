// The base of all controls that a player presses, hovers, selects or moves to with keys.
//
// What happens to it shows as a page of its controller "button": normal, pressed, highlight, focus, disabled. A template gives each page
// its looks; a page that it leaves out keeps those of the page before.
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
    // --- Whether it reacts ---
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool isInteractable);
    bool IsPointerInside() const { return isPointerInside_; }
    bool IsPointerDown() const { return isPointerDown_; }
    bool IsFocus() const { return isFocus_; }
    /// The page that its present state calls for.
    FText TargetState() { return OnUpdateState(); }

    FAction<UContent*, FPointerEventData&> onClick;         ///< keys send an empty event
    FAction<UContent*, FPointerEventData&> onInvalidClick;  ///< while it doesn't react
    FAction<UContent*, FPointerEventData&> onPress, onRelease, onHover, onUnhover;
    FAction<UContent*> onFocus, onBlur;
    FAction<UContent*, FAxisEventData&> onMove;
    bool useGlobalEvents = true;  ///< the configured callbacks for buttons apply to it

    // --- Sounds. One without a name of its own is the configured one ---
    bool enabledClickSound = false, enabledPressSound = false, enabledHoverSound = false;
    std::string clickSoundUrl, pressSoundUrl, hoverSoundUrl;

    // --- Scale and opacity while it is pressed or hovered, as factors from 0.5 to 1.5; 1: unchanged ---
    float PressScaleValue() const { return pressScaleValue_; }
    float PressAlphaValue() const { return pressAlphaValue_; }
    float HoverScaleValue() const { return hoverScaleValue_; }
    float HoverAlphaValue() const { return hoverAlphaValue_; }
    void SetPressScaleValue(float factor);
    void SetPressAlphaValue(float factor);
    void SetHoverScaleValue(float factor);
    void SetHoverAlphaValue(float factor);

    // --- Selection, and moving it with keys or a pad ---
    void Focus();
    void UnFocus();
    static void GlobalUnFocus();
    const FNavigation& Navigation() const { return navigation_; }
    void SetNavigation(const FNavigation& navigation);
    /// Without neighbours.
    void ResetNavigation(FNavigation::EMode mode) { navigation_ = {mode, {}, {}, {}, {}}; }
    bool IsNavigable() const;
    /// A step by code.
    virtual void Move(EMoveDirection) {}
    /// Where a move in this direction leads; null: nowhere.
    virtual UContent* FindSelectableOnLeft() { return FindNeighbour(EMoveDirection::Left); }
    virtual UContent* FindSelectableOnRight() { return FindNeighbour(EMoveDirection::Right); }
    virtual UContent* FindSelectableOnUp() { return FindNeighbour(EMoveDirection::Up); }
    virtual UContent* FindSelectableOnDown() { return FindNeighbour(EMoveDirection::Down); }
    UContent* FindSelectable(EMoveDirection direction);
    /// The control nearest in this direction of the world.
    UContent* FindSelectable(Vector3 direction) const;
    /// All that are enabled.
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

    // --- Controls whose value follows the pointer: bars, text fields. Where the whole widget can be dragged, that comes first ---
    virtual bool FollowsPointer() const { return false; }
    /// At the press. By default the very first movement counts.
    virtual void OnFollowInit(FPointerEventData& eventData) { eventData.SetUseDragThreshold(false); }
    virtual void OnFollowBegin(FPointerEventData&) {}
    virtual void OnFollow(FPointerEventData&) {}
    virtual void OnFollowEnd(FPointerEventData&) {}

    virtual void OnNonInteractable();
    virtual FText OnUpdateState();
    /// Forgets pointer and selection, at once.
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
    /// Unless it is switched off: its own, or the configured one.
    void PlaySound(bool isOn, const std::string& own, std::string UIConfig::* configured) const;
    static bool ShowsHover();  ///< the player has a pointer that can rest

private:
    /// A factor of its scale or opacity, as its press and hover ask for; nothing is animated while both are 1.
    void DoFadeTween();
    void ClearFadeTween();
    UContent* FindNeighbour(EMoveDirection direction);

    Ref<ClickEventListener> clickEventListener_;
    int selectableIndex_ = -1;  ///< among all that are enabled

    bool interactable_ = true;
    bool isPointerInside_ = false, isPointerDown_ = false, isFocus_ = false;
    float pressScaleValue_ = 1, pressAlphaValue_ = 1, hoverScaleValue_ = 1, hoverAlphaValue_ = 1;
    FNavigation navigation_;
};

}  // namespace Lumora
