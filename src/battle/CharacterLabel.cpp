#include "battle/CharacterLabel.h"

#include "core/EventConst.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(CharacterLabel)

void CharacterLabel::OnCreated() { EventCenter::AddEventListener(START_SHOOT, this, &CharacterLabel::HideCharacterLabel); }
void CharacterLabel::OnFrame() { timer_ -= engine::Time::UnscaledDelta(); }

void CharacterLabel::HideCharacterLabel() {
    if (timer_ < 0) GetObject().SetActive(false);
}

void CharacterLabel::UpdateFlip() {
    float side = character->GetTransform().Position().x < 0 ? 1.0f : -1.0f;
    flipRoot->GetTransform().SetLocalScale({side, 1, 1});
    flipInfo->GetTransform().SetLocalScale({-side, 1, 1});
}

}  // namespace Vantorel
