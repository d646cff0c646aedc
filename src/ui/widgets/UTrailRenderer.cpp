#include "ui/widgets/UTrailRenderer.h"

#include "engine/render/LineRenderer.h"
#include "ui/core/Defines.h"

namespace Lumora {

REGISTER_COMPONENT(UTrailRenderer)

void UTrailRenderer::OnInit() {
    UWidget::OnInit();
    if (auto* trail = GetObject().Get<engine::TrailRenderer>()) trail->order = Defines::SortingOrderMax;
}

void UTrailRenderer::SetRendererActive(bool isActive) {
    UWidget::SetRendererActive(isActive);
    if (auto* trail = GetObject().Get<engine::TrailRenderer>()) trail->SetEnabled(isActive);
}

}  // namespace Lumora
