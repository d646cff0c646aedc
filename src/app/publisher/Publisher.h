// Local stand-ins for the publisher's services: accounts, adverts, crash reports and alarms. If the game has no server, they also answer the requests
// that it can't do without.
#pragma once

#include <string>

#include "engine/base/Enum.h"

namespace Vantorel {

/// How the stand-ins answer; tests and scripts choose it with `PublisherMoods::Get()`. Silent: no answer comes. Missing: there is no advert.
/// ForAnotherUnit: the answer names another advert than the one that was asked for.
enum class LoginMood { Good, Refused, Silent, Twice };
ENUM_NAMES(LoginMood, Good, Refused, Silent, Twice)
enum class AdvertMood { Good, Missing, ForAnotherUnit, Silent };
ENUM_NAMES(AdvertMood, Good, Missing, ForAnotherUnit, Silent)

struct PublisherMoods {
    LoginMood login = LoginMood::Good;
    float loginDelay = 0;  ///< seconds
    AdvertMood advert = AdvertMood::Good;
    std::string country = "null";  ///< two letters; "null": unknown
    bool writesCountsAsText = false;  ///< answers about adverts have their counts as texts, not as numbers

    static PublisherMoods& Get();
};

/// Installs the stand-ins until the engine ends. `account`: a name; empty: this machine's own.
void InstallPublisher(std::string account = "");

}  // namespace Vantorel
