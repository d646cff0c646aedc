// Makes a widget follow another one: an edge keeps its distance to an edge, or a size grows with a size.
//
//     "relations": [ { "targetWidget": "../Panel", "relationType": "Left_Right" } ]
//
// A relation follows changes, not positions: the distances and sizes at its beginning are the right ones. For a relation that is written in a
// template, these are the ones in the template. On a screen of another size it therefore first catches up with the difference.
#pragma once

#include <memory>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Lumora {

class UWidget;

// clang-format off
/// How a widget follows its target. The name begins with the widget's own edge: with "Left_Right" its left edge follows the right edge of the target.
/// With "Ext" only that edge moves, so the widget changes its size. With "Complementary" the widget shrinks by as much as the target grows.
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
    /// Makes `widget` follow the target of a relation that was read from a template. Applies at once what has changed since the template was made.
    void Init(UWidget* widget);
    /// Makes `widget` follow `target`. For relations that code creates: only later changes count.
    void DynamicInit(UWidget* widget, UWidget* target, ERelationType type, bool isByPercentage);
    /// Moves and resizes the widget by what has changed at the target since it was last followed.
    void Refresh();
    void Delete();

    UWidget* TargetWidget() const { return targetWidget_.Get(); }
    void SetTargetWidget(UWidget* target);
    ERelationType RelationType() const { return relationType_; }
    void SetRelationType(ERelationType type);
    bool usePercentage = false;  ///< distances and sizes grow with the target's size instead of staying the same

    /// Takes the target's present position as the one from which later changes count. The widget doesn't move. `SetRelationSizeData` does the same
    /// for the size.
    void SetRelationPosData();
    void SetRelationSizeData();

    /// Stores the position and size that the target has in the template, from which later changes count. Called when a template was read, and for
    /// each copy before its widgets are initialised. Does nothing if the widget follows its target already: a copy then goes on from the same state.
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
    engine::Vector2 targetPosition_, targetSize_;  ///< the target's position and size that the widget has followed last
    bool isFollowing_ = false;
    /// How far the target has moved in the frame `parentMoveFrame_`, if it is the widget's parent. When its size changes in the same frame, an
    /// "Ext" relation has to follow both at once.
    float parentMove_ = 0;
    int64_t parentMoveFrame_ = -1;
    bool isApplying_ = false;  ///< true while the widget is moved or resized, so that relations that form a circle don't call each other forever
};

}  // namespace Lumora
