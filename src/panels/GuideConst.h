// The tutorials of new features. Each has a key and a list of steps; in each step the player presses one button. `GuideManager` runs them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace Vantorel {

struct GuideInfo {
    std::string guideID;  ///< id of the `UGuide`, the highlight on the button that the player has to press
    std::string panelID;  ///< id of a panel to open after the player has pressed the button, if the button doesn't open it itself; may be empty
};

class GuideConst {
public:
    static constexpr const char *CHEST = "Chest", *CHIP = "Chip", *SKIN = "Skin", *CIRCUIT = "Circuit", *ENDLESS = "Endless", *BONUS = "Bonus",
                                *CHALLENGE = "Challenge";

    /// Returns the steps of the tutorial with this key, or an empty list if there are none.
    static const std::vector<GuideInfo>& Steps(std::string_view key);
    /// Returns the feature that the tutorial with this key explains. `ExternalSystem::None` if the key is unknown.
    static ExternalSystem System(std::string_view key);
    /// Returns the key of the feature's tutorial. Empty if the feature has none.
    static const std::string& KeyOf(ExternalSystem system);
    /// Returns the id of the panel that has to be open before the panel `panelID` can be opened. Empty if `panelID` can be opened from anywhere.
    static std::string_view PrePanel(std::string_view panelID);
};

}  // namespace Vantorel
