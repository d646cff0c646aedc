// Helpers to send HTTP requests, for the classes around the publisher's SDK. Functions that return a routine send nothing until the caller starts the
// routine. Requests for the player record, rankings and orders are in HttpManager.h.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

namespace Vantorel {

class HttpMgr {
public:
    /// Callback for the end of a request. `text`: the text of the answer; empty if the request has failed.
    using Action = std::function<void(const std::string& text)>;
    /// Receives the text of the answer to a request. Stays unchanged if the request has failed.
    struct HttpResultData {
        std::string data;
    };

    /// Sends a POST request with JSON, and returns immediately. The request survives scene changes. `callback` gets the text of the answer, or an
    /// empty text if the request fails. `timeout`: seconds after which the request fails.
    static void HttpAsyncPostJson(std::string url, std::string jsonMessage, Action callback, int timeout);
    static engine::Routine AsyncPostJson(std::string url, std::string jsonMessage, Action callback, int timeout);
    static engine::Routine SyncJsonPost(std::string url, std::shared_ptr<HttpResultData> cacheData, std::string jsonString);
    static engine::Routine SyncPost(std::string url, std::shared_ptr<HttpResultData> cacheData, std::map<std::string, std::string> form);
    static engine::Routine ProcessRequest(engine::HttpRequest request, Action action);

    static engine::HttpRequest getPostRequest(std::string url, const std::map<std::string, std::string>& form);
    static engine::HttpRequest getGetRequest(std::string url, int timeout);
    static engine::HttpRequest getPutRequest(std::string url, std::string bytes);
};

}  // namespace Vantorel
