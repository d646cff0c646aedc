#include "ui/game/EmptyNotice.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace Vantorel {

REGISTER_COMPONENT(EmptyNotice)

using Lumora::EVisibility;

void EmptyNotice::OnFrame() { GetObject().Get<Lumora::UWidget>()->SetVisibility(HasCells() ? EVisibility::Hidden : EVisibility::SelfHitTestInvisible); }

/// What a layout leaves out is no cell.
bool EmptyNotice::HasCells() const {
    const engine::Object* scrolled = cells->GetObject().FindChild("View/Content");
    return std::ranges::any_of((scrolled ? *scrolled : cells->GetObject()).Children(), [](const engine::Object* child) {
        const auto* cell = child->Get<Lumora::UWidget>();
        return child->IsActive() && cell && !cell->IgnoreLayout() && cell->Visibility() != EVisibility::Collapsed && cell->Visibility() != EVisibility::Hidden;
    });
}

}  // namespace Vantorel
