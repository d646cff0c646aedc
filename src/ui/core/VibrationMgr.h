// Plays short vibrations of the device by name. A game can install its own service with `SetVibrationMgr`.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"

namespace Lumora {

enum class EHapticsType { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };
ENUM_NAMES(EHapticsType, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact)

class VibrationMgr {
public:
    virtual ~VibrationMgr() = default;
    static VibrationMgr& Instance();
    static void SetVibrationMgr(std::shared_ptr<VibrationMgr> vibrationMgr);

    virtual void InitializeHaptics() {}
    virtual void ReleaseHaptics() {}
    virtual void Vibrate();
    /// Plays a vibration. `id` is the name or number of an `EHapticsType`, such as "Success"; any other text does nothing.
    virtual void Haptic(std::string_view id);
    virtual std::vector<std::string> GetHapticIDs() const;
};

}  // namespace Lumora
