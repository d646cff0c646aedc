#include "ui/game/Advert.h"

#include <utility>

#include "core/PlatformPort.h"

namespace Vantorel {

void LoadRewardedAd(RewardType reward, std::string message) {
    constexpr int REWARDED = 4;  // the publisher's number for this kind of advert
    PlatformPort::Get().LoadAd(REWARDED, static_cast<int>(reward), std::move(message));
}

}  // namespace Vantorel
