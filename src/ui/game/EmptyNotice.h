// Says that a list has nothing to show. It comes and goes by itself.
#pragma once

#include "engine/scene/Component.h"
#include "ui/framework/widgets/UWidget.h"

namespace Vantorel {

class EmptyNotice final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> cells;  ///< the widget that holds them, or the container that scrolls them

    void OnFrame() override;

    FIELDS(cells)

private:
    bool HasCells() const;
};

}  // namespace Vantorel
