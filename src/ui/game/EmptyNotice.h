// A notice that is visible while a list is empty. With `fillsRest` it is instead visible below the list's cells, as long as there is room for it,
// and tells what the list could still hold.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/widgets/UWidget.h"

namespace Vantorel {

class EmptyNotice final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> cells;  ///< the list: the parent of its cells, or the scrolling container around them
    bool fillsRest = false;  ///< true: the notice fills the free space below the list's cells; `cells` must then be a scrolling container

    void OnFrame() override;

    FIELDS(cells, fillsRest)

private:
    bool HasCells() const;
    /// Moves the notice to the middle of the free space below the list's cells. Returns false if the notice doesn't fit there.
    bool StandInRest();
};

}  // namespace Vantorel
