// Requests over HTTP, in two forms:
//
//     auto request = SendHttp({.url = address, .method = "POST", .body = text});   // on the main thread
//     co_await request;
//     if (request->Reply().IsGood()) Use(request->Reply().text);
//
//     HttpReply reply = RunHttp({.url = address}, file, stop);                      // on a worker, into a sink
//
// Plain http goes to this machine only (127.0.0.0/8, ::1, "localhost"); everywhere else it takes https with a certificate that fits.
// Redirects obey the same rule and never lead from https to http; only GET follows them.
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
    std::vector<std::string> headers;  ///< "Content-Type: application/json"
    float timeout = 30;                ///< seconds for all of it; 0: none
    float silence = 0;                 ///< seconds without a byte; 0: no limit
    float grace = 0;                   ///< it goes on when nobody waits for it any more, and the program's end gives it so many seconds
};

struct HttpReply {
    std::string error;  ///< empty when a whole answer with a status of success arrived
    int status = 0;     ///< 0: no answer at all
    std::string text;   ///< of a good answer
    bool IsGood() const { return error.empty(); }
};

/// A request under way. Whoever drops it ends it, unless it has a grace.
class HttpExchange {
public:
    HttpExchange() = default;
    HttpExchange(const HttpExchange&) = delete;
    ~HttpExchange();
    /// True from the start of a frame on.
    bool IsDone() const { return isDone_; }
    const HttpReply& Reply() const { return reply_; }

private:
    friend std::shared_ptr<HttpExchange> SendHttp(HttpRequest request);
    std::stop_source stop_;
    HttpReply reply_;
    bool isDone_ = false;
    bool endsWithThis_ = true;
};

/// Answers above 16 MB are refused.
[[nodiscard]] std::shared_ptr<HttpExchange> SendHttp(HttpRequest request);

/// From now on this function answers what `SendHttp` sends, in the next frame; where it returns nothing, the network does. It
/// stays until the engine ends.
void AnswerHttp(std::function<std::optional<HttpReply>(const HttpRequest&)> answer);

/// Takes the body of a good answer as it arrives.
class HttpSink {
public:
    struct Head {
        int status;
        int64_t length;  ///< of what follows; -1: not announced
        int64_t begin;   ///< the first byte's place in the whole, for an answer 206
    };
    virtual ~HttpSink() = default;
    /// Before the first byte, and even if none follows. False ends the request.
    virtual bool Begin(const Head&) { return true; }
    virtual bool Write(std::string_view bytes) = 0;
};

/// Waits for the end of the request; a stop ends it at once.
[[nodiscard]] HttpReply RunHttp(const HttpRequest& request, HttpSink& sink, std::stop_token stop = {});

/// Whether plain http may go to this host: 127.0.0.2, ::1, localhost.
bool IsThisMachine(const std::string& host);

/// "a b" as "a%20b": a text within an address or a form.
std::string EscapeUrl(std::string_view text);

/// A file of certificates to trust in place of the system's; empty: the system's again.
void TrustCertificates(std::string file);

/// By the engine, at its end: no request goes on, and no thread is left.
void EndHttp();

}  // namespace engine
