// Adverts that pay the player for watching.
#pragma once

#include <string>

#include "archive/ShopManager.h"

namespace Vantorel {

/// Once the player has watched one to its end, `PaymentUtil::DealWithReward` gives the reward; `message` is what that kind needs to know.
void LoadRewardedAd(RewardType reward, std::string message);

}  // namespace Vantorel
