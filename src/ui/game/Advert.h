// Adverts that pay the player for watching.
#pragma once

#include <string>

#include "archive/ShopManager.h"

namespace Vantorel {

/// Loads an advert and shows it. Once the player has watched it to its end, `PaymentUtil::DealWithReward` gives the reward. `message` is passed on
/// to that function; its meaning depends on `reward`: the id of a shop item, the node to unlock, a list of items.
void LoadRewardedAd(RewardType reward, std::string message);

}  // namespace Vantorel
