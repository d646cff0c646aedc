// The server's connections: passes requests to `Services` and sends the answers, or the faults that a test has ordered. Works in one thread,
// with one request for each connection.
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
    /// Listens on all ports of the services at the loopback address `address`; throws if that fails. `certificate`: path of a PEM file with a
    /// certificate and its key, for https; empty for http.
    Listener(Services& services, std::string address, const std::string& certificate);
    /// Whether only this machine can reach the address: 127.0.0.0/8 or ::1.
    static bool IsOwnAddress(const std::string& address);

    /// Makes `Run` also read the orders of faults from standard input (Faults.h), and return when that input ends.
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
