// The client of the game's own server: sends requests for the player record, the rankings, the time, and orders that have to be delivered.
//
// When the player record is uploaded is not decided here, but in archive/ArchiveServer.cpp.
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

    /// Uploads the player record. `body`: the JSON text of the request. Either `reply` is called with the text of the answer, or `failure` if there
    /// is no valid answer.
    void UpdatePlayerData(std::string body, Reply reply, Failure failure = {});
    void QueryPlayerDate(std::string body, Reply reply, Failure failure = {});
    void UpdateRankData(std::string body, Reply reply = {});
    void QueryRankData(std::string body, Reply reply);

    /// Requests the server's time every second, until an answer has set the trusted clock.
    void QueryTime();
    /// Delivers the player's open orders, such as rewards of adverts. Repeats the request until it is answered, and waits until it is known
    /// which account the player record belongs to.
    void QueryPayment();
    /// Delivers the player's open orders, and asks the server again every two seconds until there was a new order. For use after an advert.
    void PollPayment();

    /// Sends a POST request. It is cancelled when the last reference to the returned exchange is dropped.
    static std::shared_ptr<engine::HttpExchange> Post(std::string url, std::string body, float timeout, float grace = 0);
    /// Logs a warning if a request has failed, but only the first time until the server answers again.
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
