// The introductions of features. Each has a key and a list of steps; in each step the player presses one button. `GuideManager` runs them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace Vantorel {

struct GuideInfo {
    std::string guideID;  ///< id of the `UGuide` on the step's button
    std::string panelID;  ///< the panel that opens after the click, besides what the button does itself; empty: none
};

class GuideConst {
public:
    static constexpr const char *CHEST = "Chest", *CHIP = "Chip", *SKIN = "Skin", *CIRCUIT = "Circuit", *ENDLESS = "Endless", *BONUS = "Bonus",
                                *CHALLENGE = "Challenge";

    /// Empty if the key has no steps: then it only records that the player has seen the feature.
    static const std::vector<GuideInfo>& Steps(std::string_view key);
    /// The feature that a key introduces. None if there is no such key.
    static ExternalSystem System(std::string_view key);
    /// The key that introduces a feature. Empty if the feature has no introduction.
    static const std::string& KeyOf(ExternalSystem system);
    /// The panel that has to be open before this one can open. Empty if it opens from anywhere.
    static std::string_view PrePanel(std::string_view panelID);
};

}  // namespace Vantorel
