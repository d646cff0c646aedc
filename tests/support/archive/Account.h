// Stands in for the publisher's login, for tests: the player has an account, and is logged in from the start unless `hasLogin` is false.
#pragma once

#include <string>

#include "core/PlatformPort.h"

namespace test {

struct Account : Vantorel::PlatformPort {
    explicit Account(bool hasLogin = true) : isIn(hasLogin) { Install(this); }
    ~Account() override { Install(nullptr); }
    std::string Pid() override { return "4711"; }
    std::string Username() override { return "Mira"; }
    bool HasLogin() override { return isIn; }
    void Login() override { isIn = true; }
    void Logout() override { isIn = false; }
    bool isIn;
};

}  // namespace test
