// Says that a list has nothing to show, or, with `fillsRest`, what could still come into it. It comes and goes by itself.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/widgets/UWidget.h"

namespace Vantorel {

class EmptyNotice final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> cells;  ///< the widget that holds them, or the container that scrolls them
    bool fillsRest = false;  ///< stands below the cells of a container, wherever they leave it room

    void OnFrame() override;

    FIELDS(cells, fillsRest)

private:
    bool HasCells() const;
    /// False when there is too little of it.
    bool StandInRest();
};

}  // namespace Vantorel
