// Installs local stand-ins for the publisher's services: accounts, adverts, crash reports and notifications. If the game has no server, they also
// answer its requests for the login, rewards and rankings.
#pragma once

#include <string>

#include "engine/base/Enum.h"

namespace Vantorel {

/// How the stand-in for the publisher's SDK answers a login; tests change this. `Silent`: it never answers. `Twice`: it sends the same answer twice.
enum class LoginMood { Good, Refused, Silent, Twice };
ENUM_NAMES(LoginMood, Good, Refused, Silent, Twice)
/// How the stand-in for the publisher's SDK answers when the game loads an advert; tests change this. `Missing`: there is no advert.
/// `ForAnotherUnit`: the answer names another advert than the requested one. `Silent`: it never answers.
enum class AdvertMood { Good, Missing, ForAnotherUnit, Silent };
ENUM_NAMES(AdvertMood, Good, Missing, ForAnotherUnit, Silent)

/// How the stand-ins for the publisher's services behave. Tests and scripts change it through `Get`.
struct PublisherMoods {
    LoginMood login = LoginMood::Good;
    float loginDelay = 0;  ///< seconds that the stand-in for the publisher's SDK waits before it answers a login
    AdvertMood advert = AdvertMood::Good;
    std::string country = "null";  ///< the player's country, in two letters; "null": unknown
    /// Whether the stand-in for the publisher's SDK sends the numbers in its advert messages as text, as the real SDK may do.
    bool writesCountsAsText = false;

    static PublisherMoods& Get();
};

/// Installs the local stand-ins for the publisher's services until the engine ends. `account`: name of the player's account; empty: the default
/// account of this machine.
void InstallPublisher(std::string account = "");

}  // namespace Vantorel
