// The end of the first teaching: the old stump comes, and takes back the marbles that were only lent. Then the field moves on.
#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "ui/game/battle/BaseHint.h"

namespace Vantorel {

class StartGameBossHint final : public BaseHint {
public:
    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::Transform> startPos, playPos, endPos;
    engine::Ref<engine::Object> ball;  ///< flies at the character,
    engine::Ref<engine::Object> bomb;  ///< and this is what it does there
    int ballsLeft = 1;

    void Init(const HintSetting& setting) override;
    FIELDS_AND(BaseHint, sprite, startPos, playPos, endPos, ball, bomb, ballsLeft)

private:
    engine::Routine Show();
    engine::Routine Growl();
    engine::Routine Steal();
};

}  // namespace Vantorel
