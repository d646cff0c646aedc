// A notice that is visible while a list is empty. With `fillsRest` it is instead visible in the free space below the list's cells, as long as it fits
// there.
#pragma once

#include "engine/scene/Component.h"
#include "ui/widgets/UWidget.h"

namespace Vantorel {

class EmptyNotice final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> cells;  ///< the list: its scrolling container or, if it doesn't scroll, the parent of its cells
    /// True: the notice stands in the free space below the list's cells, if it fits there, even if the list isn't empty. `cells` must then be a
    /// scrolling container.
    bool fillsRest = false;

    void OnFrame() override;

    FIELDS(cells, fillsRest)

private:
    bool HasCells() const;
    /// Moves the notice to the middle of the free space below the list's cells. Returns false if the notice doesn't fit there.
    bool StandInRest();
};

}  // namespace Vantorel
