// What the game server answers: accounts, player records, rankings, grants, the time and files. Connections are in Listener.h.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

#include "Database.h"
#include "engine/base/Json.h"

/// The server's services. Each has ports of its own and refuses requests for another one, so that a client on a wrong port notices.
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
    std::string contentRange;  ///< set if the answer is a part of a file
    std::string account;       ///< the account that the request was about
    /// Called once: when all of the answer was sent, or when the connection has ended before.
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
    std::set<std::string> ordersUnderWay_;  ///< sent in an answer that may not have arrived yet
};
