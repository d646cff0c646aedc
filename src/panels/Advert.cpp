#include "panels/Advert.h"

#include <utility>

#include "core/PlatformPort.h"
#include "core/ServiceSettings.h"

namespace Vantorel {

void LoadRewardedAd(RewardType reward, std::string message) {
    PlatformPort::Get().LoadAd(static_cast<int>(AdType::Rewarded), static_cast<int>(reward), std::move(message));
}

}  // namespace Vantorel
