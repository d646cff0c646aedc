// Lets a trail beside it show and hide with the widgets around it.
#pragma once

#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UTrailRenderer final : public UWidget {
protected:
    void OnInit() override;
    void SetRendererActive(bool isActive) override;
};

}  // namespace Lumora
