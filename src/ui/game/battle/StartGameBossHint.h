// The scene that ends the first teaching: the tree boss comes and takes the balls that the player had only for the teaching. Then the turn goes on.
#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "ui/game/battle/BaseHint.h"

namespace Vantorel {

class StartGameBossHint final : public BaseHint {
public:
    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::Transform> startPos, playPos, endPos;
    engine::Ref<engine::Object> ball;  ///< thrown at the character
    engine::Ref<engine::Object> bomb;  ///< the burst where `ball` has hit the character
    /// How many balls the player keeps.
    int ballsLeft = 1;

    void Init(const HintSetting& setting) override;
    FIELDS_AND(BaseHint, sprite, startPos, playPos, endPos, ball, bomb, ballsLeft)

private:
    engine::Routine Show();
    engine::Routine Growl();
    engine::Routine Steal();
};

}  // namespace Vantorel
