// Answers the game's HTTP requests if there is no server: the login, the rewards of watched adverts, and the rankings.
#pragma once

#include <optional>
#include <string>

#include "engine/system/Http.h"

namespace Vantorel {

struct OfflineAnswers {
    /// Empty for all other requests.
    static std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request);
    /// Adds the reward of a watched advert. It stays in the list until the game reports that the player has got it.
    static void AddGrant(const std::string& order, int reward, const std::string& message);
};

}  // namespace Vantorel
