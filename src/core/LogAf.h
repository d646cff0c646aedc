// Reports the player's actions to the advertising service, which knows from which advert he came. So the publisher can compare adverts.
#pragma once

#include <string>
#include <string_view>

#include "core/GameTypes.h"
#include "core/PlatformPort.h"

namespace Vantorel {

inline void LogAfCommon(std::string_view name) { PlatformPort::Get().Track(name); }
inline void LogAfTest(std::string_view name) { PlatformPort::Get().Track("ts_" + std::string(name)); }
/// Reports that the player has pressed the button of a power-up, even if he can't use the power-up now.
inline void LogAfProp(PropTypeNew prop) {
    constexpr std::string_view NAMES[] = {"", "aim", "universal", "rocked", "intobe", ""};
    LogAfTest(NAMES[static_cast<int>(prop)]);
}
/// Reports that the player has pressed a button that shows an advert. `place` names the button: "shop", "double", "re", "circuit" or "talent".
inline void LogAfClickAd(std::string_view place) { LogAfTest("viewad_" + std::string(place)); }
/// Reports a press on a tab of the home screen: "home", "shop", "event", "skin" or "fuben".
inline void LogAfClick(std::string_view tab) { LogAfTest("click" + std::string(tab)); }
inline void LogAfGuideStart(std::string_view guide) { PlatformPort::Get().Track("guide_start_" + std::string(guide)); }
inline void LogAfGuideEnd(std::string_view guide) { PlatformPort::Get().Track("guide_end_" + std::string(guide)); }

}  // namespace Vantorel
