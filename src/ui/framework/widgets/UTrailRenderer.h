// Shows and hides the `engine::TrailRenderer` on the same object together with the widgets above it.
#pragma once

#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UTrailRenderer final : public UWidget {
protected:
    void OnInit() override;
    void SetRendererActive(bool isActive) override;
};

}  // namespace Lumora
