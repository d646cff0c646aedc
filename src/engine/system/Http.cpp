#include "engine/system/Http.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <list>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>

#include "engine/base/Text.h"
#include "engine/system/Threads.h"

namespace engine {

namespace {

constexpr size_t LONGEST_TEXT = 16 << 20;
constexpr int MOST_REDIRECTS = 5;

std::mutex trustLock;
std::string trusted;

/// A parsed URL. The library that connects also parses it, so that the host that is checked here is the one that it connects to.
class Address {
public:
    explicit Address(const std::string& url) : parts_(curl_url(), curl_url_cleanup) {
        isValid_ = curl_url_set(parts_.get(), CURLUPART_URL, url.c_str(), 0) == CURLUE_OK;
    }
    bool IsSafe() const { return Part(CURLUPART_SCHEME) == "https"; }
    bool IsAllowed() const { return isValid_ && (IsSafe() || (Part(CURLUPART_SCHEME) == "http" && IsThisMachine())); }
    bool IsThisMachine() const { return engine::IsThisMachine(Part(CURLUPART_HOST)); }
    CURLU* Get() const { return parts_.get(); }

private:
    std::string Part(CURLUPart part) const {
        char* text = nullptr;
        if (curl_url_get(parts_.get(), part, &text, 0) != CURLUE_OK) return {};
        std::string result = text;
        curl_free(text);
        return result;
    }
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts_;
    bool isValid_;
};

/// One request, from its URL to its reply, including redirects.
class Transfer {
public:
    Transfer(const HttpRequest& request, HttpSink& sink, std::stop_token stop)
        : stop(std::move(stop)), sink_(sink), address_(request.url), body_(request.body), follows_(request.method == "GET") {
        for (const std::string& header : request.headers) headers_.reset(curl_slist_append(headers_.release(), header.c_str()));
        headers_.reset(curl_slist_append(headers_.release(), "Expect:"));  // long bodies are sent without asking first
        Set(CURLOPT_HTTPHEADER, headers_.get());
        Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        if (!follows_) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body_.size()));
            Set(CURLOPT_POSTFIELDS, body_.data());
        }
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
        if (request.silence > 0) {
            Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.silence * 1000));
            Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
            Set(CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(request.silence)));
        }
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // ending doesn't wait for a name look-up
        Set(CURLOPT_ERRORBUFFER, error_);
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
        std::scoped_lock guard(trustLock);
        if (!trusted.empty()) Set(CURLOPT_CAINFO, trusted.c_str());
    }
    Transfer(const Transfer&) = delete;

    /// Prepares the request. False if the request has already failed, because its URL isn't allowed.
    bool Begin() {
        if (!address_.IsAllowed()) {
            reply.error = "this address is refused: plain http goes to this machine only";
            return false;
        }
        Set(CURLOPT_CURLU, address_.Get());
        Set(CURLOPT_PROXY, address_.IsThisMachine() ? "" : nullptr);  // null: the proxy that the environment names, if any
        return true;
    }

    /// Takes the result of the request. True if a redirect leads to another URL, where the request has to go on.
    bool GoesOn(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
        reply.status = static_cast<int>(status);
        char* next = nullptr;
        curl_easy_getinfo(handle_.get(), CURLINFO_REDIRECT_URL, &next);
        if (result == CURLE_OK && next && follows_ && redirects_++ < MOST_REDIRECTS) {
            bool wasSafe = address_.IsSafe();
            address_ = Address(next);
            if (!wasSafe || address_.IsSafe()) return Begin();
            reply.error = "a redirect from https to http is refused";
            return false;
        }
        if (result == CURLE_OK && IsGood(status) && hasWholeHead_ && !BeginBody()) result = CURLE_WRITE_ERROR;
        if (result == CURLE_OK && !hasWholeHead_) reply.error = "the connection ended in the answer's head";  // no error for the library
        else if (result != CURLE_OK) reply.error = *error_ ? error_ : curl_easy_strerror(result);
        else if (!IsGood(status)) reply.error = reason_.empty() ? fmt::format("status {}", status) : reason_;
        return false;
    }

    CURL* Handle() const { return handle_.get(); }

    const std::stop_token stop;
    HttpReply reply;

private:
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(handle_.get(), option, value);
    }
    static bool IsGood(long status) { return status >= 200 && status < 300; }

    bool BeginBody() {
        if (std::exchange(hasBegun_, true)) return true;
        HttpSink::Head head{.status = 0, .length = -1, .begin = 0};
        long status = 0;
        curl_off_t length = -1;
        curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(handle_.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        head.status = static_cast<int>(status);
        head.length = length;
        curl_header* range = nullptr;  // "bytes 100-199/200"
        if (curl_easy_header(handle_.get(), "Content-Range", 0, CURLH_HEADER, -1, &range) == CURLHE_OK) {
            std::string_view text = range->value;
            text = text.substr(0, text.find('-'));
            head.begin = ParseInteger(text.substr(std::min(text.size(), text.find(' ') + 1))).value_or(-1);
        }
        return sink_.Begin(head);
    }

    static size_t OnBody(char* bytes, size_t, size_t count, void* self) {
        auto* transfer = static_cast<Transfer*>(self);
        long status = 0;
        curl_easy_getinfo(transfer->Handle(), CURLINFO_RESPONSE_CODE, &status);
        if (!IsGood(status)) return count;  // skips the page that describes the error
        return transfer->BeginBody() && transfer->sink_.Write({bytes, count}) ? count : CURL_WRITEFUNC_ERROR;
    }
    static size_t OnHeader(char* bytes, size_t, size_t count, void* self) {
        auto* transfer = static_cast<Transfer*>(self);
        std::string_view line(bytes, count);
        while (!line.empty() && line.back() <= ' ') line.remove_suffix(1);
        if (line.empty()) transfer->hasWholeHead_ = true;
        if (line.starts_with("HTTP/")) {  // "HTTP/1.1 404 Not Found"
            transfer->hasWholeHead_ = false;
            auto words = Split(line, ' ');
            transfer->reason_ = words.size() > 2 ? std::string(line.substr(words[0].size() + words[1].size() + 2)) : "";
        }
        return count;
    }

    HttpSink& sink_;
    Address address_;
    std::string body_;
    bool follows_;
    int redirects_ = 0;
    bool hasWholeHead_ = false;
    bool hasBegun_ = false;
    std::string reason_;
    char error_[CURL_ERROR_SIZE] = {};
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers_{nullptr, curl_slist_free_all};
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle_{curl_easy_init(), curl_easy_cleanup};
};

/// The requests that one thread runs side by side.
class Line {
public:
    void Add(Transfer& transfer) {
        if (transfer.Begin()) {
            curl_multi_add_handle(multi_.get(), transfer.Handle());
            open_.push_back(&transfer);
        } else {
            done_.push_back(&transfer);
        }
    }
    /// Advances all transfers and returns those that have ended. If there are none, first sleeps until data arrives, until `Wake`, or for
    /// `longestSleep` milliseconds.
    std::vector<Transfer*> Go(int longestSleep = 1000) {
        int running = 0, messages = 0;
        curl_multi_perform(multi_.get(), &running);
        while (CURLMsg* message = curl_multi_info_read(multi_.get(), &messages)) {
            if (message->msg != CURLMSG_DONE) continue;
            CURLcode result = message->data.result;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            curl_multi_remove_handle(multi_.get(), transfer->Handle());
            if (transfer->GoesOn(result)) curl_multi_add_handle(multi_.get(), transfer->Handle());
            else End(*transfer);
        }
        for (Transfer* transfer : std::vector(open_)) {
            if (!transfer->stop.stop_requested()) continue;
            curl_multi_remove_handle(multi_.get(), transfer->Handle());
            transfer->reply.error = "Abort";
            End(*transfer);
        }
        if (done_.empty()) curl_multi_poll(multi_.get(), nullptr, 0, longestSleep, nullptr);
        return std::exchange(done_, {});
    }
    /// From any thread.
    void Wake() { curl_multi_wakeup(multi_.get()); }
    /// Must be called before transfers are destroyed that haven't ended.
    void Abandon() {
        for (Transfer* transfer : open_) curl_multi_remove_handle(multi_.get(), transfer->Handle());
        open_.clear();
    }

private:
    void End(Transfer& transfer) {
        std::erase(open_, &transfer);
        done_.push_back(&transfer);
    }
    std::vector<Transfer*> open_, done_;
    std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi_{curl_multi_init(), curl_multi_cleanup};
};

class TextSink final : public HttpSink {
public:
    std::string text;
    bool Write(std::string_view bytes) override {
        if (text.size() + bytes.size() > LONGEST_TEXT) return false;
        text += bytes;
        return true;
    }
};

/// The thread behind `SendHttp`.
class Client {
public:
    Client() : thread_([this](const std::stop_token& stop) { Run(stop); }) {}
    ~Client() {
        thread_.request_stop();
        line_.Wake();
    }
    void Send(HttpRequest request, std::stop_token stop, std::function<void(HttpReply)> answer) {
        {
            std::scoped_lock guard(lock_);
            waiting_.push_back({std::move(request), std::move(stop), std::move(answer)});
        }
        line_.Wake();
    }
    void Wake() { line_.Wake(); }

private:
    struct Order {
        HttpRequest request;
        std::stop_token stop;
        std::function<void(HttpReply)> answer;
    };
    struct Work {
        explicit Work(Order& order)
            : transfer(order.request, sink, std::move(order.stop)), answer(std::move(order.answer)), grace(order.request.grace) {}
        TextSink sink;
        Transfer transfer;
        std::function<void(HttpReply)> answer;
        std::chrono::duration<float> grace;  ///< seconds that it may go on after `EndHttp` was called
    };

    void Run(const std::stop_token& stop) {
        std::list<Work> works;
        std::optional<std::chrono::steady_clock::time_point> end;
        for (;;) {
            if (stop.stop_requested() && !end) end = std::chrono::steady_clock::now();
            std::vector<Order> orders;
            {
                std::scoped_lock guard(lock_);
                orders.swap(waiting_);
            }
            for (Order& order : orders) line_.Add(works.emplace_back(order).transfer);
            auto hasTime = [&](const Work& work) { return std::chrono::steady_clock::now() - *end < work.grace; };
            if (end && std::ranges::none_of(works, hasTime)) break;
            for (Transfer* done : line_.Go(end ? 50 : 1000)) {
                auto work = std::ranges::find_if(works, [&](const Work& one) { return &one.transfer == done; });
                if (done->reply.IsGood()) done->reply.text = std::move(work->sink.text);
                work->answer(std::move(done->reply));
                works.erase(work);
            }
        }
        line_.Abandon();
    }

    Line line_;
    std::mutex lock_;
    std::vector<Order> waiting_;
    std::jthread thread_;  // the last member, because it uses all the others
};

std::unique_ptr<Client> client;
std::function<std::optional<HttpReply>(const HttpRequest&)> standIn;

void Prepare() {
    static const bool isReady = [] {
        std::signal(SIGPIPE, SIG_IGN);  // otherwise a lost connection would end the program
        return curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
    }();
    static_cast<void>(isReady);
}

}  // namespace

HttpExchange::~HttpExchange() {
    if (isDone_ || !endsWithThis_) return;
    stop_.request_stop();
    if (client) client->Wake();
}

std::shared_ptr<HttpExchange> SendHttp(HttpRequest request) {
    auto exchange = std::make_shared<HttpExchange>();
    exchange->endsWithThis_ = request.grace <= 0;
    auto answer = [weak = std::weak_ptr(exchange)](HttpReply reply) {
        RunOnMain([weak, reply = std::move(reply)]() mutable {
            auto kept = weak.lock();
            if (!kept) return;
            kept->reply_ = std::move(reply);
            kept->isDone_ = true;
        });
    };
    if (auto reply = standIn ? standIn(request) : std::nullopt) {
        answer(std::move(*reply));
        return exchange;
    }
    Prepare();
    if (!client) client = std::make_unique<Client>();
    client->Send(std::move(request), exchange->stop_.get_token(), std::move(answer));
    return exchange;
}

void AnswerHttp(std::function<std::optional<HttpReply>(const HttpRequest&)> answer) { standIn = std::move(answer); }

HttpReply RunHttp(const HttpRequest& request, HttpSink& sink, std::stop_token stop) {
    Prepare();
    Line line;
    Transfer transfer(request, sink, stop);
    std::stop_callback wake(stop, [&line] { line.Wake(); });
    line.Add(transfer);
    while (line.Go().empty()) {}
    return std::move(transfer.reply);
}

bool IsThisMachine(const std::string& host) {
    in_addr four{};
    if (inet_pton(AF_INET, host.c_str(), &four) == 1) return ntohl(four.s_addr) >> 24 == 127;
    return host == "localhost" || host == "[::1]" || host == "::1";
}

std::string EscapeUrl(std::string_view text) {
    std::unique_ptr<char, decltype(&curl_free)> escaped(curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    return escaped ? escaped.get() : "";
}

void TrustCertificates(std::string file) {
    std::scoped_lock guard(trustLock);
    trusted = std::move(file);
}

void EndHttp() {
    client.reset();
    standIn = nullptr;
}

}  // namespace engine
