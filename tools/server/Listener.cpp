#include "Listener.h"

#include <arpa/inet.h>
#include <event2/buffer.h>
#include <event2/bufferevent.h>
#include <event2/bufferevent_ssl.h>
#include <fmt/chrono.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <ctime>
#include <stdexcept>

namespace {

constexpr size_t MAX_BODY = 16 << 20;

/// Makes a text that a client has sent safe to print: it can neither move the terminal's cursor nor begin a line.
std::string Escaped(std::string_view text) {
    constexpr size_t MAX_LENGTH = 100;
    std::string result;
    for (unsigned char c : text.substr(0, MAX_LENGTH)) {
        if (c > ' ' && c < 0x7f) result += static_cast<char>(c);
        else result += fmt::format("\\x{:02x}", c);
    }
    return result;
}

/// An answer that is being sent. Owns the connection of its request, and deletes itself when everything is sent or the connection ends.
class Sending {
public:
    Sending(event_base* base, evhttp_request* request, Answer answer, const Fault& fault)
        : connection_(evhttp_request_get_connection(request)), whenSent_(std::move(answer.whenSent)) {
        Write(answer, fault);
        bufferevent* stream = evhttp_connection_get_bufferevent(connection_);
        bufferevent_setcb(stream, nullptr, OnWritten, OnEnd, this);
        bufferevent_set_timeouts(stream, nullptr, nullptr);
        bufferevent_enable(stream, EV_READ | EV_WRITE);  // reading notices a client that leaves
        if (fault.isSilent) return;
        timer_ = event_new(base, -1, 0, [](evutil_socket_t, short, void* self) { static_cast<Sending*>(self)->Begin(); }, this);
        auto microseconds = static_cast<int64_t>(fault.delay * 1e6f);
        timeval delay{microseconds / 1'000'000, microseconds % 1'000'000};
        event_add(timer_, &delay);
    }
    Sending(const Sending&) = delete;

private:
    ~Sending() {
        if (timer_) event_free(timer_);
        evbuffer_free(bytes_);
        evhttp_connection_free(connection_);
    }

    void Write(const Answer& answer, const Fault& fault) {
        int status = fault.status ? fault.status : answer.status;
        const std::string& text = fault.replacesText ? fault.text : answer.text;
        size_t length = text.size() * static_cast<size_t>(fault.repeat);
        std::string head = fmt::format("HTTP/1.1 {} {}\r\nContent-Type: {}\r\nContent-Length: {}\r\nConnection: close\r\n", status,
                                       status < 300 ? "OK" : "Refused", answer.type, fault.length >= 0 ? fault.length : static_cast<int64_t>(length));
        if (!answer.contentRange.empty()) head += fmt::format("Content-Range: {}\r\n", answer.contentRange);
        if (!fault.location.empty()) head += fmt::format("Location: {}\r\n", fault.location);
        head += "\r\n";
        evbuffer_add(bytes_, head.data(), head.size());
        constexpr size_t BLOCK = 1 << 16;  // a text that is repeated up to gigabytes is kept in one block only
        do block_ += text;
        while (block_.size() < std::min(BLOCK, length));
        for (size_t left = length; left > 0; left -= std::min(left, block_.size()))
            evbuffer_add_reference(bytes_, block_.data(), std::min(left, block_.size()), nullptr, nullptr);

        if (fault.cut >= 0) Cut(static_cast<size_t>(fault.cut));
        if (fault.bodyCut >= 0) Cut(head.size() + static_cast<size_t>(fault.bodyCut));
    }
    void Cut(size_t length) {
        isWhole_ = length >= evbuffer_get_length(bytes_);
        evbuffer* kept = evbuffer_new();
        evbuffer_remove_buffer(bytes_, kept, length);
        std::swap(bytes_, kept);
        evbuffer_free(kept);
    }

    void Begin() {
        if (evbuffer_get_length(bytes_) == 0) return End(false);
        bufferevent_write_buffer(evhttp_connection_get_bufferevent(connection_), bytes_);
    }
    void End(bool isWhole) {
        try {
            if (whenSent_) whenSent_(isWhole);
        } catch (const std::exception& problem) {
            fmt::print(stderr, "{}\n", problem.what());
        }
        delete this;
    }
    static void OnWritten(bufferevent* stream, void* self) {
        auto* sending = static_cast<Sending*>(self);
        if (evbuffer_get_length(sending->bytes_) > 0) return;  // called before `Begin`: the answer is still delayed
        sending->End(sending->isWhole_);
    }
    static void OnEnd(bufferevent*, short, void* self) { static_cast<Sending*>(self)->End(false); }

    evhttp_connection* connection_;
    std::function<void(bool)> whenSent_;
    std::string block_;
    evbuffer* bytes_ = evbuffer_new();
    bool isWhole_ = true;
    event* timer_ = nullptr;
};

Request ReadRequest(evhttp_request* request, Door door) {
    Request read{.door = door, .isPost = evhttp_request_get_command(request) == EVHTTP_REQ_POST};
    const evhttp_uri* uri = evhttp_request_get_evhttp_uri(request);
    const char* path = uri ? evhttp_uri_get_path(uri) : nullptr;
    if (path && *path == '/') {
        size_t length = 0;
        std::unique_ptr<char, decltype(&std::free)> decoded(evhttp_uridecode(path + 1, 0, &length), std::free);
        if (decoded) read.path.assign(decoded.get(), length);
    }
    auto header = [&](const char* name) {
        const char* value = evhttp_find_header(evhttp_request_get_input_headers(request), name);
        return std::string(value ? value : "");
    };
    if (const char* host = evhttp_request_get_host(request)) read.host = host;
    read.contentType = header("Content-Type");
    read.range = header("Range");
    evbuffer* body = evhttp_request_get_input_buffer(request);
    read.body.resize(evbuffer_get_length(body));
    evbuffer_copyout(body, read.body.data(), read.body.size());
    return read;
}

}  // namespace

bool Listener::IsOwnAddress(const std::string& address) {
    in_addr four{};
    in6_addr six{};
    if (inet_pton(AF_INET, address.c_str(), &four) == 1) return ntohl(four.s_addr) >> 24 == 127;
    return inet_pton(AF_INET6, address.c_str(), &six) == 1 && std::memcmp(&six, &in6addr_loopback, sizeof six) == 0;
}

Listener::Listener(Services& services, std::string address, const std::string& certificate) : services_(services), base_(event_base_new()) {
    if (!IsOwnAddress(address)) throw std::runtime_error(address + " is not a loopback address");
    if (!certificate.empty()) {
        certificate_.reset(SSL_CTX_new(TLS_server_method()));
        if (SSL_CTX_use_certificate_chain_file(certificate_.get(), certificate.c_str()) != 1 ||
            SSL_CTX_use_PrivateKey_file(certificate_.get(), certificate.c_str(), SSL_FILETYPE_PEM) != 1) {
            throw std::runtime_error(certificate + ": expected a PEM file with a certificate and its key");
        }
    }
    for (Door door : {Door::Common, Door::Rank, Door::Grants, Door::Files}) {
        evhttp* server = servers_.emplace_back(evhttp_new(base_.get())).get();
        evhttp_set_max_body_size(server, MAX_BODY);
        evhttp_set_max_headers_size(server, 1 << 16);
        evhttp_set_allowed_methods(server, EVHTTP_REQ_GET | EVHTTP_REQ_POST);
        evhttp_set_gencb(server, OnRequest, entrances_.emplace_back(new Entrance{this, door}).get());
        if (certificate_) {
            evhttp_set_bevcb(
                server,
                [](event_base* base, void* context) {
                    return bufferevent_openssl_socket_new(base, -1, SSL_new(static_cast<SSL_CTX*>(context)), BUFFEREVENT_SSL_ACCEPTING,
                                                          BEV_OPT_CLOSE_ON_FREE);
                },
                certificate_.get());
        }
        for (int port : PortsOf(door)) {
            if (evhttp_bind_socket(server, address.c_str(), static_cast<ev_uint16_t>(port)) != 0) {
                throw std::runtime_error(fmt::format("cannot listen on {}, port {}: is another server running?", address, port));
            }
        }
    }
}

void Listener::OnRequest(evhttp_request* request, void* entrance) {
    auto* from = static_cast<Entrance*>(entrance);
    from->listener->Answer(request, from->door);
}

void Listener::Answer(evhttp_request* request, Door door) {
    Request read = ReadRequest(request, door);
    Fault fault = faults_.Take(read.path);
    if (fault.ignoresRange) read.range.clear();
    ::Answer answer;
    try {
        answer = services_.Handle(read);
    } catch (const std::exception& problem) {
        fmt::print(stderr, "{}\n", problem.what());
        answer = {.status = 500, .text = "{}"};
    }
    fmt::print("{:%H:%M:%S} {} account {} bytes {} result {}\n", fmt::gmtime(std::time(nullptr)), Escaped(read.path),
               answer.account.empty() ? "-" : Escaped(answer.account), read.body.size(), fault.status ? fault.status : answer.status);
    std::fflush(stdout);
    new Sending(base_.get(), request, std::move(answer), fault);  // deletes itself
}

void Listener::ObeyInput() {
    inputEvent_.reset(event_new(base_.get(), STDIN_FILENO, EV_READ | EV_PERSIST, OnInput, this));
    if (event_add(inputEvent_.get(), nullptr) != 0) throw std::runtime_error("standard input is neither a pipe nor a terminal");
}

void Listener::OnInput(evutil_socket_t input, short /*events*/, void* self) {
    auto* listener = static_cast<Listener*>(self);
    char bytes[4096];
    ssize_t count = read(input, bytes, sizeof bytes);
    if (count <= 0) {
        event_base_loopbreak(listener->base_.get());
        return;
    }
    listener->input_.append(bytes, static_cast<size_t>(count));
    for (size_t end; (end = listener->input_.find('\n')) != std::string::npos; listener->input_.erase(0, end + 1)) {
        try {
            listener->faults_.Order(listener->input_.substr(0, end));
            fmt::print("ordered\n");
        } catch (const std::exception& problem) {
            fmt::print("{}\n", problem.what());
        }
        std::fflush(stdout);
    }
}
