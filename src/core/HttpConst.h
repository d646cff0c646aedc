// The URLs of the game server. If `ip` is empty, the game runs without a server: no request leaves the device, and the device tells the time.
#pragma once

#include <string>
#include <string_view>

namespace Vantorel {

class HttpConst {
public:
    static std::string updateUrl() { return Url("update_account_data", GetRandomPort()); }
    static std::string queryUrl() { return Url("query_account_data", GetRandomPort()); }
    static std::string timeUrl() { return Url("query_server_time", GetRandomPort()); }
    static std::string LogUrl() { return Url("add_client_log", GetRandomPort()); }
    static std::string LogCommonUrl() { return Url("log_common", GetRandomPort()); }
    static std::string AccountCheckUrl() { return Url("login_by_account", GetRandomPort()); }
    static std::string updateRankUrl() { return Url("update_rank", GetRankPort()); }
    static std::string queryRankUrl() { return Url("query_rank", GetRankPort()); }
    static std::string paymentUrl() { return Url("query_not_shipped_payment", 52940); }

    static int GetRandomPort();  ///< returns a random one of the game server's ports, 52000 to 52039
    static int GetRankPort() { return 52910; }
    /// Returns the URL from which the game downloads `file`, which contains newer levels.
    static std::string contentUrl(std::string_view file) { return Url(file, 52900); }
    static int GetServerId();
    static const std::string& GetServerName();

    inline static std::string ip;
    static bool HasServer() { return !ip.empty(); }

private:
    static std::string Url(std::string_view path, int port);
};

}  // namespace Vantorel
