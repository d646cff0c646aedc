// Adverts that the player watches for a reward.
#pragma once

#include <string>

#include "archive/ShopManager.h"

namespace Vantorel {

/// Loads an advert and shows it. After the player has watched it, `PaymentUtil::DealWithReward` gives him the reward. `message` is passed on to that
/// function and contains the details that `reward` needs, such as the id of a shop item. If the player isn't logged in, opens the login instead.
void LoadRewardedAd(RewardType reward, std::string message);

}  // namespace Vantorel
