// The client of the game's own server: sends requests for the player record, the rankings, the time, and the player's orders (rewards that he hasn't
// received yet).
//
// archive/ArchiveServer.cpp decides when the player record is uploaded.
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

    /// Uploads the player record. `body`: the JSON text of the request. `reply`: called with the text of the server's answer. `failure`: called if
    /// there is no valid answer.
    void UpdatePlayerData(std::string body, Reply reply, Failure failure = {});
    void QueryPlayerDate(std::string body, Reply reply, Failure failure = {});
    void UpdateRankData(std::string body, Reply reply = {});
    void QueryRankData(std::string body, Reply reply, Failure failure);

    /// Requests the server's time every second, until an answer has set the trusted clock (GameUtil.h). A no-op if the game has no server.
    void QueryTime();
    /// Asks the server for the player's open orders, such as rewards of adverts, and delivers them. Waits until it is known which account the player
    /// record belongs to, and repeats the request until the server has answered.
    void QueryPayment();
    /// Like `QueryPayment`, but asks the server every two seconds until it has sent a new order. Called after an advert, whose reward may arrive
    /// late.
    void PollPayment();

    /// Sends a POST request with JSON. Keep the returned exchange until the answer arrives: if it is dropped, the request is cancelled. `timeout`:
    /// seconds after which the request fails. `grace`: if above 0, the request goes on even if the exchange is dropped. When the game is closed, it
    /// then waits up to this many seconds for the request.
    static std::shared_ptr<engine::HttpExchange> Post(std::string url, std::string body, float timeout, float grace = 0);
    /// Logs a warning if a request has failed. After that, logs no further failure until a request has succeeded.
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
