#include "panels/EmptyNotice.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "ui/core/CanvasUpdateMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(EmptyNotice)

using Lumora::EVisibility;

void EmptyNotice::OnFrame() {
    bool isShown = fillsRest ? StandInRest() : !HasCells();
    GetObject().Get<Lumora::UWidget>()->SetVisibility(isShown ? EVisibility::SelfHitTestInvisible : EVisibility::Hidden);
}

/// Hidden children, and those that the layout ignores, don't count as cells.
bool EmptyNotice::HasCells() const {
    const engine::Object* scrolled = cells->GetObject().FindChild("View/Content");
    return std::ranges::any_of((scrolled ? *scrolled : cells->GetObject()).Children(), [](const engine::Object* child) {
        const auto* cell = child->Get<Lumora::UWidget>();
        return child->IsActive() && cell && !cell->IgnoreLayout() && cell->Visibility() != EVisibility::Collapsed &&
               cell->Visibility() != EVisibility::Hidden;
    });
}

bool EmptyNotice::StandInRest() {
    Lumora::CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(cells.Get());  // in the first frame the cells have no place yet
    const auto& self = *GetObject().Get<Lumora::UWidget>();
    const engine::Rect& list = cells->GetRectTransform()->GetRect();
    float rest = list.height - cells->GetObject().FindChild("View/Content")->Get<Lumora::UWidget>()->RectSize().y;
    if (rest < self.RectSize().y) return false;
    self.GetTransform().SetPosition(cells->GetTransform().ToWorld({list.x + list.width / 2, list.y + rest / 2}));
    return true;
}

}  // namespace Vantorel
