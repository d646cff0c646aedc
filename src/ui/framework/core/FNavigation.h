// Where keys and pads move the selection from a control.
#pragma once

#include "engine/base/Fields.h"

namespace Lumora {

class UContent;

struct FNavigation {
    enum class EMode { None, Horizontal, Vertical, Automatic, Explicit };

    EMode mode = EMode::None;
    /// For the explicit mode.
    engine::Ref<UContent> selectOnUp, selectOnDown, selectOnLeft, selectOnRight;

    static const FNavigation defaultNavigation;

    bool IsExplicit() const { return mode == EMode::Explicit; }
    /// The targets count only where they are used.
    bool operator==(const FNavigation& other) const {
        return mode == other.mode && (!IsExplicit() || (selectOnUp == other.selectOnUp && selectOnDown == other.selectOnDown &&
                                                        selectOnLeft == other.selectOnLeft && selectOnRight == other.selectOnRight));
    }

    void ListFields(engine::FieldList& list);
};
inline const FNavigation FNavigation::defaultNavigation;

ENUM_NAMES(FNavigation::EMode, None, Horizontal, Vertical, Automatic, Explicit)

}  // namespace Lumora
