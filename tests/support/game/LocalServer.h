// The game's real server program, for one test: on an address of its own, with an empty folder. It ends with the test, and even
// with a test that is killed.
#pragma once

#include <sys/types.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace test {

/// Doors of the server. The game's common requests go to any of the 40 from `COMMON` on.
inline constexpr int COMMON = 52000, FILES = 52900, RANK = 52910, GRANTS = 52940;

class LocalServer {
public:
    explicit LocalServer(std::vector<std::string> options = {});
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    void Start();
    /// At once, in the middle of whatever it does. What it has answered is kept for the next `Start`.
    void Kill();
    /// How the next answers of a path look: one line of JSON, see tools/server/Faults.h.
    void Order(const std::string& fault);

    const std::string& Address() const { return address_; }
    std::string Url(int port, std::string_view path, std::string_view scheme = "http") const;
    /// Writes a file that can be downloaded from `FILES`.
    void Offer(const std::string& name, std::string_view content) const;
    const std::string& Folder() const { return folder_; }
    /// All that it has printed.
    std::string Lines() const;
    /// How many requests of a path it has printed.
    int CountOf(std::string_view path) const;

    /// Sends these bytes and returns all that comes back until the connection ends.
    std::string Talk(int port, std::string_view bytes) const;
    /// A post by hand; the whole answer with its head.
    std::string Post(int port, std::string_view path, std::string_view body, std::string_view type = "application/json") const;

    /// Runs frames at the pace of real time until the condition holds; false after 10 s.
    [[nodiscard]] static bool Until(const std::function<bool()>& condition, double seconds = 10);

private:
    [[nodiscard]] bool WaitForLine(std::string_view line, size_t from) const;

    std::vector<std::string> options_;
    std::string address_, folder_;
    pid_t process_ = 0;
    int input_ = -1;
};

}  // namespace test
