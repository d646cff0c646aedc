// Position, rotation, scale and size of a widget as properties that can have another value on each page (state) of an `FController`; see AttrCtrl.h.
#include "engine/canvas/RectTransform.h"
#include "ui/widgets/AttrKinds.h"

namespace Lumora {

namespace {

/// Returns a callback for the end of a movement: the place that the widget has reached is now its original one, to which other animations return.
AnimMgr::Callback SettleThere(UWidget& widget) {
    return [owner = Ref<UWidget>(&widget)] {
        if (owner) owner->InvokePosAndSizeChanged();
    };
}

class CT_Position final : public GlidingKind<Vector3> {
public:
    CT_Position() : GlidingKind("Position") {}
    Vector3 Present(UWidget& widget) const override { return widget.LocalPosition(); }
    void Glide(UWidget& widget, const Vector3& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::Move(widget.GetObject(), id, target, data, SettleThere(widget), isInstant);
    }
};

class CT_Rotation final : public GlidingKind<Vector3> {
public:
    CT_Rotation() : GlidingKind("Rotation") {}
    Vector3 Present(UWidget& widget) const override { return widget.GetTransform().LocalRotation().ToEuler(); }
    void Glide(UWidget& widget, const Vector3& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::Rotate(widget.GetObject(), id, target, data, nullptr, isInstant);
    }
};

class CT_Scale final : public GlidingKind<Vector3> {
public:
    CT_Scale() : GlidingKind(AnimMgr::SCALE_ID) {}
    Vector3 Present(UWidget& widget) const override { return widget.GetTransform().LocalScale(); }
    void Settle(UWidget& widget, const Vector3& target) const override { widget.SetOriginLooks(target, widget.OriginRenderOpacity()); }
    void Glide(UWidget& widget, const Vector3& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::Scale(widget.GetObject(), id, target, data, nullptr, isInstant);
    }
};

class CT_AnchorPosition final : public GlidingKind<Vector3> {
public:
    CT_AnchorPosition() : GlidingKind("AnchorPosition") {}
    Vector3 Present(UWidget& widget) const override { return widget.AnchoredPosition(); }
    void Glide(UWidget& widget, const Vector3& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::AnchorPositionMove(widget.GetObject(), id, target, data, SettleThere(widget), isInstant);
    }
};

/// Changes only z, so that other animations can change x and y at the same time.
class CT_ZAxis final : public GlidingKind<float> {
public:
    CT_ZAxis() : GlidingKind("ZAxis") {}
    float Present(UWidget& widget) const override { return widget.AnchoredPosition().z; }
    void Glide(UWidget& widget, const float& target, const FTweenData& data, bool isInstant) const override {
        auto step = [owner = Ref<UWidget>(&widget), start = Present(widget), target](float progress) {
            engine::RectTransform* rect = owner ? owner->GetRectTransform() : nullptr;
            float depth = progress < 1 ? engine::Lerp(start, target, std::max(progress, 0.0f)) : target;
            if (rect) rect->SetAnchoredPosition({rect->AnchoredPosition().XY(), depth});
        };
        AnimMgr::Scalar(widget.GetObject(), id, 0, 1, data, step, nullptr, isInstant);
    }
};

class CT_Size final : public PointsKind<1> {
public:
    CT_Size() : PointsKind("Size") {}
    Points Present(UWidget& widget) const override { return {widget.RectSize()}; }
    void Set(UWidget& widget, const Points& points) const override { widget.SetSize(points[0]); }
    bool IsSame(const Points& a, const Points& b) const override { return (a[0] - b[0]).SquaredLength() < 1e-10f; }
};

/// Base class for properties of the widget's `RectTransform`. A widget with a plain `Transform` stays as it is.
template <size_t COUNT>
class RectKind : public PointsKind<COUNT> {
protected:
    using typename PointsKind<COUNT>::Points;
    using PointsKind<COUNT>::PointsKind;
    virtual Points Get(const engine::RectTransform& rect) const = 0;
    virtual void Set(engine::RectTransform& rect, const Points& points) const = 0;

    Points Present(UWidget& widget) const final {
        const engine::RectTransform* rect = widget.GetRectTransform();
        return rect ? Get(*rect) : Points{};
    }
    void Set(UWidget& widget, const Points& points) const final {
        engine::RectTransform* rect = widget.GetRectTransform();
        if (!rect) return;
        if (widget.slideOffset != Vector3()) rect->SetLocalPosition(rect->LocalPosition() - widget.slideOffset);
        Set(*rect, points);
        widget.InvokePosAndSizeChanged();  // the widget's original place changes; a slide goes on from there
    }
};

class CT_Anchor final : public RectKind<2> {
public:
    CT_Anchor() : RectKind("Anchor") {}
    Points Get(const engine::RectTransform& rect) const override { return {rect.AnchorMax(), rect.AnchorMin()}; }
    void Set(engine::RectTransform& rect, const Points& points) const override { rect.SetAnchors(points[1], points[0]); }
};

class CT_Pivot final : public RectKind<1> {
public:
    CT_Pivot() : RectKind("Pivot") {}
    Points Get(const engine::RectTransform& rect) const override { return {rect.Pivot()}; }
    void Set(engine::RectTransform& rect, const Points& points) const override { rect.SetPivot(points[0]); }
};

class CT_Rect final : public RectKind<5> {
public:
    CT_Rect() : RectKind("Rect") {}
    Points Get(const engine::RectTransform& rect) const override {
        return {rect.AnchoredPosition().XY(), rect.SizeDelta(), rect.AnchorMax(), rect.AnchorMin(), rect.Pivot()};
    }
    void Set(engine::RectTransform& rect, const Points& points) const override {
        rect.SetAnchors(points[3], points[2]);
        rect.SetPivot(points[4]);
        rect.SetAnchoredPosition({points[0], rect.AnchoredPosition().z});
        rect.SetSizeDelta(points[1]);
    }
};

REGISTER_ATTR_KIND(CT_Position)
REGISTER_ATTR_KIND(CT_Rotation)
REGISTER_ATTR_KIND(CT_Scale)
REGISTER_ATTR_KIND(CT_AnchorPosition)
REGISTER_ATTR_KIND(CT_ZAxis)
REGISTER_ATTR_KIND(CT_Size)
REGISTER_ATTR_KIND(CT_Anchor)
REGISTER_ATTR_KIND(CT_Pivot)
REGISTER_ATTR_KIND(CT_Rect)

}  // namespace

}  // namespace Lumora
