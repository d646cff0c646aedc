// The publisher's services of a game that has none: the login succeeds at once, and adverts are over after a second.
#pragma once

#include "core/PlatformPort.h"

namespace Vantorel {

class LocalServices final : public PlatformPort {
public:
    static void Install();

    bool HasLogin() override { return hasLogin_; }
    void Login() override;
    void LoadAd(int type, int rewardType, std::string message) override;

private:
    bool hasLogin_ = false;
};

}  // namespace Vantorel
