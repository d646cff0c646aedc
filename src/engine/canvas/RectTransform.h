// The transform of an object on a canvas: a rectangle that is anchored to its parent's rectangle.
//
// Size = (anchorMax - anchorMin) x parent size + size delta.
// Position of the pivot, from the parent's lower left corner = parent size x (anchorMin + (anchorMax - anchorMin) x pivot) + anchored position.
// Every setter immediately updates the object and all its descendants, so all values can be read right after a write.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"

namespace engine {

class Camera;
class Canvas;
class Component;

enum class RectEdge { Left, Right, Top, Bottom };

class RectTransform final : public Transform {
public:
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    Vector2 Pivot() const { return pivot; }
    Vector3 AnchoredPosition() const { return position; }
    Vector2 SizeDelta() const { return size; }
    // Setting the anchors or the pivot keeps the anchored position and the size delta, so the rectangle itself may move and change its size.
    void SetAnchors(Vector2 low, Vector2 high);
    void SetPivot(Vector2 newPivot);
    void SetAnchoredPosition(const Vector3& newPosition);
    void SetSizeDelta(Vector2 delta);
    /// Gives the rectangle this size in units by changing its size delta. The anchors stay.
    void SetSize(Vector2 newSize);
    void SetWidth(float width) { SetSize({width, rect_.height}); }
    void SetHeight(float height) { SetSize({rect_.width, height}); }
    /// Attaches the rectangle to an edge of its parent, at the distance `inset` from it, with the size `newSize` along that axis. Sets both
    /// anchors of the axis to the edge.
    void SetInsetAndSize(RectEdge edge, float inset, float newSize);
    /// Swaps width and height, and x and y of the pivot, for example to turn a horizontal bar upright. This rectangle's anchors and anchored position
    /// stay. For all descendants, swaps x and y of the anchors, the pivot, the size delta and the anchored position.
    void SwapAxes();

    /// Returns the rectangle in the object's local space, whose origin is the pivot.
    const Rect& GetRect() const { return rect_; }
    /// Returns the rectangle's corners in the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    void SetLocalPosition(const Vector3& localPosition) override;

    /// Returns the nearest canvas on this object or one of its ancestors; null if there is none. If that canvas is nested, another one may draw it:
    /// see `Canvas::Drawer`.
    Canvas* GetCanvas() const { return canvas_.Get(); }

    /// Converts a point of the screen, in pixels, to local space. `camera` is the one that shows the canvas, null for an overlay. Returns false
    /// if the camera's ray misses the rectangle's plane.
    [[nodiscard]] bool ScreenToLocal(Vector2 screen, const Camera* camera, Vector2& local) const;
    /// Returns whether a point of the screen, in pixels, lies in the rectangle. `inset` makes the tested area smaller: left, bottom, right, top.
    bool ContainsScreenPoint(Vector2 screen, const Camera* camera, const Vector4& inset = {}) const;

    /// Sets the size of a root canvas's own rectangle, which has no parent to be anchored to. Only for `Canvas::Fit`.
    void SetByCanvas(Vector2 newSize);

    // Fields that templates set, as in "rect": { "anchorMin": [0, 0], ... }. Code must call the setters above instead, which also update the
    // rectangle.
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector3 position;
    Vector2 size{100, 100};
    FIELDS(anchorMin, anchorMax, pivot, position, size)

protected:
    void Touch() override;
    std::unique_ptr<Transform> Clone() const override;
    /// Computes the size and position of this object and its descendants again. Then calls `OnRectChanged` on the active objects whose size or pivot
    /// has changed, parents first.
    void Arrange() override;
    void OnFirstActivated() override;
    void OnParentChanged() override;

private:
    friend class Canvas;
    friend class TreeBuilder;

    /// Takes the anchors that a template names by a word, such as "fill" or "top". Returns false if the word is unknown.
    bool TakeAnchor(std::string_view word);
    void SwapAxesOfChildren();
    Vector2 ParentSize() const;
    Vector3 Reference() const;  ///< the pivot's local position if the anchored position were zero
    void ArrangeTree(std::vector<Ref<RectTransform>>& resized);
    void FindCanvas(Canvas* above);
    void Tell(const char* name, void (Component::*notice)());

    Rect rect_{-50, -50, 100, 100};
    Rect toldRect_ = rect_;  ///< `rect_` as the components know it; if the two differ, `OnRectChanged` is due
    Ref<Canvas> canvas_;
    bool isArranging_ = false;
    bool isInUse_ = false;  ///< whether the object has ever been active; its components get no `OnRectChanged` or `OnCanvasChanged` before
};

}  // namespace engine
