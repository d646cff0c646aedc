// Which control is selected next when the player presses an arrow key or a direction of the gamepad.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

class UContent;

struct FNavigation {
    enum class EMode { None, Horizontal, Vertical, Automatic, Explicit };

    EMode mode = EMode::None;
    /// The controls that are selected next in each direction. Used only in the mode `Explicit`.
    engine::Ref<UContent> selectOnUp, selectOnDown, selectOnLeft, selectOnRight;

    static const FNavigation defaultNavigation;

    bool IsExplicit() const { return mode == EMode::Explicit; }
    /// Compares the modes and, only if the mode is `Explicit`, the four controls such as `selectOnUp`.
    bool operator==(const FNavigation& other) const {
        return mode == other.mode && (!IsExplicit() || (selectOnUp == other.selectOnUp && selectOnDown == other.selectOnDown &&
                                                        selectOnLeft == other.selectOnLeft && selectOnRight == other.selectOnRight));
    }

    void ListFields(engine::FieldList& list);
};
inline const FNavigation FNavigation::defaultNavigation;

ENUM_NAMES(FNavigation::EMode, None, Horizontal, Vertical, Automatic, Explicit)

}  // namespace Lumora
