#include "battle/levels/SwitchBlocks.h"

#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "core/EventConst.h"
#include "engine/scene/Layers.h"

namespace Vantorel {

REGISTER_COMPONENT(ButtonTerrian)
REGISTER_COMPONENT(ButtonRotateTerrian)
REGISTER_COMPONENT(FieldSwitch)

void BaseButtonBlock::OnCreated() { EventCenter::AddEventListener(ON_SWITCH_BUTTON_ACTIVE, this, &BaseButtonBlock::OnButtonDown); }

void ButtonRotateTerrian::OnButtonDown(int type) {
    GetTransform().SetRotation(engine::Quaternion::FromEuler({0, 0, type == ButtonType ? rotate0 : rotate}));
}

void FieldSwitch::OnCreated() {
    engine::Vector2Int cell = BrickManager::GetCoordinateByPosition(GetTransform().Position().XY());
    BrickManager::Instance()->ForbidBrickGenerate(cell.x, cell.y);
}

bool FieldSwitch::IsResting() const { return GameManager::Instance()->CurrentRounds() < pressedIn + restRounds; }

void FieldSwitch::OnTriggerContact(const engine::Contact& contact) {
    auto layer = static_cast<engine::Layer>(contact.otherObject.LayerNumber());
    if ((layer != engine::Layer::Ball && layer != engine::Layer::Drill) || IsResting()) return;
    pressedIn = GameManager::Instance()->CurrentRounds();
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, ButtonType);
}

void FieldSwitch::OnFrame() {
    if (glow) glow->SetActive(!IsResting());
    if (lamp) lamp->color = IsResting() ? engine::Color{0.45f, 0.5f, 0.7f, 1} : engine::Color{1, 0.886f, 0.478f, 1};
}

}  // namespace Vantorel
