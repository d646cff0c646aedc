// The introductions of features: each has a key, and leads over a few buttons, one after the other.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace Vantorel {

struct GuideInfo {
    std::string guideID;  ///< of the guide widget on the step's button
    std::string panelID;  ///< where the click on that button leads, beside what the button does itself; empty: nowhere
};

class GuideConst {
public:
    static constexpr const char *CHEST = "Chest", *CHIP = "Chip", *SKIN = "Skin", *CIRCUIT = "Circuit", *ENDLESS = "Endless", *BONUS = "Bonus",
                                *CHALLENGE = "Challenge";

    /// None: the key only marks that its feature was seen.
    static const std::vector<GuideInfo>& Steps(std::string_view key);
    /// The feature that a key introduces, and the other way round; None and an empty text for what has no introduction.
    static ExternalSystem System(std::string_view key);
    static const std::string& KeyOf(ExternalSystem system);
    /// The panel from which one gets to another; empty: it opens from anywhere.
    static std::string_view PrePanel(std::string_view panelID);
};

}  // namespace Vantorel
