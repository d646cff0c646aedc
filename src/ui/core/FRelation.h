// Makes a widget follow another one: an edge keeps its distance to an edge, or a size grows with a size.
//
//     "relations": [ { "targetWidget": "../Panel", "relationType": "Left_Right" } ]
//
// A relation follows changes, not positions: when the target moves or changes its size, the widget does so by as much. A relation in a template knows
// the target's position and size in the template. If the target is larger on the player's screen, for instance, the widget immediately follows that
// change.
#pragma once

#include <memory>

#include "engine/base/Fields.h"
#include "engine/base/Math.h"

namespace Lumora {

class UWidget;

// clang-format off
/// How a widget follows its target. In names with two edges, the widget's own edge comes first.
enum class ERelationType {
    /// The widget moves. `Left_Right`: its left edge keeps its distance from the target's right edge.
    Left_Left, Left_Center, Left_Right, Center_Center, Right_Left, Right_Center, Right_Right,
    Top_Top, Top_Middle, Top_Bottom, Middle_Middle, Bottom_Top, Bottom_Middle, Bottom_Bottom,
    Width, Height,  ///< the widget grows by as much as the target
    /// One edge of the widget moves, and the opposite edge stays. `LeftExt_Right`: the left edge keeps its distance from the target's right edge.
    LeftExt_Left, LeftExt_Right, RightExt_Left, RightExt_Right, TopExt_Top, TopExt_Bottom, BottomExt_Top, BottomExt_Bottom,
    ComplementaryWidth, ComplementaryHeight,  ///< the widget shrinks by as much as the target grows
};
// clang-format on
ENUM_NAMES(ERelationType, Left_Left, Left_Center, Left_Right, Center_Center, Right_Left, Right_Center, Right_Right, Top_Top, Top_Middle, Top_Bottom,
           Middle_Middle, Bottom_Top, Bottom_Middle, Bottom_Bottom, Width, Height, LeftExt_Left, LeftExt_Right, RightExt_Left, RightExt_Right,
           TopExt_Top, TopExt_Bottom, BottomExt_Top, BottomExt_Bottom, ComplementaryWidth, ComplementaryHeight)

class FRelation : public engine::Handled, public std::enable_shared_from_this<FRelation> {
public:
    /// Starts a relation that was read from a template: from now on, `widget` moves or resizes when its target does. If the target's position or size
    /// already differs from the template, `widget` is adjusted immediately.
    void Init(UWidget* widget);
    /// Sets up and starts a relation that isn't in a template: from now on, `widget` moves or resizes when `target` does. The call itself moves
    /// nothing. `isByPercentage`: see `usePercentage`.
    void DynamicInit(UWidget* widget, UWidget* target, ERelationType type, bool isByPercentage);
    /// Moves or resizes the widget by what has changed at the target since the widget last followed it.
    void Refresh();
    void Delete();

    UWidget* TargetWidget() const { return targetWidget_.Get(); }
    void SetTargetWidget(UWidget* target);
    ERelationType RelationType() const { return relationType_; }
    void SetRelationType(ERelationType type);
    /// How the widget follows a change of the target's size: by as many units (false), or in proportion (true). Example: the target's width doubles
    /// from 100 to 200. A distance of 10 between the two then stays 10 (false) or becomes 20 (true). With `ERelationType::Width`, a widget of width
    /// 50 grows to 150 (false) or to 100 (true). With true, types such as `RightExt_Right` change the widget's size like `Width`.
    bool usePercentage = false;

    /// Stores the target's present position as the starting point: the widget follows only movements after this call.
    void SetRelationPosData();
    /// Stores the target's present size as the starting point: the widget follows only changes of size after this call.
    void SetRelationSizeData();

    /// Stores the position and size that the target has in its template. If they are different on the player's screen, `Init` adjusts the widget.
    /// Called automatically after the relation was read from a template or copied; no-op after `Init`.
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
    bool isApplying_ = false;  ///< true while the widget is moved or resized, so that relations that form a circle don't call each other forever
};

}  // namespace Lumora
