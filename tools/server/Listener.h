// The server's connections: one thread, one request a connection, answers as they are or as a test ordered them.
#pragma once

#include <event2/event.h>
#include <event2/http.h>
#include <openssl/ssl.h>

#include <memory>
#include <string>
#include <vector>

#include "Faults.h"
#include "Services.h"

class Listener {
public:
    /// Without a certificate (one file with it and its key) it speaks plain http.
    Listener(Services& services, std::string address, const std::string& certificate);
    /// The address belongs to this machine alone: 127.0.0.0/8 or ::1.
    static bool IsOwnAddress(const std::string& address);

    /// From now on faults are read from standard input, and the server ends with it.
    void ObeyInput();
    void Run() { event_base_dispatch(base_.get()); }

private:
    struct Entrance {
        Listener* listener;
        Door door;
    };
    template <auto Free>
    struct Freer {
        void operator()(auto* thing) const { Free(thing); }
    };

    static void OnRequest(evhttp_request* request, void* entrance);
    static void OnInput(evutil_socket_t input, short events, void* listener);
    void Answer(evhttp_request* request, Door door);

    Services& services_;
    Faults faults_;
    std::string input_;
    std::unique_ptr<event_base, Freer<event_base_free>> base_;
    std::unique_ptr<SSL_CTX, Freer<SSL_CTX_free>> certificate_;
    std::vector<std::unique_ptr<Entrance>> entrances_;
    std::vector<std::unique_ptr<evhttp, Freer<evhttp_free>>> servers_;
    std::unique_ptr<event, Freer<event_free>> inputEvent_;
};
