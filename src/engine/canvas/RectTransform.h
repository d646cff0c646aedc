// The rectangle of an object on a canvas: anchored to its parent's rectangle.
//
// Size = (anchorMax - anchorMin) x parent size + size delta. The pivot stands, in the parent, at its lower left corner +
// parent size x (anchorMin + (anchorMax - anchorMin) x pivot) + anchored position. Readable right after any write.
#pragma once

#include <array>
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
    // Writing anchors or pivot keeps the stored position and size delta.
    void SetAnchors(Vector2 low, Vector2 high);
    void SetPivot(Vector2 newPivot);
    void SetAnchoredPosition(const Vector3& newPosition);
    void SetSizeDelta(Vector2 delta);
    /// With the anchors as they are.
    void SetSize(Vector2 newSize);
    void SetWidth(float width) { SetSize({width, rect_.height}); }
    void SetHeight(float height) { SetSize({rect_.width, height}); }
    /// Both anchors of the axis go to that edge.
    void SetInsetAndSize(RectEdge edge, float inset, float newSize);
    /// Width becomes height, for a bar that turns upright. It stays at its place; everything below exchanges places, too.
    void SwapAxes();

    /// Lower left corner relative to the pivot, and size.
    const Rect& GetRect() const { return rect_; }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    void SetLocalPosition(const Vector3& localPosition) override;

    /// The canvas that draws this object; null when there is none above.
    Canvas* GetCanvas() const { return canvas_.Get(); }

    /// Through a camera, or none for an overlay; false when the ray misses the rectangle's plane.
    [[nodiscard]] bool ScreenToLocal(Vector2 screen, const Camera* camera, Vector2& local) const;
    /// `inset` makes it smaller on the left, below, on the right and above.
    bool ContainsScreenPoint(Vector2 screen, const Camera* camera, const Vector4& inset = {}) const;

    /// The canvas gives its own rectangle its size.
    void SetByCanvas(Vector2 newSize);

    // As listed in templates: "rect": { "anchorMin": [0, 0], ... }
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector3 position;
    Vector2 size{100, 100};
    FIELDS(anchorMin, anchorMax, pivot, position, size)

protected:
    void Touch() override;
    std::unique_ptr<Transform> Clone() const override;
    /// Sizes and places anew, here and below. Then whoever has another rectangle is told, parents first: in `OnRectChanged` the whole
    /// tree stands right.
    void Arrange() override;
    void OnFirstActivated() override;
    void OnParentChanged() override;

private:
    friend class Canvas;

    void SwapAxesOfChildren();
    Vector2 ParentSize() const;
    Vector3 Reference() const;  ///< where the pivot stands with an anchored position of zero
    void ArrangeTree(std::vector<Ref<RectTransform>>& resized);
    void FindCanvas(Canvas* above);
    void Tell(const char* name, void (Component::*notice)());

    Rect rect_{-50, -50, 100, 100};
    Rect toldRect_ = rect_;  ///< that the components know
    Ref<Canvas> canvas_;
    bool isArranging_ = false;
    bool isInUse_ = false;  ///< was active once: components are told of sizes
};

}  // namespace engine
