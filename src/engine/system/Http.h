// Sends HTTP requests, in two ways:
//
//     auto request = SendHttp({.url = address, .method = "POST", .body = text});   // on the main thread
//     co_await request;
//     if (request->Reply().IsGood()) Use(request->Reply().text);
//
//     HttpReply reply = RunHttp({.url = address}, file, stop);                      // on a worker; `file` is an HttpSink that takes the answer
//
// Plain http is only allowed to this machine (127.0.0.0/8, ::1, "localhost"). All other hosts need https and a valid certificate.
// Only GET requests follow redirects. These obey the same rule, and never lead from https to http.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct HttpRequest {
    std::string url;
    std::string method = "GET";
    std::string body;
    std::vector<std::string> headers;  ///< lines such as "Content-Type: application/json"
    /// Seconds after which the request fails, even if data is still arriving; 0: no limit. The count starts again after each redirect.
    float timeout = 30;
    float silence = 0;  ///< seconds without any data, at least 1, after which the request fails; 0: no limit
    /// If above 0, the request goes on even if its `HttpExchange` is dropped. When the engine ends, it first waits up to this many seconds for the
    /// request. For messages that must arrive although nobody needs the answer.
    float grace = 0;
};

struct HttpReply {
    std::string error;  ///< what went wrong; empty if a whole answer with a status from 200 to 299 has arrived
    int status = 0;  ///< the HTTP status; 0 if there was no answer
    std::string text;  ///< the answer's body; empty after an error, and from `RunHttp`, which passes the body to its `HttpSink`
    bool IsGood() const { return error.empty(); }
};

/// A request that `SendHttp` has sent. It is cancelled when the last pointer to it is dropped, unless its `HttpRequest::grace` is above 0.
class HttpExchange {
public:
    HttpExchange() = default;
    HttpExchange(const HttpExchange&) = delete;
    ~HttpExchange();
    /// True once the reply has arrived, or the request has failed. Changes only at the start of a frame.
    bool IsDone() const { return isDone_; }
    const HttpReply& Reply() const { return reply_; }

private:
    friend std::shared_ptr<HttpExchange> SendHttp(HttpRequest request);
    std::stop_source stop_;
    HttpReply reply_;
    bool isDone_ = false;
    bool endsWithThis_ = true;
};

/// Sends a request and returns immediately; `co_await` the result to wait for the reply. Keep the result until then: dropping it cancels the request,
/// unless `HttpRequest::grace` is above 0. An answer above 16 MB is an error.
[[nodiscard]] std::shared_ptr<HttpExchange> SendHttp(HttpRequest request);

/// Lets a function answer the requests of `SendHttp` in place of the network: for tests, and for playing without a server. The reply arrives in the
/// next frame. A request for which `answer` returns std::nullopt goes to the network. Holds until the engine ends.
void AnswerHttp(std::function<std::optional<HttpReply>(const HttpRequest&)> answer);

/// Receives the body of a successful answer (status 200 to 299) piece by piece. The body of other answers is dropped.
class HttpSink {
public:
    struct Head {
        int status;
        int64_t length;  ///< number of bytes that follow; -1 if the server doesn't tell it
        int64_t begin;  ///< offset of the answer's first byte in the whole file; above 0 only for a partial answer (status 206), -1 if invalid
    };
    virtual ~HttpSink() = default;
    /// Called once for a successful answer (status 200 to 299), before the first byte of the body. Also called if the body is empty. Return false to
    /// cancel the request.
    virtual bool Begin(const Head&) { return true; }
    /// Called for each piece of the body. Return false to cancel the request.
    virtual bool Write(std::string_view bytes) = 0;
};

/// Runs a request on the calling thread and returns when it has ended. `sink` receives the answer's body. `stop` cancels the request immediately.
[[nodiscard]] HttpReply RunHttp(const HttpRequest& request, HttpSink& sink, std::stop_token stop = {});

/// True for the names and addresses of this machine, such as 127.0.0.2, ::1 and localhost. Plain http is allowed to these only.
bool IsThisMachine(const std::string& host);

/// Escapes a text for use in a URL or a form: "a b" becomes "a%20b".
std::string EscapeUrl(std::string_view text);

/// Sets the file with the certificates that later https requests trust, in place of the system's. An empty name brings the system's back.
void TrustCertificates(std::string file);

/// Cancels all requests, but first lets each one with a `HttpRequest::grace` go on for up to that many seconds. Called by the engine at its end.
void EndHttp();

}  // namespace engine
