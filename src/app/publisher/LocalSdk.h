// The account kit, played on this machine. Its answers are messages to the callback object, like those of the real one.
//
// An account is a name without a password: the server answers this machine only. So an empty data folder finds its record again, and
// no secret lies on the disk.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/system/JavaBridge.h"

namespace Vantorel {

class LocalSdk final : public engine::JavaObject, public std::enable_shared_from_this<LocalSdk> {
public:
    explicit LocalSdk(std::string account);
    /// Methods that it does not know do nothing.
    engine::JavaValue Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) override;

private:
    using Arguments = std::vector<engine::JavaValue>;

    void Answer(const char* type, int code, const engine::Json& data) const;
    void AnswerExtendFunc(const engine::Json& answer) const;

    void Login();
    void Logout();
    void ShowAccount() const;
    void ExtendFunc(const std::string& text);
    void LoadAd(const engine::Json& request) const;
    void ShowAd(const engine::Json& request);
    /// The reward lies with the server, or without one here, before the game hears that it has earned it.
    void Grant(const engine::Json& request);
    void TellOfAdvert(const char* event, const engine::Json& count) const;
    // Adverts that were watched, and that the server does not know yet. They outlive the program: a watched advert pays.
    std::string OrdersKey();
    engine::Json OpenOrders();
    void KeepOrders(const engine::Json& orders);
    /// One after the other, until the server has them all.
    void ReportOrders();
    static void ShowPage(const std::string& address);

    std::string module_;  ///< the callback object
    std::map<std::string, std::string> properties_;
    bool isLoggedIn_ = false, isReporting_ = false;
};

}  // namespace Vantorel
