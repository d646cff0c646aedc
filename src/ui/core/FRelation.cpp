#include "ui/core/FRelation.h"

#include <array>

#include "engine/canvas/RectTransform.h"
#include "ui/core/Mark.h"
#include "ui/core/UIConfig.h"
#include "ui/widgets/UWidget.h"

using engine::RectTransform, engine::Vector2, engine::Vector3;

namespace Lumora {

namespace {

enum Axis { X, Y };
float Along(Vector2 v, int axis) { return axis == X ? v.x : v.y; }

/// What a type of relation does. Edges are shares of a size: 0 is left or bottom, 0.5 the middle, 1 right or top.
struct Rule {
    enum Effect { Moves, Stretches, Grows, Shrinks } effect;
    Axis axis;
    float ownerEdge = 0, targetEdge = 0;
};
constexpr float LOW = 0, MID = 0.5f, HIGH = 1;

// clang-format off
constexpr std::array<Rule, 26> RULES{{
    {Rule::Moves, X, LOW, LOW},   {Rule::Moves, X, LOW, MID},   {Rule::Moves, X, LOW, HIGH},  {Rule::Moves, X, MID, MID},
    {Rule::Moves, X, HIGH, LOW},  {Rule::Moves, X, HIGH, MID},  {Rule::Moves, X, HIGH, HIGH},
    {Rule::Moves, Y, HIGH, HIGH}, {Rule::Moves, Y, HIGH, MID},  {Rule::Moves, Y, HIGH, LOW},  {Rule::Moves, Y, MID, MID},
    {Rule::Moves, Y, LOW, HIGH},  {Rule::Moves, Y, LOW, MID},   {Rule::Moves, Y, LOW, LOW},
    {Rule::Grows, X},             {Rule::Grows, Y},
    {Rule::Stretches, X, LOW, LOW},   {Rule::Stretches, X, LOW, HIGH},  {Rule::Stretches, X, HIGH, LOW}, {Rule::Stretches, X, HIGH, HIGH},
    {Rule::Stretches, Y, HIGH, HIGH}, {Rule::Stretches, Y, HIGH, LOW},  {Rule::Stretches, Y, LOW, HIGH}, {Rule::Stretches, Y, LOW, LOW},
    {Rule::Shrinks, X},           {Rule::Shrinks, Y},
}};
// clang-format on
const Rule& RuleOf(ERelationType type) { return RULES[static_cast<size_t>(type)]; }

const RectTransform* RectAbove(const RectTransform& rect) {
    const engine::Object* parent = rect.GetObject().Parent();
    return parent ? dynamic_cast<const RectTransform*>(&parent->GetTransform()) : nullptr;
}

/// Returns the size that a rectangle has in its template. A root that fills its parent has no parent there, so the design's resolution is used.
Vector2 DesignedSize(const RectTransform& rect) {
    Vector2 share = rect.AnchorMax() - rect.AnchorMin(), own = rect.SizeDelta(), now = rect.GetRect().Size();
    const RectTransform* parent = RectAbove(rect);
    if (!parent && !(now == own)) return now;  // a copy of an object that was placed: its size is known
    Vector2 above = parent ? DesignedSize(*parent) : UIConfig::HasInstance() ? UIConfig::Instance().standardResolution : Vector2();
    return {share.x * above.x + own.x, share.y * above.y + own.y};
}

/// Returns the position of an edge of `rect` along an axis, in the local space of `origin`. In world space if `origin` is null.
float EdgeSeenFrom(const engine::Transform* origin, const RectTransform& rect, int axis, float edge) {
    const engine::Rect& area = rect.GetRect();
    Vector3 place = rect.ToWorld({area.x + edge * area.width, area.y + edge * area.height});
    return Along((origin ? origin->ToLocal(place) : place).XY(), axis);
}

}  // namespace

// --- Start, end and target -----------------------------------------------------------------------------------------------

void FRelation::Init(UWidget* widget) {
    widget_ = widget;
    isFollowing_ = true;
    Subscribe();
    Refresh();
}

void FRelation::DynamicInit(UWidget* widget, UWidget* target, ERelationType type, bool isByPercentage) {
    widget_ = widget;
    isFollowing_ = true;
    relationType_ = type;
    usePercentage = isByPercentage;
    SetTargetWidget(target);
}

void FRelation::Delete() {
    Unsubscribe();
    widget_ = nullptr;
}

void FRelation::SetTargetWidget(UWidget* target) {
    if (targetWidget_ == target) return;
    Unsubscribe();
    targetWidget_ = target;
    Subscribe();
    SetRelationPosData();
    SetRelationSizeData();
}

void FRelation::SetRelationType(ERelationType type) {
    if (relationType_ == type) return;
    relationType_ = type;
    SetRelationPosData();
    SetRelationSizeData();
}

void FRelation::Subscribe() {
    if (!targetWidget_) return;
    targetWidget_->onPosChanged.AddListener(this, &FRelation::OnTargetPosChanged);
    targetWidget_->onSizeChanged.AddListener(this, &FRelation::OnTargetSizeChanged);
}

void FRelation::Unsubscribe() {
    if (!targetWidget_) return;
    targetWidget_->onPosChanged.RemoveListener(this, &FRelation::OnTargetPosChanged);
    targetWidget_->onSizeChanged.RemoveListener(this, &FRelation::OnTargetSizeChanged);
}

void FRelation::SetRelationPosData() {
    if (targetWidget_) targetPosition_ = targetWidget_->AnchoredPosition().XY();
}

void FRelation::SetRelationSizeData() {
    if (targetWidget_) targetSize_ = targetWidget_->RectSize();
}

void FRelation::Decode() {
    const RectTransform* rect = targetWidget_ && !isFollowing_ ? targetWidget_->GetRectTransform() : nullptr;
    if (!rect) return;
    targetPosition_ = rect->AnchoredPosition().XY();
    targetSize_ = DesignedSize(*rect);
}

void FRelation::ListFields(engine::FieldList& list) {
    list.Add("targetWidget, relationType, usePercentage, targetPosition, targetSize, isFollowing", targetWidget_, relationType_, usePercentage,
             targetPosition_, targetSize_, isFollowing_);
}

// --- Following -----------------------------------------------------------------------------------------------------------

// Each of these functions keeps the relation alive while it runs: moving the widget may destroy it, and the relation with it.

void FRelation::Refresh() {
    if (isApplying_ || !targetWidget_ || !widget_ || (usePercentage && targetWidget_->RectSize() == Vector2())) return;
    auto kept = weak_from_this().lock();
    Mark applying(isApplying_);
    FollowPosition();
    SetRelationPosData();
    if (widget_ && targetWidget_) FollowSize();
    SetRelationSizeData();
}

void FRelation::OnTargetPosChanged(UWidget*) {
    if (isApplying_ || !targetWidget_ || !widget_) return;
    auto kept = weak_from_this().lock();
    Mark applying(isApplying_);
    FollowPosition();
    SetRelationPosData();
}

void FRelation::OnTargetSizeChanged(UWidget*) {
    if (isApplying_ || !targetWidget_ || !widget_) return;
    auto kept = weak_from_this().lock();
    Mark applying(isApplying_);
    Vector2 before = widget_->RectSize();
    FollowSize();
    SetRelationSizeData();
    if (widget_ && !engine::IsNoDirection(widget_->RectSize() - before)) widget_->SetLayoutDirty();
}

bool FRelation::TargetIsParent() const { return widget_->ParentWidget() == targetWidget_.Get(); }

void FRelation::FollowPosition() {
    if (TargetIsParent()) return;  // the widget has moved with it already
    const Rule& rule = RuleOf(relationType_);
    float distance = Along(targetWidget_->AnchoredPosition().XY() - targetPosition_, rule.axis);
    if (rule.effect == Rule::Moves) MoveOwner(rule.axis, distance);
    else if (rule.effect == Rule::Stretches) MoveOwnerEdge(distance);
}

void FRelation::FollowSize() {
    const Rule& rule = RuleOf(relationType_);
    const RectTransform &owner = *widget_->GetRectTransform(), &target = *targetWidget_->GetRectTransform();
    float ownerSize = Along(owner.GetRect().Size(), rule.axis), targetSize = Along(target.GetRect().Size(), rule.axis);
    float before = Along(targetSize_, rule.axis), change = targetSize - before;
    /// Returns what has to be subtracted from a length so that it keeps its share of the target's size. 0 without `usePercentage`.
    auto lag = [&](float length) { return usePercentage ? length * (1 - (before == 0 ? 0 : targetSize / before)) : 0; };

    // How far the widget or its edge has to move. A part of the way is done already: by the widget's anchors if the target is its parent, else by the
    // target's pivot, which stays in place.
    float fixed = TargetIsParent() ? Along((owner.AnchorMin() + owner.AnchorMax()) * 0.5f, rule.axis) : Along(target.Pivot(), rule.axis);
    float distance = change * (rule.targetEdge - fixed);
    float growth = change - lag(ownerSize + change - targetSize);  // by how much the widget grows if its size follows the target's

    switch (rule.effect) {
        case Rule::Moves: {
            if (usePercentage) {
                const engine::Object* parent = owner.GetObject().Parent();
                const engine::Transform* origin = parent ? &parent->GetTransform() : nullptr;
                distance -=
                    lag(EdgeSeenFrom(origin, owner, rule.axis, rule.ownerEdge) + distance - EdgeSeenFrom(origin, target, rule.axis, rule.targetEdge));
            }
            return MoveOwner(rule.axis, distance);
        }
        case Rule::Grows: return GrowOwner(rule.axis, growth);
        case Rule::Shrinks: return GrowOwner(rule.axis, -growth);
        case Rule::Stretches: {
            if (change == 0) return;
            if (usePercentage) distance = rule.ownerEdge == LOW ? -growth : growth;
            return MoveOwnerEdge(distance);
        }
    }
}

void FRelation::MoveOwner(int axis, float distance) {
    if (distance == 0) return;
    Vector3 place = widget_->LocalPosition();
    widget_->SetLocalPos(axis == X ? Vector3(place.x + distance, place.y) : Vector3(place.x, place.y + distance));
}

void FRelation::GrowOwner(int axis, float length) {
    if (length == 0 || !widget_) return;
    Vector2 size = widget_->RectSize();
    if (axis == X) widget_->SetSizeX(size.x + length);
    else widget_->SetSizeY(size.y + length);
}

void FRelation::MoveOwnerEdge(float distance) {
    const Rule& rule = RuleOf(relationType_);
    float pivot = Along(widget_->GetRectTransform()->Pivot(), rule.axis);
    bool isLow = rule.ownerEdge == LOW;
    MoveOwner(rule.axis, distance * (isLow ? 1 - pivot : pivot));  // the opposite edge stays
    GrowOwner(rule.axis, isLow ? -distance : distance);
}

}  // namespace Lumora
