// Words of a hint with a shadow, in the player's language. They may count the rounds that are left.
#pragma once

#include <array>
#include <string>

#include "engine/canvas/Widgets.h"

namespace Vantorel {

class HintText final : public engine::Component {
public:
    engine::Ref<engine::CanvasText> Back, Front;
    std::string StringKey;
    std::array<std::string, 3> Formart;  ///< fill the text's gaps; the last one is the count of rounds, from the first round's end on
    int RoundCnt = 0;

    void UpdateText();
    void OnRoundEnd();

    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(Back, Front, StringKey, Formart, RoundCnt)
};

}  // namespace Vantorel
