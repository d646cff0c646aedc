// The publisher's side of the game, played on this machine: accounts, adverts, crash reports, alarms. And without a server its
// answers too, for what the game cannot do without.
#pragma once

#include <string>

#include "engine/base/Enum.h"

namespace Vantorel {

/// What tests and scripts make happen.
enum class LoginMood { Good, Refused, Silent, Twice };
ENUM_NAMES(LoginMood, Good, Refused, Silent, Twice)
enum class AdvertMood { Good, Missing, ForAnotherUnit, Silent };
ENUM_NAMES(AdvertMood, Good, Missing, ForAnotherUnit, Silent)

struct PublisherMoods {
    LoginMood login = LoginMood::Good;
    float loginDelay = 0;  ///< seconds
    AdvertMood advert = AdvertMood::Good;
    std::string country = "null";  ///< two letters
    bool writesCountsAsText = false;

    static PublisherMoods& Get();
};

/// Until the engine ends. An account is a name; empty: this machine's own.
void InstallPublisher(std::string account = "");

}  // namespace Vantorel
