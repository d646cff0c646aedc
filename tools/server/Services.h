// What the game server answers, without a word of connections: accounts, records, rankings, grants, the time and files.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

#include "Database.h"
#include "engine/base/Json.h"

/// Each service has its own ports, so that a client on a wrong one notices.
enum class Door { Files, Common, Rank, Grants };
std::vector<int> PortsOf(Door door);

struct Request {
    Door door;
    std::string path;  ///< decoded, without the first "/"
    bool isPost = false;
    std::string contentType, range, body;
};

struct Answer {
    int status = 200;
    std::string text;
    std::string type = "application/json";
    std::string contentRange;  ///< of a part of a file
    std::string account;       ///< whom the request was about
    /// Told once whether all of it was sent.
    std::function<void(bool isWhole)> whenSent;
};

class Services {
public:
    /// The folder holds the database, and in "files" what may be downloaded. It is made when it is missing.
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
    std::set<std::string> ordersUnderWay_;  ///< in a reply that has not left yet
};
