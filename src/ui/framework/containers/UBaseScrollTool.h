// What scrolls a container: moves its content inside its view after finger and wheel, lets it coast and spring back, glides to places,
// and tells when motion begins, goes on and ends.
//
// Owned by the container, which hands over its drags and wheel steps and calls `Enable`, `Disable` and `End` with its own life. Works in
// the late pass of the frame service: every frame while anything moves, every fourth one at rest. Times are real: a paused game scrolls.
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
    Clamped,
};
ENUM_NAMES(EMovementType, Elastic, Clamped)

class UBaseScrollTool : public IDragTool {
public:
    static constexpr float StopThreshold = 10;  ///< units a second; what is slower stops

    UBaseScrollTool() = default;
    UBaseScrollTool(const UBaseScrollTool&) = delete;
    UBaseScrollTool& operator=(const UBaseScrollTool&) = delete;

    /// The content is a child of the view.
    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content, engine::Callback<> onSetScrollType);
    virtual void Enable();
    virtual void Disable();
    virtual void End();

    FAction<engine::Vector2> onValueChanged;  ///< the normalised position, in each frame with motion
    FAction<> onScrollEnd;                    ///< once, when it has come to rest and no finger holds it

    // --- What scrolls ---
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
    /// The content is larger than its view.
    virtual bool NeedScrollable() const;

    // --- How ---
    bool scrollDisabled = false;    ///< for the player; what code asks for happens at once
    bool customScrollWheel = false; ///< the container uses the wheel for something else
    float ScrollSensitivity() const { return scrollSensitivity_; }  ///< units for a step of the wheel
    void SetScrollSensitivity(float units) { scrollSensitivity_ = units; }
    EMovementType MovementType() const { return movementType_; }
    void SetMovementType(EMovementType type) { Change(movementType_, type); }
    float Elasticity() const { return elasticity_; }  ///< seconds of every spring
    void SetElasticity(float seconds) { elasticity_ = seconds; }
    bool Inertia() const { return inertia_; }
    void SetInertia(bool isOn) { inertia_ = isOn; }
    float DecelerationRate() const { return decelerationRate_; }  ///< the share of its speed that is left after a second
    void SetDecelerationRate(float rate) { decelerationRate_ = rate; }
    float MaxVelocity() const { return maxVelocity_; }
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    bool DisabledEdgeSnap() const { return disabledEdgeSnap_; }  ///< has no edges
    void SetDisabledEdgeSnap(bool isOn) { Change(disabledEdgeSnap_, isOn); }
    const FMargin& Padding() const { return padding_; }  ///< room beyond the content's edges
    void SetPadding(const FMargin& padding) { Change(padding_, padding); }
    bool DragBubble() const { return dragBubble_; }  ///< passes drags on to the next one around it, too
    void SetDragBubble(bool isOn) { dragBubble_ = isOn; }

    // --- Motion ---
    engine::Vector2 Velocity() const { return velocity_; }
    bool HasVelocity() const;
    bool IsScrolling() const { return isScrolling_; }
    bool IsDragging() const { return isDragging_; }
    bool IsGliding() const { return isSnappingToTarget_; }  ///< to a place where it was sent
    /// Where both are, in the view's space, as of the last update. The content counts as at least as large as the view.
    const engine::Rect& ContentBounds() const { return contentBounds_; }
    const engine::Rect& ViewBounds() const { return viewBounds_; }
    void Stop();
    /// The place of the content; as near as the edges allow.
    void GoToPos(engine::Vector2 position, bool isInstant);
    // From 0 to 1: left to right, bottom to top.
    engine::Vector2 NormalizedPosition() const { return {HorizontalNormalizedPosition(), VerticalNormalizedPosition()}; }
    void SetNormalizedPosition(engine::Vector2 position);
    float HorizontalNormalizedPosition() const { return NormalizedPosition(EAxis::Horizontal); }
    float VerticalNormalizedPosition() const { return NormalizedPosition(EAxis::Vertical); }
    /// What scrollbars call.
    void SetHorizontalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Horizontal); }
    void SetVerticalNormalizedPosition(float value) { SetNormalizedPosition(value, EAxis::Vertical); }
    /// What shows of the content: left, top, right, bottom from its upper left corner.
    engine::Vector4 GetContentViewRange() const;
    /// Only along the axes that scroll.
    void SetContentAnchoredPosition(engine::Vector2 position);
    /// From now on, what is now counts as where it was.
    void UpdatePrevData();
    /// After a layout: content that has become so short that nothing of it shows comes back at once, and any that can't spring back.
    void ReturnToView();

    // --- Around the container's layout ---
    virtual void PrepareLayout() = 0;
    virtual void FinishLayout() = 0;

    // --- From the container's listeners ---
    virtual void OnScroll(FPointerEventData& eventData);
    void OnInitializePotentialDrag(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;

    FIELDS(scrollType_, scrollSensitivity_, movementType_, elasticity_, inertia_, decelerationRate_, maxVelocity_, padding_, dragBubble_,
           customScrollWheel, disabledEdgeSnap_)

protected:
    virtual void OnSetScrollType(EScrollType type, bool isForced) = 0;
    /// Puts the content at the view's upper left corner, as large as the view on axes that don't scroll, and tells the container. False
    /// when nothing changed, or when there is no content yet.
    [[nodiscard]] bool ApplyScrollType(EScrollType type, bool isForced);
    virtual void CancelAutoSnap() { isSnappingToTarget_ = false; }
    virtual void UpdateBounds();
    /// One frame of motion. `offset` would bring the content back between its edges.
    virtual void CalculateScrollPosition(engine::Vector2 offset, float seconds);
    /// What would bring the content back between its edges after a move by `delta`.
    virtual engine::Vector2 CalculateOffset(engine::Vector2 delta) const;
    virtual void OnUpdateScroll() {}  ///< in each frame
    virtual void OnScrollStart() {}
    virtual void OnScrolling(engine::Vector2 offset) {}
    virtual void OnScrollEnd() {}
    /// More work than what the base knows of: not to be left out at rest.
    virtual bool IsMoving() const { return isDragging_ || isScrolling_ || isSnappingToTarget_ || HasVelocity(); }

    void UpdateScroll();
    /// Looks again at what it may leave out at rest.
    void Wake() { hasRested_ = false; }
    /// Asks for the container's layout.
    void OnSetProperty();
    void SetDefaultTick() { tickInterval_ = 0; }
    void SetLazyTick() { tickInterval_ = 3; }
    engine::Vector2 ContentPosition() const;
    /// What is left of the way to `target`, along the axes that scroll. Small rests count as none.
    engine::Vector2 WayTo(engine::Vector2 target) const;
    /// What is left of the way to the place where it glides; zero on an axis that coasts.
    virtual engine::Vector2 CalculateSnapOffset();
    bool IsDrivenBy(const FPointerEventData& eventData) const;
    /// To the next one around it, when drags bubble.
    void PassOnDrag(FPointerEventData& eventData);
    [[nodiscard]] bool ToViewSpace(const FPointerEventData& eventData, engine::Vector2& place) const;

    engine::Ref<engine::RectTransform> content_, viewRect_;
    engine::Ref<UWidget> widget_;
    engine::Callback<> onSetScrollType_;

    EScrollType scrollType_ = EScrollType::None;
    engine::Vector2 velocity_;
    engine::Vector2 targetPos_;
    bool isSnappingToTarget_ = false;
    engine::Rect contentBounds_, viewBounds_;  ///< in the view's space; the content's is never smaller than the view
    engine::Vector2 contentEnd_;               ///< the right and the upper edge of its bounds, unrounded
    engine::Vector2 pointerStart_;             ///< of a drag, in the view's space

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
    /// Nothing moved, and neither view nor content changed since it came to rest: all geometry can be left out.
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
    engine::Vector2 contentStart_;  ///< of the content, when the drag began
    engine::Ref<IBubbleDraggable> draggableParent_;

    engine::Vector2 prevPosition_;
    engine::Rect prevContentBounds_, prevViewBounds_;

    int ticks_ = 0, tickInterval_ = 0;  ///< frames left out, and how many may be

    /// What `IsAtRest` compares.
    struct Seen {
        uint32_t view = 0, content = 0;
        engine::Vector2 viewSize, contentSize;
        bool operator==(const Seen&) const = default;
    };
    Seen Look() const;
    Seen rested_;
    bool hasRested_ = false;
};

}  // namespace Lumora
