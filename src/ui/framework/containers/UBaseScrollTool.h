// The base of the scroll tools. A scroll tool moves a container's content inside its view: with finger and wheel, by coasting and springing back from
// the edges, and by gliding to positions that code asks for. It raises events while the content moves, and when it has come to rest.
//
// Owned by the container, which passes on its drags and wheel steps, and calls `Enable`, `Disable` and `End` when it is enabled, disabled and
// destroyed. Works in the late pass of `UpdateMgr`: in every frame while anything moves, in every fourth one at rest. It uses real time, so that
// lists scroll while the game is paused.
#pragma once

#include <array>

#include "engine/base/Callback.h"
#include "engine/base/Math.h"
#include "engine/canvas/RectTransform.h"
#include "ui/framework/containers/Gliding.h"
#include "ui/framework/containers/IDragTool.h"
#include "ui/framework/core/Alignment.h"
#include "ui/framework/core/FAction.h"
#include "ui/framework/core/FMargin.h"
#include "ui/framework/widgets/IBubbleDraggable.h"

namespace Lumora {

class UWidget;

enum class EScrollType { None = 1, Horizontal = 2, Vertical = 4, Both = 8 };
ENUM_NAMES(EScrollType, None, Horizontal, Vertical, Both)

enum class EMovementType {
    Elastic,  ///< can be pulled past the edges, and springs back
    Clamped,  ///< stops at the edges
};
ENUM_NAMES(EMovementType, Elastic, Clamped)

class UBaseScrollTool : public IDragTool {
public:
    static constexpr float StopThreshold = 10;  ///< units a second; at a lower speed the motion ends

    UBaseScrollTool() = default;
    UBaseScrollTool(const UBaseScrollTool&) = delete;
    UBaseScrollTool& operator=(const UBaseScrollTool&) = delete;

    /// `content` is a child of `view`. `onSetScrollType` is called whenever a scroll type is applied.
    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content, engine::Callback<> onSetScrollType);
    virtual void Enable();
    virtual void Disable();
    virtual void End();

    FAction<engine::Vector2> onValueChanged;  ///< the normalised position, in each frame in which the content moves
    FAction<> onScrollEnd;  ///< once, when the content has come to rest and no finger holds it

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
    /// True if the content is larger than its view, along an axis that scrolls.
    virtual bool NeedScrollable() const;

    // --- Settings ---
    bool scrollDisabled = false;  ///< the player can't scroll, and `GoToPos` jumps instead of gliding
    bool customScrollWheel = false;  ///< the container uses the wheel for something else
    float ScrollSensitivity() const { return scrollSensitivity_; }  ///< units for each step of the wheel
    void SetScrollSensitivity(float units) { scrollSensitivity_ = units; }
    EMovementType MovementType() const { return movementType_; }
    void SetMovementType(EMovementType type) { Change(movementType_, type); }
    float Elasticity() const { return elasticity_; }  ///< about how long a spring or a glide takes, in seconds
    void SetElasticity(float seconds) { elasticity_ = seconds; }
    bool Inertia() const { return inertia_; }
    void SetInertia(bool isOn) { inertia_ = isOn; }
    float DecelerationRate() const { return decelerationRate_; }  ///< the share of its speed that is left after a second
    void SetDecelerationRate(float rate) { decelerationRate_ = rate; }
    float MaxVelocity() const { return maxVelocity_; }  ///< units a second, at the end of a drag
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    bool DisabledEdgeSnap() const { return disabledEdgeSnap_; }  ///< the content can be scrolled past its edges, and stays there
    void SetDisabledEdgeSnap(bool isOn) { Change(disabledEdgeSnap_, isOn); }
    const FMargin& Padding() const { return padding_; }  ///< how far past its edges the content can be scrolled
    void SetPadding(const FMargin& padding) { Change(padding_, padding); }
    bool DragBubble() const { return dragBubble_; }  ///< drags also go to the nearest widget above that takes drags
    void SetDragBubble(bool isOn) { dragBubble_ = isOn; }

    // --- Motion ---
    engine::Vector2 Velocity() const { return velocity_; }
    bool HasVelocity() const;
    bool IsScrolling() const { return isScrolling_; }
    bool IsDragging() const { return isDragging_; }
    bool IsGliding() const { return isSnappingToTarget_; }  ///< on its way to a position that `GoToPos` was given
    /// The rectangles of content and view in the view's local space, as of the last update. Smaller content counts as large as the view.
    const engine::Rect& ContentBounds() const { return contentBounds_; }
    const engine::Rect& ViewBounds() const { return viewBounds_; }
    void Stop();
    /// Brings the content to an anchored position, or as near to it as its edges allow.
    void GoToPos(engine::Vector2 position, bool isInstant);
    // The normalised position is 0 at the left and at the bottom of the content, 1 at the right and at the top.
    engine::Vector2 NormalizedPosition() const { return {HorizontalNormalizedPosition(), VerticalNormalizedPosition()}; }
    void SetNormalizedPosition(engine::Vector2 position);
    float HorizontalNormalizedPosition() const { return NormalizedPosition(EAxis::Horizontal); }
    float VerticalNormalizedPosition() const { return NormalizedPosition(EAxis::Vertical); }
    /// Called by scrollbars.
    void SetHorizontalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Horizontal); }
    void SetVerticalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Vertical); }
    /// Returns the part of the content that is in view: left, top, right and bottom, from the content's upper left corner.
    engine::Vector4 GetContentViewRange() const;
    /// Moves the content at once, also past its edges, but only along the axes that scroll.
    void SetContentAnchoredPosition(engine::Vector2 position);
    /// Takes the present place and bounds as those of the last frame, so that the change so far doesn't count as motion.
    void UpdatePrevData();
    /// Called after a layout. Moves the content back between its edges at once if nothing of it is in view, or if it can't spring back because
    /// scrolling is disabled.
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

    FIELDS(scrollType_, scrollSensitivity_, movementType_, elasticity_, inertia_, decelerationRate_, maxVelocity_, padding_, dragBubble_,
           customScrollWheel, disabledEdgeSnap_)

protected:
    virtual void OnSetScrollType(EScrollType type, bool isForced) = 0;
    /// Puts the content at the view's upper left corner, as large as the view on axes that don't scroll, and tells the container. False if nothing
    /// has changed, or if there is no content yet.
    [[nodiscard]] bool ApplyScrollType(EScrollType type, bool isForced);
    virtual void CancelAutoSnap() { isSnappingToTarget_ = false; }
    virtual void UpdateBounds();
    /// Moves the content by one frame of springing, gliding or coasting. `offset`: the move that would bring it back between its edges.
    virtual void CalculateScrollPosition(engine::Vector2 offset, float seconds);
    /// Returns the move that would bring the content back between its edges after a move by `delta`; 0 if it is between them.
    virtual engine::Vector2 CalculateOffset(engine::Vector2 delta) const;
    virtual void OnUpdateScroll() {}  ///< in each frame, also at rest
    virtual void OnScrollStart() {}
    virtual void OnScrolling(engine::Vector2 offset) {}
    virtual void OnScrollEnd() {}
    /// True if the content moves or is held. Derived classes add motion of their own, so that it isn't taken for rest.
    virtual bool IsMoving() const { return isDragging_ || isScrolling_ || isSnappingToTarget_ || HasVelocity(); }

    void UpdateScroll();
    /// The next update runs in full, even if the content seems to be at rest.
    void Wake() { hasRested_ = false; }
    /// Asks for the container's layout.
    void OnSetProperty();
    void SetDefaultTick() { tickInterval_ = 0; }  ///< an update in every frame
    void SetLazyTick() { tickInterval_ = 3; }  ///< an update in every fourth frame
    engine::Vector2 ContentPosition() const;
    /// Returns the way from the content's position to `target`, along the axes that scroll. Tiny distances count as 0.
    engine::Vector2 WayTo(engine::Vector2 target) const;
    /// Returns the way that is left to the position to which the content glides; 0 on an axis without one.
    virtual engine::Vector2 CalculateSnapOffset();
    /// True if this pointer can scroll the content now.
    bool IsDrivenBy(const FPointerEventData& eventData) const;
    /// With `DragBubble`, passes the drag to the widget above that takes drags.
    void PassOnDrag(FPointerEventData& eventData);
    [[nodiscard]] bool ToViewSpace(const FPointerEventData& eventData, engine::Vector2& place) const;

    engine::Ref<engine::RectTransform> content_, viewRect_;
    engine::Ref<UWidget> widget_;
    engine::Callback<> onSetScrollType_;

    EScrollType scrollType_ = EScrollType::None;
    engine::Vector2 velocity_;
    engine::Vector2 targetPos_;
    bool isSnappingToTarget_ = false;
    engine::Rect contentBounds_, viewBounds_;  ///< see `ContentBounds`
    engine::Vector2 contentEnd_;  ///< right and upper edge of `contentBounds_`, exact: position + size would be rounded
    engine::Vector2 pointerStart_;  ///< where the pointer was when the drag began, in the view's space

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
    /// True if nothing has moved, and neither view nor content has changed, since the content came to rest: then the update has nothing to do.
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

    engine::Vector2 prevPosition_;
    engine::Rect prevContentBounds_, prevViewBounds_;

    int ticks_ = 0, tickInterval_ = 0;  ///< frames skipped since the last update, and how many to skip between two

    /// What `IsAtRest` compares.
    struct Seen {
        uint32_t view = 0, content = 0;
        engine::Vector2 viewSize, contentSize;
        bool operator==(const Seen&) const = default;
    };
    Seen Look() const;
    Seen rested_;  ///< as it was when the content came to rest
    bool hasRested_ = false;
};

}  // namespace Lumora
