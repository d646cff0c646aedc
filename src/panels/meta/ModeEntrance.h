// The button of a game mode, such as the challenges, on `FubenPanel`. Shows the mode's rewards and, while the mode is locked, how to unlock it.
#pragma once

#include <string>

#include "core/GameTypes.h"
#include "panels/CommonIconNum.h"
#include "panels/ItemLayout.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class ModeEntrance final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> rootButton;   ///< the button itself, which opens or starts the mode
    engine::Ref<Lumora::UText> titieTxt, openTimeTxt, lockText, vitalityNum;
    engine::Ref<ItemLayout> rewards;
    LevelType type = LevelType::Challenge;
    bool isLock = false;

    /// Makes this the button of a game mode. If the player has just met the condition for the mode, also unlocks the mode and starts its tutorial.
    void Init(LevelType mode);
    /// Updates the text with the time until the next day (UTC), when endless runs get other rules. Called once a second.
    void RefreshForSecond();
    void OnFrame() override;

    /// Returns the time from now until `target` (UTC seconds) as text: "05M 07S", "03H 20M" or "01D 01H 01M".
    static std::string DeltaTimeDHMS(int target);
    /// Returns the time from now until `target` (UTC seconds) as hours, minutes and seconds: "27:05:09", at most "99:59:59".
    static std::string DeltaTimeColonHMS(int target);

    FIELDS(rootButton, titieTxt, openTimeTxt, lockText, vitalityNum, rewards)

private:
    struct Mode;
    static const Mode MODES[];
    static const Mode& Find(LevelType mode);

    void CheckLock();
    void OnButtonClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
