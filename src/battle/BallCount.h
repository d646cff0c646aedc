// Shows beside the character how many balls the next shot has, while the turn waits for the player.
#pragma once

#include "core/RemainEvent.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

class BallCount final : public engine::Component {
public:
    engine::Ref<engine::Object> look;  ///< the visible part; hidden unless the turn waits for a shot
    engine::Ref<engine::TextRenderer> text;
    RemainEvent pendingChanges;  ///< the number also stays visible while an animation that changes it keeps a `Hold` of this

    void OnFrame() override;
    FIELDS(look, text)
};

}  // namespace Vantorel
