// Answers the requests to the game's server: for accounts, player records, rankings, rewards, the time and files. Listener.h has the connections.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

#include "Database.h"
#include "engine/base/Json.h"

/// Groups of the server's services. Each has ports of its own, on which it refuses requests to other groups: so a wrong port of a client is noticed.
enum class Door { Files, Common, Rank, Grants };
std::vector<int> PortsOf(Door door);

struct Request {
    Door door;
    std::string path;  ///< path of the URL, decoded, without the first "/"
    bool isPost = false;
    std::string host;  ///< the name by which the client called this machine, without the port; empty if it gave none
    std::string contentType, range, body;
};

struct Answer {
    int status = 200;
    std::string text;
    std::string type = "application/json";
    std::string contentRange;  ///< value of the header Content-Range; empty: no such header
    std::string account;       ///< id of the player's account, for the log; empty if the request has none
    /// Called once, when the answer was sent or its connection has ended. `isWhole`: whether all of the answer was sent.
    std::function<void(bool isWhole)> whenSent;
};

class Services {
public:
    /// `folder` holds the server's database, and in its subfolder "files" the files that clients can download. Both folders are created if missing.
    explicit Services(std::string folder);
    Answer Handle(const Request& request);

private:
    struct Service;
    static const std::vector<Service>& All();

    Answer SendFile(const Request& request) const;
    Answer Login(const engine::Json& body, const std::string& text);
    Answer TellTime(const engine::Json& body, const std::string& text);
    Answer Agree(const engine::Json& body, const std::string& text);
    Answer KeepRecord(const engine::Json& body, const std::string& text);
    Answer SendRecord(const engine::Json& body, const std::string& text);
    Answer KeepScore(const engine::Json& body, const std::string& text);
    Answer SendRanking(const engine::Json& body, const std::string& text);
    Answer KeepGrant(const engine::Json& body, const std::string& text);
    Answer SendGrants(const engine::Json& body, const std::string& text);
    bool IsAccount(const std::string& aid);

    std::string folder_;
    Database database_;
    std::set<std::string> ordersUnderWay_;  ///< numbers of the orders in answers that are still being sent
};
