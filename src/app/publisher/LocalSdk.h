// A local stand-in for the publisher's SDK, which offers accounts, adverts and web pages. Like the real SDK, it answers with messages to a callback
// object.
//
// An account is only a name, without a password, because only this machine can reach the game's server. The name of the default account is always the
// same on this machine. So the player gets his player record back from the server even if the data folder was deleted.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Routine.h"
#include "engine/system/JavaBridge.h"

namespace Vantorel {

class LocalSdk final : public engine::JavaObject, public std::enable_shared_from_this<LocalSdk> {
public:
    explicit LocalSdk(std::string account);
    /// Runs the SDK's method with this name. A no-op if this stand-in doesn't have the method.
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
    /// Saves the reward of a watched advert on the server or, if there is none, on this device. Then tells the game that the player has earned the
    /// reward.
    void Grant(const engine::Json& request);
    void TellOfAdvert(const char* event, const engine::Json& count) const;
    // Returns the key under which this account's open orders are saved on this device: watched adverts that the server doesn't know yet. So the
    // player gets his reward even if the program ends before the server answers.
    std::string OrdersKey();
    engine::Json OpenOrders();
    void KeepOrders(const engine::Json& orders);
    /// Reports the watched adverts that the server doesn't know yet, one after the other. When the server has confirmed an advert, tells the game
    /// that the player has earned the reward. Tries again until the server has confirmed them all.
    void ReportOrders();
    /// Calls `ReportOrders` after a short pause.
    static engine::Routine ReportLater(std::shared_ptr<LocalSdk> self);
    static void ShowPage(const std::string& address);

    std::string module_;  ///< name of the object to which the SDK sends its answers
    std::map<std::string, std::string> properties_;
    bool isLoggedIn_ = false, isReporting_ = false;
};

}  // namespace Vantorel
