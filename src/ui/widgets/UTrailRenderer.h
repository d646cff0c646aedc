// Lets `UWidget::SetVisibility` hide the trail of the `engine::TrailRenderer` on the same object, also if an ancestor is hidden. Opacity has no
// effect on the trail. It is drawn above everything else in its sorting layer.
#pragma once

#include "ui/widgets/UWidget.h"

namespace Lumora {

class UTrailRenderer final : public UWidget {
protected:
    void OnInit() override;
    void SetRendererActive(bool isActive) override;
};

}  // namespace Lumora
