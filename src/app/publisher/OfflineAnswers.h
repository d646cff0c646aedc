// Answers HTTP requests of the game if it has no server: for the login, the rewards of watched adverts, and the rankings.
#pragma once

#include <optional>
#include <string>

#include "engine/system/Http.h"

namespace Vantorel {

struct OfflineAnswers {
    /// Answers a request about the login, rewards of adverts or rankings, and saves what the request reports, such as a new score. Returns nothing
    /// for all other requests.
    static std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request);
    /// Saves the reward of a watched advert until the game reports that it has given it to the player. `order`: unique id of the reward. `reward`:
    /// the number of its `RewardType`. `message`: details of the reward, see `PaymentUtil::DealWithReward`.
    static void AddGrant(const std::string& order, int reward, const std::string& message);
};

}  // namespace Vantorel
