#include "panels/battle/PropButton.h"

#include <fmt/core.h>

#include "archive/ItemGroup.h"
#include "core/LogAf.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "panels/CommonBubble.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/battle/GamePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(PropButton)

void PropButton::OnCreated() { self = GetObject().Get<Lumora::UButton>(); }

void PropButton::Init() {
    auto show = [](Lumora::UImage& picture, ItemType type) {
        const ItemConfig* item = DataManager::resource().GetConfig(type);
        picture.SetSprite(item ? item->Icon.Get() : nullptr);
    };
    show(*image, Slot().itemType());
    show(*coinIcon, Slot().costItem);
    CommonBubble::ShowAt(*self, Slot().itemType());
    self->onClick.SetListener(this, &PropButton::Use);
    Refresh();
}

void PropButton::Refresh() {
    coinCost->SetText(std::to_string(Slot().cost));
    int count = ItemUtil::Count(Slot().itemType());
    propNum->SetText(count > 0 ? fmt::format("x{}", count) : "");
    const PropState state = Slot().CheckState();
    const bool isTooDear = state == PropState::coin && !ItemUtil::IsEnough(Slot().costItem, Slot().cost);
    self->TryChangePage("state", isTooDear ? TOO_DEAR : static_cast<int>(state));
}

void PropButton::Use(Lumora::UContent*, Lumora::FPointerEventData&) {
    LogAfProp(prop);
    auto* display = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL);
    if (!display || display->TakesPress(*self)) Slot().TryUse();
}

}  // namespace Vantorel
