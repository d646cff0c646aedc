#include "app/LocalServices.h"

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

namespace {

engine::Routine WatchAdvert(RewardType reward, std::string message) {
    co_await engine::RealSeconds(1);
    PaymentUtil::DealWithReward(reward, message);
}

}  // namespace

void LocalServices::Install() {
    static LocalServices services;
    services = LocalServices();
    PlatformPort::Install(&services);
}

void LocalServices::Login() {
    hasLogin_ = true;
    ArchiveUtil::OnLoginFinished();
}

void LocalServices::LoadAd(int, int rewardType, std::string message) {
    if (SceneController* game = SceneController::Instance()) game->Start(WatchAdvert(static_cast<RewardType>(rewardType), std::move(message)));
}

}  // namespace Vantorel
