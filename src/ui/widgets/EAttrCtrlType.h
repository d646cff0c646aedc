// The properties of a widget that can have another value in each state of an `FController`; see AttrCtrl.h. Templates may store these enumerators as
// numbers, so the number of a property must never change.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EAttrCtrlType {
    CT_Visibility = 1,
    CT_Interactable,
    CT_Opacity,
    CT_Color,
    CT_Material,
    CT_Gray,
    CT_Silhouettes,
    CT_Sprite,
    CT_Flip,
    CT_Mirror,
    CT_DrawType,
    CT_Text,
    CT_Font,
    CT_FontSize,
    CT_TextAlign,
    CT_Gradient,
    CT_Shadow,
    CT_MatOutline,
    CT_Position,
    CT_Rotation,
    CT_Scale,
    CT_AnchorPosition,
    CT_ZAxis,
    CT_Size,
    CT_Anchor,
    CT_Pivot,
    CT_Rect,
    CT_AdaptiveSize,
    CT_Particle_StartColor,
    CT_Tooltip_Text,
    CT_Container_Url,
    CT_Layout_Base,
    CT_Layout_Flip,
};
ENUM_NAMES(EAttrCtrlType, CT_Visibility, CT_Interactable, CT_Opacity, CT_Color, CT_Material, CT_Gray, CT_Silhouettes, CT_Sprite, CT_Flip, CT_Mirror,
           CT_DrawType, CT_Text, CT_Font, CT_FontSize, CT_TextAlign, CT_Gradient, CT_Shadow, CT_MatOutline, CT_Position, CT_Rotation, CT_Scale,
           CT_AnchorPosition, CT_ZAxis, CT_Size, CT_Anchor, CT_Pivot, CT_Rect, CT_AdaptiveSize, CT_Particle_StartColor, CT_Tooltip_Text,
           CT_Container_Url, CT_Layout_Base, CT_Layout_Flip)

}  // namespace Lumora
