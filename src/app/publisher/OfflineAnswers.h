// Answers the game's HTTP requests if there is no server: the login, the rewards of watched adverts, and the rankings.
#pragma once

#include <optional>
#include <string>

#include "engine/system/Http.h"

namespace Vantorel {

struct OfflineAnswers {
    /// Returns the answer to a login, or to a request for rewards of adverts or for rankings. Empty for all other requests.
    static std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request);
    /// Saves the reward of a watched advert until the game reports that the player has got it. `order`: unique id of the reward.
    static void AddGrant(const std::string& order, int reward, const std::string& message);
};

}  // namespace Vantorel
