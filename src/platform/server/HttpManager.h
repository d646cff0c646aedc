// The client of the game's own server: the player's record, rankings, the time, and the orders that wait for delivery.
//
// It sends what it is given. When the record goes up is the archive's affair.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/Singleton.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

namespace Vantorel {

class HttpManager : public PersistentSingleton<HttpManager> {
public:
    using Reply = std::function<void(const std::string& text)>;
    using Failure = std::function<void()>;

    // Bodies are JSON texts. Without an answer there is no reply, but a failure.
    void UpdatePlayerData(std::string body, Reply reply, Failure failure = {});
    void QueryPlayerDate(std::string body, Reply reply, Failure failure = {});
    void UpdateRankData(std::string body, Reply reply = {});
    void QueryRankData(std::string body, Reply reply);

    /// Asks every second, until an answer has set the trusted clock.
    void QueryTime();
    /// Delivers what the server lists as earned, as soon as it is known whose record this is. Asks until there is an answer.
    void QueryPayment();
    /// The same every two seconds, until there was something to deliver.
    void PollPayment();

    /// One request. Whoever drops the exchange ends it.
    static std::shared_ptr<engine::HttpExchange> Post(std::string url, std::string body, float timeout, float grace = 0);
    /// A server that is away is one warning, until it answers again.
    static void Note(const engine::HttpReply& reply);

    void OnFirstFrame() override { QueryTime(); }

private:
    engine::Routine AsyncPostJson(std::string url, std::string body, Reply reply, Failure failure, float timeout, float grace);
    engine::Routine PollQueryTime(std::string body);
    engine::Routine PollingPayment(bool isOrderDue);

    bool getTime_ = false;
    engine::RoutineHandle payment_;
};

}  // namespace Vantorel
