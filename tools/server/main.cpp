// A server for the game on this machine, with accounts, player records and rankings. Other machines can't reach it.

#include <fmt/core.h>

#include <csignal>

#include "Listener.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"

int main(int count, char** arguments) {
    std::string address = "127.0.0.2";  // not 127.0.0.1, whose ports may be taken by outgoing connections
    std::string folder = "server", certificate;
    bool obeysInput = false;
    engine::Options options("server", "Keeps accounts, records and rankings for games on this machine, and prints each request.");
    options.Add("--address ADDRESS", address, "the address to listen on; only loopback addresses are possible (127.0.0.2)");
    options.Add("--folder FOLDER", folder, "the folder of its database; games can download what lies in its subfolder \"files\" (server)");
    options.Add("--certificate FILE", certificate, "uses https with the certificate and the key of this PEM file");
    options.Add("--faults", obeysInput,
                "for tests: reads from standard input which answers are to fail (tools/server/Faults.h), and ends at its end");
    if (auto result = options.Read(count, arguments)) return *result;
    if (!Listener::IsOwnAddress(address)) return options.Refuse(address + " is not a loopback address, so other machines could reach the server");

    std::signal(SIGPIPE, SIG_IGN);
    engine::SetConsoleLevel(engine::LogLevel::Error);  // the listener prints a line for each refused request
    try {
        Services services(folder);
        Listener listener(services, address, certificate);
        if (obeysInput) listener.ObeyInput();
        fmt::print("listening on {}\n", address);
        std::fflush(stdout);
        listener.Run();
    } catch (const std::exception& problem) {
        fmt::print(stderr, "{}\n", problem.what());
        return 1;
    }
}
