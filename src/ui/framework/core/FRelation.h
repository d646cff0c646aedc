// Makes a widget follow another one: an edge keeps its distance to an edge, or a size grows with a size.
//
//     "relations": [ { "targetWidget": "../Panel", "relationType": "Left_Right" } ]
//
// A relation follows changes, not positions: when the target moves or changes its size, the widget does so by as much. In a relation that is written
// in a template, changes count from the template's own layout. So on a screen of another size the widget is first moved or resized by the difference.
#pragma once

#include <memory>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Lumora {

class UWidget;

// clang-format off
/// How a widget follows its target. The widget's own edge comes first: with `Left_Right` its left edge follows the right edge of the target. With
/// "Ext" only that edge moves, so the widget changes its size. With `Width` and `Height` the widget grows with the target, with "Complementary" it
/// shrinks by as much as the target grows.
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
    /// Makes `widget` follow the target of this relation, which was read from a template. Immediately applies what has changed at the target since
    /// the template was made.
    void Init(UWidget* widget);
    /// Makes `widget` follow `target`, for a relation that code creates. Only changes after this call count.
    void DynamicInit(UWidget* widget, UWidget* target, ERelationType type, bool isByPercentage);
    /// Moves or resizes the widget by what has changed at the target since the widget last followed it.
    void Refresh();
    void Delete();

    UWidget* TargetWidget() const { return targetWidget_.Get(); }
    void SetTargetWidget(UWidget* target);
    ERelationType RelationType() const { return relationType_; }
    void SetRelationType(ERelationType type);
    bool usePercentage = false;  ///< changes the distance to the target, or the widget's size, in proportion to the target's size

    /// Makes the target's present position the one from which later movements count. The widget doesn't move.
    void SetRelationPosData();
    /// Makes the target's present size the one from which later changes count. The widget keeps its size.
    void SetRelationSizeData();

    /// Stores the position and size that the target has in the template, from which later changes count. Called when the relation was read from a
    /// template, and for each copy before its widgets are initialised. Does nothing if the widget follows its target already: a copy of such a widget
    /// continues from the same state.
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
    engine::Vector2 targetPosition_, targetSize_;  ///< position and size of the target when the widget last followed it
    bool isFollowing_ = false;
    /// If the target is the widget's parent: how far it moved in the frame `parentMoveFrame_`. If the parent's size changes in the same frame, an
    /// "Ext" relation has to follow both changes together.
    float parentMove_ = 0;
    int64_t parentMoveFrame_ = -1;
    bool isApplying_ = false;  ///< true while the widget is moved or resized, so that relations that form a circle don't call each other forever
};

}  // namespace Lumora
