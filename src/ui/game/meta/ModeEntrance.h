// The button of a mode on `FubenPanel`: what the mode can pay and what it costs or, while it is locked, what opens it.
#pragma once

#include <string>

#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/CommonIconNum.h"
#include "ui/game/ItemLayout.h"

namespace Vantorel {

class ModeEntrance final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> rootButton;   ///< its controllers "mode" and "lock" choose the looks
    engine::Ref<Lumora::UText> titieTxt, openTimeTxt, lockText, vitalityNum;
    engine::Ref<ItemLayout> rewards;
    LevelType type = LevelType::Challenge;
    bool isLock = false;

    /// Shows a mode. Unlocks it first if its condition has been met since the last visit.
    void Init(LevelType mode);
    /// Updates the time that is left of the day. The ranking of the endless run ends with the day.
    void RefreshForSecond();

    /// The time until `target`, UTC seconds of the trusted clock, as "05M 07S", "03H 20M" or "01D 01H 01M".
    static std::string DeltaTimeDHMS(int target);
    /// The same as "27:05:09", at most "99:59:59".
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
