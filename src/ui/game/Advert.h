// Adverts that pay the player for watching.
#pragma once

#include <string>

#include "archive/ShopManager.h"

namespace Vantorel {

/// Loads and shows an advert. When the player has watched it to its end, `PaymentUtil::DealWithReward` gives the reward. `message` tells that
/// function the details that `reward` needs, for example the id of the shop item or a list of items.
void LoadRewardedAd(RewardType reward, std::string message);

}  // namespace Vantorel
