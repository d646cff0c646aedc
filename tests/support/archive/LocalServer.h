// Runs the game's real server program for a test, on an address of its own and with an empty folder. The server ends with the test, even if the
// test is killed.
#pragma once

#include <sys/types.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace test {

/// Ports of the server. The game's common requests can go to any of the 40 ports from `COMMON` on.
inline constexpr int COMMON = 52000, FILES = 52900, RANK = 52910, GRANTS = 52940;

class LocalServer {
public:
    explicit LocalServer(std::vector<std::string> options = {});
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    void Start();
    /// Ends the server at once, whatever it is doing. The next `Start` uses the same folder, with everything that was stored.
    void Kill();
    /// Orders what goes wrong with the next answers for a path: one line of JSON, see tools/server/Faults.h.
    void Order(const std::string& fault);

    const std::string& Address() const { return address_; }
    std::string Url(int port, std::string_view path, std::string_view scheme = "http") const;
    /// Writes a file that can be downloaded from `FILES`.
    void Offer(const std::string& name, std::string_view content) const;
    const std::string& Folder() const { return folder_; }
    /// Returns all that the server has printed.
    std::string Lines() const;
    /// Returns how many requests for a path the server has printed.
    int CountOf(std::string_view path) const;

    /// Sends these bytes and returns all that comes back until the connection ends.
    std::string Talk(int port, std::string_view bytes) const;
    /// Sends a POST request and returns the whole answer, including its header.
    std::string Post(int port, std::string_view path, std::string_view body, std::string_view type = "application/json") const;

    /// Runs frames at the pace of real time until the condition holds. Returns false if that takes longer than `seconds`.
    [[nodiscard]] static bool Until(const std::function<bool()>& condition, double seconds = 10);

private:
    [[nodiscard]] bool WaitForLine(std::string_view line, size_t from) const;

    std::vector<std::string> options_;
    std::string address_, folder_;
    pid_t process_ = 0;
    int input_ = -1;
};

}  // namespace test
