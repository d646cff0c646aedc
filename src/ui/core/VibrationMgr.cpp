#include "ui/core/VibrationMgr.h"

#include <array>

#include "engine/base/Statics.h"
#include "engine/system/Haptics.h"

namespace Lumora {

namespace {

std::shared_ptr<VibrationMgr> installedVibration;
AT_START = engine::RegisterReset([] { installedVibration.reset(); });

// Seconds, and strengths from 0 to 1.
constexpr float SHORT = 0.02f, MEDIUM = 0.04f, LONG = 0.08f;
constexpr float LIGHT = 40 / 255.0f, FIRM = 120 / 255.0f, FULL = 1;

template <size_t N>
void Play(const std::array<float, N>& seconds, const std::array<float, N>& amplitudes) {
    engine::Haptics::Play(seconds, amplitudes);
}

void Trigger(EHapticsType type) {
    switch (type) {
        case EHapticsType::Selection:
        case EHapticsType::LightImpact: return Play<1>({SHORT}, {LIGHT});
        case EHapticsType::MediumImpact: return Play<1>({MEDIUM}, {FIRM});
        case EHapticsType::HeavyImpact: return Play<1>({LONG}, {FULL});
        case EHapticsType::Success: return Play<4>({0, SHORT, SHORT, LONG}, {0, LIGHT, 0, FULL});
        case EHapticsType::Warning: return Play<4>({0, LONG, SHORT, MEDIUM}, {0, FULL, 0, FIRM});
        case EHapticsType::Failure: return Play<8>({0, MEDIUM, SHORT, MEDIUM, SHORT, LONG, SHORT, SHORT}, {0, FIRM, 0, FIRM, 0, FULL, 0, LIGHT});
    }
}

}  // namespace

VibrationMgr& VibrationMgr::Instance() {
    if (!installedVibration) installedVibration = std::make_shared<VibrationMgr>();
    return *installedVibration;
}
void VibrationMgr::SetVibrationMgr(std::shared_ptr<VibrationMgr> vibrationMgr) { installedVibration = std::move(vibrationMgr); }

void VibrationMgr::Vibrate() { Play<1>({MEDIUM}, {FULL}); }

void VibrationMgr::Haptic(std::string_view id) {
    if (auto type = engine::ParseEnum<EHapticsType>(id)) Trigger(*type);
}

std::vector<std::string> VibrationMgr::GetHapticIDs() const {
    std::vector<std::string> ids;
    for (const engine::EnumEntry& entry : engine::EnumOf<EHapticsType>().Entries()) ids.push_back(entry.name);
    return ids;
}

}  // namespace Lumora
