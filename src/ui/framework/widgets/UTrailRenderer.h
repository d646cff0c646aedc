// Makes the `engine::TrailRenderer` on the same object behave as a widget: it is hidden when this widget or an ancestor is. It is drawn above
// everything else in its sorting layer.
#pragma once

#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UTrailRenderer final : public UWidget {
protected:
    void OnInit() override;
    void SetRendererActive(bool isActive) override;
};

}  // namespace Lumora
