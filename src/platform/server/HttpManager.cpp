#include "platform/server/HttpManager.h"

#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ShopManager.h"
#include "core/HttpConst.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "platform/sdk/SdkQz3.h"

namespace Vantorel {

REGISTER_COMPONENT(HttpManager)

namespace {
constexpr float POLL_TIMEOUT = 5, TIMEOUT = 30;
bool isAway = false;
AT_START = engine::RegisterReset([] { isAway = false; });
}  // namespace

std::shared_ptr<engine::HttpExchange> HttpManager::Post(std::string url, std::string body, float timeout, float grace) {
    engine::LogDebug("request.url:   {}, {} bytes", url, body.size());
    return engine::SendHttp({.url = std::move(url),
                             .method = "POST",
                             .body = std::move(body),
                             .headers = {"Content-Type: application/json"},
                             .timeout = timeout,
                             .grace = grace});
}

void HttpManager::Note(const engine::HttpReply& reply) {
    if (std::exchange(isAway, !reply.IsGood()) || reply.IsGood()) return;
    engine::LogWarning("the server does not answer: {}", reply.error);
}

engine::Routine HttpManager::AsyncPostJson(std::string url, std::string body, Reply reply, Failure failure, float timeout, float grace) {
    auto request = Post(std::move(url), std::move(body), timeout, grace);
    co_await request;
    engine::HttpReply answer = request->Reply();
    try {
        if (answer.IsGood() && reply) reply(answer.text);
    } catch (const std::exception& problem) {  // the answer was malformed, for example an error page
        answer.error = problem.what();
    }
    Note(answer);
    if (!answer.IsGood() && failure) failure();
}

void HttpManager::UpdatePlayerData(std::string body, Reply reply, Failure failure) {
    constexpr float GRACE = 1;  // seconds that the upload of the last save may still take when the game is closed
    Start(AsyncPostJson(HttpConst::updateUrl(), std::move(body), std::move(reply), std::move(failure), TIMEOUT, GRACE));
}
void HttpManager::QueryPlayerDate(std::string body, Reply reply, Failure failure) {
    Start(AsyncPostJson(HttpConst::queryUrl(), std::move(body), std::move(reply), std::move(failure), TIMEOUT, 0));
}
void HttpManager::UpdateRankData(std::string body, Reply reply) {
    Start(AsyncPostJson(HttpConst::updateRankUrl(), std::move(body), std::move(reply), {}, TIMEOUT, 0));
}
void HttpManager::QueryRankData(std::string body, Reply reply, Failure failure) {
    Start(AsyncPostJson(HttpConst::queryRankUrl(), std::move(body), std::move(reply), std::move(failure), TIMEOUT, 0));
}

// --- Time ---

void HttpManager::QueryTime() {
    if (HttpConst::HasServer()) Start(PollQueryTime(engine::JsonText(ArchiveUtil::GetBaseMessage())));
}

engine::Routine HttpManager::PollQueryTime(std::string body) {
    auto hear = [this](const std::string& text) {
        engine::Json answer = engine::ParseJson(text, "the server's time");
        int seconds = answer.value("server_timestamp", -1);
        if (seconds < GameUtil::RELEASE) return;  // no time, or an impossible one: the next answer may be better
        GameUtil::SetServerTime(seconds);
        getTime_ = true;
    };
    for (; !getTime_; co_await engine::Seconds(1)) Start(AsyncPostJson(HttpConst::timeUrl(), body, hear, {}, POLL_TIMEOUT, 0));
}

// --- Orders ---

void HttpManager::QueryPayment() {
    if (!payment_.IsRunning()) payment_ = Start(PollingPayment(false));
}

void HttpManager::PollPayment() {
    payment_.Stop();
    payment_ = Start(PollingPayment(true));
}

engine::Routine HttpManager::PollingPayment(bool isOrderDue) {
    for (;; co_await engine::RealSeconds(2)) {  // the player may watch an advert over a paused battle
        const int ownership = ArchiveUtil::Ownership();
        if (ownership == 0 || !SdkQz3::inst().hasLogin()) continue;  // it isn't known yet which account the player record belongs to
        const std::vector<std::string> told = PaymentUtil::Delivered();
        engine::Json question = ArchiveUtil::GetBaseMessage();
        question["delivered"] = told;
        bool isOver = false;
        auto deliver = [&](const std::string& text) {
            if (ArchiveUtil::Ownership() == ownership) isOver = PaymentUtil::DealWithPayment(text, told) > 0 || !isOrderDue;
        };
        // Never two requests at the same time: a late answer, from before the server knew of a delivery, would deliver the same order again.
        co_await AsyncPostJson(HttpConst::paymentUrl(), engine::JsonText(question), deliver, {}, POLL_TIMEOUT, 0);
        if (isOver) co_return;
    }
}

}  // namespace Vantorel
