// One of the three doors on the modes' page: what its mode can bring and what it costs, or why it is still closed.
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

    /// Opens the mode if its condition has been met since the last visit.
    void Init(LevelType mode);
    /// What is left of the day, which ends with the ranking of the endless run.
    void RefreshForSecond();

    /// Until a second of the trusted clock, in the units that matter: "05M 07S", "03H 20M", "01D 01H 01M".
    static std::string DeltaTimeDHMS(int target);
    /// "27:05:09", at most "99:59:59".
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
