// Plays the end of the tutorial: the tree boss comes and takes the balls that the player had only for the tutorial. Then the turn goes on.
#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "panels/battle/BaseHint.h"

namespace Vantorel {

class StartGameBossHint final : public BaseHint {
public:
    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::Transform> startPos, playPos, endPos;
    engine::Ref<engine::Object> ball;  ///< the ball that the boss throws at the character
    engine::Ref<engine::Object> bomb;  ///< the explosion where the thrown ball hits the character
    /// How many balls the player keeps when the boss takes the others.
    int ballsLeft = 1;

    void Init(const HintSetting& setting) override;
    FIELDS_AND(BaseHint, sprite, startPos, playPos, endPos, ball, bomb, ballsLeft)

private:
    engine::Routine Show();
    engine::Routine Growl();
    engine::Routine Steal();
};

}  // namespace Vantorel
