#include "ui/core/FNavigation.h"

#include "ui/controls/UContent.h"

namespace Lumora {

void FNavigation::ListFields(engine::FieldList& list) {
    list.Add("mode, selectOnUp, selectOnDown, selectOnLeft, selectOnRight", mode, selectOnUp, selectOnDown, selectOnLeft, selectOnRight);
}

}  // namespace Lumora
