// Makes a widget follow another one: an edge keeps its distance to an edge, or a size grows with a size.
//
//     "relations": [ { "targetWidget": "../Panel", "relationType": "Left_Right" } ]
//
// It follows changes, not places: whatever stands where when the relation begins is right. A relation of a template begins with what the
// template shows, so on another screen it first catches up.
#pragma once

#include <memory>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Lumora {

class UWidget;

// clang-format off
/// "Left_Right": the left edge of the widget follows the right edge of its target. "Ext": only that edge moves, the widget grows.
enum class ERelationType {
    Left_Left, Left_Center, Left_Right, Center_Center, Right_Left, Right_Center, Right_Right,
    Top_Top, Top_Middle, Top_Bottom, Middle_Middle, Bottom_Top, Bottom_Middle, Bottom_Bottom,
    Width, Height,
    LeftExt_Left, LeftExt_Right, RightExt_Left, RightExt_Right, TopExt_Top, TopExt_Bottom, BottomExt_Top, BottomExt_Bottom,
    ComplementaryWidth, ComplementaryHeight,
};
// clang-format on
ENUM_NAMES(ERelationType, Left_Left, Left_Center, Left_Right, Center_Center, Right_Left, Right_Center, Right_Right, Top_Top, Top_Middle, Top_Bottom,
           Middle_Middle, Bottom_Top, Bottom_Middle, Bottom_Bottom, Width, Height, LeftExt_Left, LeftExt_Right, RightExt_Left, RightExt_Right,
           TopExt_Top, TopExt_Bottom, BottomExt_Top, BottomExt_Bottom, ComplementaryWidth, ComplementaryHeight)

class FRelation : public engine::Handled, public std::enable_shared_from_this<FRelation> {
public:
    /// Begins to follow, with all that has changed since the template was made.
    void Init(UWidget* widget);
    /// Begins to follow with the next change.
    void DynamicInit(UWidget* widget, UWidget* target, ERelationType type, bool isByPercentage);
    /// Catches up with its target now.
    void Refresh();
    void Delete();

    UWidget* TargetWidget() const { return targetWidget_.Get(); }
    void SetTargetWidget(UWidget* target);
    ERelationType RelationType() const { return relationType_; }
    void SetRelationType(ERelationType type);
    bool usePercentage = false;  ///< distances and sizes keep their share of the target's size

    /// From now on it follows changes against the target's present place, or size.
    void SetRelationPosData();
    void SetRelationSizeData();

    /// Remembers what the template shows: when it is read, and in each copy before that stands anywhere. The copy of one that follows
    /// already goes on from there.
    void Decode();
    void ListFields(engine::FieldList& list);

private:
    void OnTargetPosChanged(UWidget* target);
    void OnTargetSizeChanged(UWidget* target);
    void Subscribe();
    void Unsubscribe();

    void FollowPosition();
    void FollowSize();
    bool TargetIsParent() const;
    void MoveOwner(int axis, float distance);
    void GrowOwner(int axis, float length);
    void MoveOwnerEdge(float distance);

    engine::Ref<UWidget> widget_, targetWidget_;
    ERelationType relationType_ = ERelationType::Left_Left;
    engine::Vector2 targetPosition_, targetSize_;  ///< as the widget last followed them
    bool isFollowing_ = false;
    /// How far a parent has moved whose size changes in the same frame: an edge inside it follows both at once.
    float parentMove_ = 0;
    int64_t parentMoveFrame_ = -1;
    bool isApplying_ = false;  ///< changes that come back in a circle stop here
};

}  // namespace Lumora
