// Beside the character while the turn waits: how many balls the next shot has.
#pragma once

#include "engine/text/TextRenderer.h"

namespace Vantorel {

class BallCount final : public engine::Component {
public:
    engine::Ref<engine::Object> look;  ///< hidden while they fly
    engine::Ref<engine::TextRenderer> text;

    void OnFrame() override;
    FIELDS(look, text)
};

}  // namespace Vantorel
