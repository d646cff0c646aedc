// Runs the game's real server program for a test, at a loopback address of its own and with an empty folder. The server ends with the test program,
// even if that is killed.
#pragma once

#include <sys/types.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/TemporaryFolder.h"

namespace test {

/// Ports of the server, one for each group of services. `COMMON` is the first of 40 equal ports.
inline constexpr int COMMON = 52000, FILES = 52900, RANK = 52910, GRANTS = 52940;

class LocalServer {
public:
    explicit LocalServer(std::vector<std::string> options = {});
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    void Start();
    /// Kills the server, whatever it is doing. What it has stored is kept for the next `Start`.
    void Kill();
    /// Makes the server's next answers for a path go wrong. `fault`: one line of JSON, see tools/server/Faults.h.
    void Order(const std::string& fault);

    const std::string& Address() const { return address_; }
    std::string Url(int port, std::string_view path, std::string_view scheme = "http") const;
    /// Writes a file that clients can download from the server, at the port `FILES`.
    void Offer(const std::string& name, std::string_view content) const;
    const std::string& Folder() const { return folder_.Path(); }
    /// Returns all that the server has printed.
    std::string Lines() const;
    /// Returns how many requests for this path the server has answered.
    int CountOf(std::string_view path) const;

    /// Sends raw bytes to a port of the server, and returns all that it sends until the connection ends.
    std::string Talk(int port, std::string_view bytes) const;
    /// Sends a POST request to the server, and returns the whole answer, including its header.
    std::string Post(int port, std::string_view path, std::string_view body, std::string_view type = "application/json") const;

    /// Runs frames in real time until the condition holds. Returns false if that takes longer than `seconds`.
    [[nodiscard]] static bool Until(const std::function<bool()>& condition, double seconds = 10);

private:
    [[nodiscard]] bool WaitForLine(std::string_view line, size_t from) const;

    std::vector<std::string> options_;
    std::string address_;
    engine::TemporaryFolder folder_;
    pid_t process_ = 0;
    int input_ = -1;
};

}  // namespace test
