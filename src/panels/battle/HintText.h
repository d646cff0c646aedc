// The text of a hint, with a shadow, in the player's language. It may count down the rounds that are left.
#pragma once

#include <array>
#include <string>

#include "engine/canvas/Widgets.h"

namespace Vantorel {

class HintText final : public engine::Component {
public:
    engine::Ref<engine::CanvasText> Back, Front;
    std::string StringKey;
    /// Values for the placeholders in the text. The third one counts down the rounds; it has to begin with the number in `RoundCnt`.
    std::array<std::string, 3> Formart;
    int RoundCnt = 0;

    void UpdateText();
    void OnRoundEnd();

    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(Back, Front, StringKey, Formart, RoundCnt)
};

}  // namespace Vantorel
