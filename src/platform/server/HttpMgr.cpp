#include "platform/server/HttpMgr.h"

#include "engine/base/Log.h"
#include "platform/download/MonoObject.h"
#include "platform/server/HttpManager.h"

namespace Vantorel {

/// Returns the answer's text if its HTTP status is 200, else null.
static const std::string* Evaluate(const engine::HttpReply& reply) {
    constexpr int OK = 200;
    HttpManager::Note(reply);
    if (!reply.IsGood()) return nullptr;
    if (reply.status == OK) return &reply.text;
    engine::LogError("the server answered with the status {}: {}", reply.status, reply.text);
    return nullptr;
}

void HttpMgr::HttpAsyncPostJson(std::string url, std::string jsonMessage, Action callback, int timeout) {
    if (MonoObject* host = MonoObject::Inst()) host->Start(AsyncPostJson(std::move(url), std::move(jsonMessage), std::move(callback), timeout));
}

engine::Routine HttpMgr::AsyncPostJson(std::string url, std::string jsonMessage, Action callback, int timeout) {
    auto request = HttpManager::Post(std::move(url), std::move(jsonMessage), static_cast<float>(timeout));
    co_await request;
    const std::string* text = Evaluate(request->Reply());
    callback(text ? *text : "");
}

engine::Routine HttpMgr::SyncJsonPost(std::string url, std::shared_ptr<HttpResultData> cacheData, std::string jsonString) {
    auto request = HttpManager::Post(std::move(url), std::move(jsonString), 30);
    co_await request;
    if (const std::string* text = Evaluate(request->Reply())) cacheData->data = *text;
}

engine::Routine HttpMgr::SyncPost(std::string url, std::shared_ptr<HttpResultData> cacheData, std::map<std::string, std::string> form) {
    auto request = engine::SendHttp(getPostRequest(std::move(url), form));
    co_await request;
    if (const std::string* text = Evaluate(request->Reply())) cacheData->data = *text;
}

engine::Routine HttpMgr::ProcessRequest(engine::HttpRequest request, Action action) {
    auto sent = engine::SendHttp(std::move(request));
    co_await sent;
    const std::string* text = Evaluate(sent->Reply());
    action(text ? *text : "");
}

engine::HttpRequest HttpMgr::getPostRequest(std::string url, const std::map<std::string, std::string>& form) {
    std::string body;
    for (const auto& [name, value] : form) body += (body.empty() ? "" : "&") + engine::EscapeUrl(name) + "=" + engine::EscapeUrl(value);
    return {.url = std::move(url),
            .method = "POST",
            .body = std::move(body),
            .headers = {"Content-Type: application/x-www-form-urlencoded"},
            .timeout = 3};
}

engine::HttpRequest HttpMgr::getGetRequest(std::string url, int timeout) { return {.url = std::move(url), .timeout = static_cast<float>(timeout)}; }

engine::HttpRequest HttpMgr::getPutRequest(std::string url, std::string bytes) {
    return {.url = std::move(url), .method = "PUT", .body = std::move(bytes), .timeout = 5};
}

}  // namespace Vantorel
