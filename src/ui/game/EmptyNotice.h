// A notice that shows itself while a list has no cells. With `fillsRest` it shows itself below the cells, while there is room for it, and tells
// what the list could still hold.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/widgets/UWidget.h"

namespace Vantorel {

class EmptyNotice final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> cells;  ///< the cells' parent, or the container that scrolls them
    bool fillsRest = false;  ///< shown below the cells; `cells` must then be the scrolling container

    void OnFrame() override;

    FIELDS(cells, fillsRest)

private:
    bool HasCells() const;
    /// Moves the notice to the middle of the free space below the cells. False if that space is too low for it.
    bool StandInRest();
};

}  // namespace Vantorel
