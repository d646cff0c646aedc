// Attribution events, under the names that the publisher's reports know.
#pragma once

#include <string>
#include <string_view>

#include "core/GameTypes.h"
#include "core/PlatformPort.h"

namespace Vantorel {

inline void LogAfCommon(std::string_view name) { PlatformPort::Get().Track(name); }
inline void LogAfTest(std::string_view name) { PlatformPort::Get().Track("ts_" + std::string(name)); }
/// An aid from the bag is about to be used.
inline void LogAfProp(PropTypeNew prop) {
    constexpr std::string_view NAMES[] = {"", "aim", "universal", "rocked", "intobe", ""};
    LogAfTest(NAMES[static_cast<int>(prop)]);
}
/// "shop", "double", "re", "circuit", "talent": where an advert was asked for.
inline void LogAfClickAd(std::string_view place) { LogAfTest("viewad_" + std::string(place)); }
/// "home", "shop", "event", "skin", "fuben": the tabs of the home screen.
inline void LogAfClick(std::string_view tab) { LogAfTest("click" + std::string(tab)); }
inline void LogAfGuideStart(std::string_view guide) { PlatformPort::Get().Track("guide_start_" + std::string(guide)); }
inline void LogAfGuideEnd(std::string_view guide) { PlatformPort::Get().Track("guide_end_" + std::string(guide)); }

}  // namespace Vantorel
