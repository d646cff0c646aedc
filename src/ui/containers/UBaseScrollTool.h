// The base of the scroll tools. A scroll tool moves a container's content inside its view. The content follows finger and wheel, slides on after a
// swipe, springs back from its edges, and glides to positions that code asks for. The tool raises events while the content moves, and when it has
// come to rest.
//
// Owned by the container, which passes on its drags and wheel steps, and calls `Enable`, `Disable` and `End` when it is enabled, disabled and
// destroyed. Works in the late updates of `UpdateMgr`: in every frame while anything moves, in every fourth one at rest. It uses unscaled time, so
// that lists scroll while the game is paused.
#pragma once

#include <array>

#include "engine/base/Callback.h"
#include "engine/base/Math.h"
#include "engine/canvas/RectTransform.h"
#include "ui/containers/Gliding.h"
#include "ui/containers/IDragTool.h"
#include "ui/core/Alignment.h"
#include "ui/core/FAction.h"
#include "ui/core/FMargin.h"
#include "ui/widgets/IBubbleDraggable.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

class UWidget;

enum class EScrollType { None = 1, Horizontal = 2, Vertical = 4, Both = 8 };
ENUM_NAMES(EScrollType, None, Horizontal, Vertical, Both)

enum class EMovementType {
    Elastic,  ///< content can be pulled past its edges, and springs back
    Clamped,  ///< content stops at its edges
};
ENUM_NAMES(EMovementType, Elastic, Clamped)

class UBaseScrollTool : public IDragTool {
public:
    static constexpr float StopThreshold = 10;  ///< in units a second; content that gets slower than this stops

    UBaseScrollTool() = default;
    UBaseScrollTool(const UBaseScrollTool&) = delete;
    UBaseScrollTool& operator=(const UBaseScrollTool&) = delete;

    /// Call it first. The tool will scroll `content` within `view`, its parent. `onSetScrollType` is called whenever a scroll type is applied.
    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content, engine::Callback<> onSetScrollType);
    virtual void Enable();
    virtual void Disable();
    virtual void End();

    FAction<engine::Vector2> onValueChanged;  ///< raised with `NormalizedPosition` in each frame in which the content moves
    FAction<> onScrollEnd;  ///< raised once, when the content has come to rest and the player doesn't drag it

    // --- Content and view ---
    engine::RectTransform* Content() const { return content_.Get(); }
    engine::RectTransform* ViewRect() const { return viewRect_.Get(); }
    UWidget* Widget() const { return widget_.Get(); }
    bool IsValid() const;
    EScrollType ScrollType() const { return scrollType_; }
    void SetScrollType(EScrollType type) { OnSetScrollType(type, false); }
    bool IsScrollable() const { return scrollType_ != EScrollType::None; }
    bool IsHorizontal() const { return scrollType_ == EScrollType::Horizontal || scrollType_ == EScrollType::Both; }
    bool IsVertical() const { return scrollType_ == EScrollType::Vertical || scrollType_ == EScrollType::Both; }
    bool IsSingleScroll() const { return scrollType_ == EScrollType::Horizontal || scrollType_ == EScrollType::Vertical; }
    EAxis MainAxis() const { return IsVertical() ? EAxis::Vertical : EAxis::Horizontal; }
    /// True if the content is larger than its view along an axis on which it can scroll.
    virtual bool NeedScrollable() const;

    // --- Settings ---
    bool scrollDisabled = false;  ///< true: finger and wheel don't scroll, and `GoToPos` jumps instead of gliding
    bool customScrollWheel = false;  ///< true: the wheel doesn't scroll, since the container uses it for something else
    /// How far one step of the mouse wheel scrolls, in units. With `Inertia`, the step sets the content in motion instead, and the content moves
    /// farther.
    float ScrollSensitivity() const { return scrollSensitivity_; }
    void SetScrollSensitivity(float units) { scrollSensitivity_ = units; }
    EMovementType MovementType() const { return movementType_; }
    void SetMovementType(EMovementType type) { Change(movementType_, type); }
    /// Seconds in which the content covers about 60 % of its way when it glides to a target or springs back from beyond its edges.
    float Elasticity() const { return elasticity_; }
    void SetElasticity(float seconds) { elasticity_ = seconds; }
    bool Inertia() const { return inertia_; }
    void SetInertia(bool isOn) { inertia_ = isOn; }
    float DecelerationRate() const { return decelerationRate_; }  ///< the fraction of its speed that content keeps after sliding on for one second
    void SetDecelerationRate(float rate) { decelerationRate_ = rate; }
    float MaxVelocity() const { return maxVelocity_; }  ///< maximum speed, in units a second, that a drag can give to the content
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    /// True: the content's edges don't limit scrolling, and content that was scrolled past them doesn't spring back.
    bool DisabledEdgeSnap() const { return disabledEdgeSnap_; }
    void SetDisabledEdgeSnap(bool isOn) { Change(disabledEdgeSnap_, isOn); }
    const FMargin& Padding() const { return padding_; }  ///< how far past each of its edges the content can be scrolled, in units
    void SetPadding(const FMargin& padding) { Change(padding_, padding); }
    /// True: drags are also passed to the nearest ancestor that takes drags, such as an outer list.
    bool DragBubble() const { return dragBubble_; }
    void SetDragBubble(bool isOn) { dragBubble_ = isOn; }

    // --- Motion ---
    engine::Vector2 Velocity() const { return velocity_; }
    bool HasVelocity() const;
    bool IsScrolling() const { return isScrolling_; }
    bool IsDragging() const { return isDragging_; }
    bool IsGliding() const { return isSnappingToTarget_; }  ///< true while the content glides to the position that `GoToPos` was given
    /// The content's rectangle in the view's local space, as of the last update. Content that is smaller than the view counts as large as the view.
    const engine::Rect& ContentBounds() const { return contentBounds_; }
    const engine::Rect& ViewBounds() const { return viewBounds_; }  ///< the view's rectangle in its own local space, as of the last update
    void Stop();
    /// Moves the content to an anchored position, or as near to it as the content's edges allow. `isInstant`: jumps there instead of gliding.
    void GoToPos(engine::Vector2 position, bool isInstant);
    /// Returns how far the content is scrolled: x from 0 (left end in view) to 1 (right end), y from 0 (bottom) to 1 (top). Content that is pulled
    /// past its edges gives values below 0 or above 1.
    engine::Vector2 NormalizedPosition() const { return {HorizontalNormalizedPosition(), VerticalNormalizedPosition()}; }
    void SetNormalizedPosition(engine::Vector2 position);
    float HorizontalNormalizedPosition() const { return NormalizedPosition(EAxis::Horizontal); }
    float VerticalNormalizedPosition() const { return NormalizedPosition(EAxis::Vertical); }
    /// Scrolls horizontally; `value` is 0 for the left end of the content, 1 for the right end. Scrollbars call it.
    void SetHorizontalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Horizontal); }
    /// Scrolls vertically; `value` is 0 for the bottom of the content, 1 for the top. Scrollbars call it.
    void SetVerticalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Vertical); }
    /// Returns which part of the content is in view: its left, top, right and bottom edge, as distances from the content's upper left corner.
    engine::Vector4 GetContentViewRange() const;
    /// Moves the content immediately, even past its edges, but only along the axes on which it can scroll.
    void SetContentAnchoredPosition(engine::Vector2 position);
    /// Stores the present position and bounds, with which the next frame compares. Changes made before this call then don't count as scrolling.
    void UpdatePrevData();
    /// Called after a layout that may have left the content beyond its edges. Usually it then springs back. If it is completely out of view, or if
    /// `scrollDisabled` prevents springing, this function moves it back immediately.
    void ReturnToView();

    // --- Called before and after the container's layout ---
    virtual void PrepareLayout() = 0;
    virtual void FinishLayout() = 0;

    // --- Called by the container's event listeners ---
    virtual void OnScroll(FPointerEventData& eventData);
    void OnInitializePotentialDrag(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;

    /// Reports settings that are wrong or have no effect, such as a scrollbar for an axis that doesn't scroll. Called by the container.
    virtual void FindMistakes(const ICheckedWidget::Report& report) const {}
    FIELDS(scrollType_, scrollSensitivity_, movementType_, elasticity_, inertia_, decelerationRate_, maxVelocity_, padding_, dragBubble_,
           customScrollWheel, disabledEdgeSnap_)

protected:
    virtual void OnSetScrollType(EScrollType type, bool isForced) = 0;
    /// Applies a scroll type: moves the content to the view's upper left corner, and informs the container. An unchanged type is applied again only
    /// if `isForced`. Returns whether the type was applied.
    [[nodiscard]] bool ApplyScrollType(EScrollType type, bool isForced);
    virtual void CancelAutoSnap() { isSnappingToTarget_ = false; }
    virtual void UpdateBounds();
    /// Moves the content by one frame, unless the player drags it: to the target of `GoToPos`, back from beyond an edge, or on after a swipe.
    /// `offset`: the way back if the content is beyond an edge, otherwise 0.
    virtual void CalculateScrollPosition(engine::Vector2 offset, float seconds);
    /// Returns what has to be added to a move by `delta`, so that the content stops at its edge and doesn't go beyond it. 0 if `delta` doesn't lead
    /// that far.
    virtual engine::Vector2 CalculateOffset(engine::Vector2 delta) const;
    virtual void OnUpdateScroll() {}  ///< called in each frame, even if nothing moves
    virtual void OnScrollStart() {}
    virtual void OnScrolling(engine::Vector2 offset) {}
    virtual void OnScrollEnd() {}
    /// True if the content moves or the player drags it. Derived classes add their own kinds of motion, such as gliding to a page.
    virtual bool IsMoving() const { return isDragging_ || isScrolling_ || isSnappingToTarget_ || HasVelocity(); }

    void UpdateScroll();
    /// Makes the next update compute the content's motion, which is skipped while the content is at rest.
    void Wake() { hasRested_ = false; }
    /// Requests a new layout of the container, after a setting has changed.
    void OnSetProperty();
    void SetDefaultTick() { tickInterval_ = 0; }  ///< from now on updates in every frame
    void SetLazyTick() { tickInterval_ = 3; }  ///< from now on updates only in every fourth frame, to save time at rest
    engine::Vector2 ContentPosition() const;
    /// Returns the way from the content's position to `target`; 0 along axes that don't scroll. Tiny distances count as 0, too.
    engine::Vector2 WayTo(engine::Vector2 target) const;
    /// Returns the remaining distance to the target of `GoToPos`; 0 if the content isn't gliding to one. Drops the target on arrival.
    virtual engine::Vector2 CalculateSnapOffset();
    /// True if the pointer of this event is allowed to scroll the content now.
    bool IsDrivenBy(const FPointerEventData& eventData) const;
    /// If `DragBubble` is on, passes the drag on to the nearest ancestor that takes drags, such as an outer list.
    void PassOnDrag(FPointerEventData& eventData);
    void EndParentDrag(FPointerEventData& eventData);  ///< ends the drag of `draggableParent_`, if it takes part in the player's drag
    [[nodiscard]] bool ToViewSpace(const FPointerEventData& eventData, engine::Vector2& place) const;

    engine::Ref<engine::RectTransform> content_, viewRect_;
    engine::Ref<UWidget> widget_;
    engine::Callback<> onSetScrollType_;

    EScrollType scrollType_ = EScrollType::None;
    engine::Vector2 velocity_;
    engine::Vector2 targetPos_;
    bool isSnappingToTarget_ = false;
    engine::Rect contentBounds_, viewBounds_;  ///< content and view, in the view's local space; smaller content counts as large as the view
    engine::Vector2 contentEnd_;  ///< right and upper edge of `contentBounds_`; stored, because position + size would be rounded
    engine::Vector2 pointerStart_;  ///< where the pointer was when the drag began, in the view's local space

private:
    template <class T>
    void Change(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        Wake();
    }
    void SetNormalizedPosition(float value, EAxis axis);
    float NormalizedPosition(EAxis axis) const;
    void EstimateVelocity(float seconds);
    /// True if the content has come to rest, and neither content nor view has changed since. An update can then be skipped.
    bool IsAtRest() const;

    float scrollSensitivity_ = 10;
    EMovementType movementType_ = EMovementType::Elastic;
    float elasticity_ = 0.1f;
    bool inertia_ = true;
    float decelerationRate_ = 0.135f;
    float maxVelocity_ = 1000;
    FMargin padding_;
    bool dragBubble_ = false;
    bool disabledEdgeSnap_ = false;

    engine::Callback<> updateScroll_;
    bool isScrolling_ = false;
    bool isDragging_ = false;
    engine::Vector2 contentStart_;  ///< the content's position when the drag began
    engine::Ref<IBubbleDraggable> draggableParent_;
    bool isParentDragged_ = false;  ///< true while the player's drag is also passed on to `draggableParent_`

    engine::Vector2 prevPosition_;
    engine::Rect prevContentBounds_, prevViewBounds_;

    int ticks_ = 0, tickInterval_ = 0;  ///< `ticks_`: frames skipped since the last update. `tickInterval_`: how many to skip between two updates

    /// A state of content and view. `IsAtRest` compares two of them to find out whether something has changed.
    struct Seen {
        uint32_t view = 0, content = 0;
        engine::Vector2 viewSize, contentSize;
        bool operator==(const Seen&) const = default;
    };
    Seen Look() const;
    Seen rested_;  ///< the state of content and view when the content came to rest
    bool hasRested_ = false;
};

}  // namespace Lumora
