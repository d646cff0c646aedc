#include "Services.h"

#include <fmt/core.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

#include "archive/PlayerData.h"
#include "engine/base/Text.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"

using engine::Json;

namespace {

std::string MakeFolder(const std::string& folder) {
    std::filesystem::create_directories(folder + "/files");
    return folder;
}

int64_t Microseconds() { return std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::system_clock::now().time_since_epoch()).count(); }
int64_t UtcDay() { return Microseconds() / 1'000'000 / 86400; }

/// Returns a field as text. It may be a text or a number: the game sends some numbers, such as accounts, as text.
std::string TextOf(const Json& body, const char* key) {
    auto found = body.find(key);
    if (found == body.end()) return {};
    return found->is_string() ? found->get<std::string>() : engine::JsonText(*found);
}
int64_t NumberOf(const Json& body, const char* key) { return engine::ParseInteger(TextOf(body, key)).value_or(0); }

Answer Say(const Json& reply) { return {.text = engine::JsonText(reply)}; }
Answer Refuse(int status, std::string_view reason) { return {.status = status, .text = engine::JsonText({{"result", 0}, {"error", reason}})}; }

}  // namespace

std::vector<int> PortsOf(Door door) {
    std::vector<int> ports;
    switch (door) {
        case Door::Files: return {52900};
        case Door::Rank: return {52910};
        case Door::Grants: return {52940};
        case Door::Common:
            for (int port = 52000; port < 52040; ++port) ports.push_back(port);
    }
    return ports;
}

struct Services::Service {
    std::string_view path;
    Door door;
    Answer (Services::*answer)(const Json& body, const std::string& text);
};

const std::vector<Services::Service>& Services::All() {
    static const std::vector<Service> all = {
        {"login_by_account", Door::Common, &Services::Login},
        {"query_server_time", Door::Common, &Services::TellTime},
        {"update_account_data", Door::Common, &Services::KeepRecord},
        {"query_account_data", Door::Common, &Services::SendRecord},
        {"log_common", Door::Common, &Services::Agree},
        {"add_client_log", Door::Common, &Services::Agree},
        {"update_rank", Door::Rank, &Services::KeepScore},
        {"query_rank", Door::Rank, &Services::SendRanking},
        {"add_payment", Door::Grants, &Services::KeepGrant},
        {"query_not_shipped_payment", Door::Grants, &Services::SendGrants},
    };
    return all;
}

Services::Services(std::string folder) : folder_(MakeFolder(folder)), database_(folder_ + "/server.db") {
    database_.Run("CREATE TABLE IF NOT EXISTS accounts (aid INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT UNIQUE NOT NULL)");
    database_.Run("CREATE TABLE IF NOT EXISTS records (aid TEXT PRIMARY KEY, record TEXT NOT NULL)");
    database_.Run("CREATE TABLE IF NOT EXISTS scores (aid TEXT, type INTEGER, area INTEGER, day INTEGER, username TEXT, score INTEGER, "
                  "since INTEGER, PRIMARY KEY (aid, type, area, day))");
    database_.Run("CREATE TABLE IF NOT EXISTS orders (number INTEGER PRIMARY KEY AUTOINCREMENT, aid TEXT, reward INTEGER, message TEXT, "
                  "isShipped INTEGER DEFAULT 0)");
    // Databases that were created without this column get it here.
    if (database_.Run("SELECT 1 FROM pragma_table_info('orders') WHERE name = 'mark'").empty())
        database_.Run("ALTER TABLE orders ADD COLUMN mark TEXT");
    database_.Run("CREATE UNIQUE INDEX IF NOT EXISTS ordersByMark ON orders (aid, mark)");
}

Answer Services::Handle(const Request& request) {
    // Against DNS rebinding: a web page's host name can lead to this machine. The browser would then let the page read this server's answers.
    if (!request.host.empty() && !engine::IsThisMachine(request.host)) return Refuse(403, "only the names of this machine are answered");
    if (request.door == Door::Files) return request.isPost ? Refuse(405, "files are only read") : SendFile(request);
    auto service = std::ranges::find_if(All(), [&](const Service& one) { return one.path == request.path && one.door == request.door; });
    if (service == All().end()) return Refuse(404, "no such path on this port");
    // A web page in a browser on this machine could post plain text or a form to this server, but not JSON.
    if (!request.isPost) return Refuse(405, "only posts are answered");
    if (engine::Split(request.contentType, ';').front() != "application/json") return Refuse(415, "only application/json is read");
    try {
        Json body = engine::ParseJson(request.body, "the request");
        if (!body.is_object()) return Refuse(400, "the body is no object");
        Answer answer = (this->*service->answer)(body, request.body);
        if (answer.account.empty()) answer.account = TextOf(body, "aid");
        return answer;
    } catch (const engine::DataError& problem) {
        return Refuse(400, problem.what());
    }
}

Answer Services::SendFile(const Request& request) const {
    auto path = engine::JoinUntrusted(folder_ + "/files", request.path, engine::NameKind::RelativePath);
    if (!path) return Refuse(403, "not a file's name");
    std::ifstream file(*path, std::ios::binary);
    if (!std::filesystem::is_regular_file(*path) || !file) return Refuse(404, "no such file");

    Answer answer{.type = "application/octet-stream"};
    auto size = static_cast<int64_t>(std::filesystem::file_size(*path));
    constexpr std::string_view FROM = "bytes=";
    if (request.range.starts_with(FROM) && request.range.ends_with('-')) {
        auto begin = engine::ParseInteger(std::string_view(request.range).substr(FROM.size(), request.range.size() - FROM.size() - 1));
        if (begin && *begin >= size) return {.status = 416, .contentRange = fmt::format("bytes */{}", size)};
        if (begin && *begin >= 0) {
            answer.status = 206;
            answer.contentRange = fmt::format("bytes {}-{}/{}", *begin, size - 1, size);
            file.seekg(*begin);
        }
    }
    answer.text.assign(std::istreambuf_iterator<char>(file), {});
    return answer;
}

Answer Services::Login(const Json& body, const std::string& /*text*/) {
    std::string name = TextOf(body, "account");
    if (name.empty()) return Say({{"result", 1}, {"error", "no account"}});  // only in this answer, 0 means success
    database_.Run("INSERT OR IGNORE INTO accounts (name) VALUES (?)", {name});
    std::string aid = database_.Run("SELECT aid FROM accounts WHERE name = ?", {name}).at(0).at(0);
    Answer answer = Say({{"result", 0},
                         {"aid", engine::ParseInteger(aid).value_or(0)},
                         {"account_id", name},
                         {"username", "Tovik " + aid},
                         {"gatevox_login_json", engine::JsonText({{"account_id", name}})}});
    answer.account = aid;
    return answer;
}

Answer Services::TellTime(const Json& /*body*/, const std::string& /*text*/) {
    return Say({{"result", 1}, {"server_timestamp", Microseconds() / 1'000'000}});
}

Answer Services::Agree(const Json& /*body*/, const std::string& /*text*/) { return Say({{"result", 1}}); }

bool Services::IsAccount(const std::string& aid) { return !database_.Run("SELECT 1 FROM accounts WHERE CAST(aid AS TEXT) = ?", {aid}).empty(); }

Answer Services::KeepRecord(const Json& body, const std::string& text) {
    std::string aid = TextOf(body, "aid");
    if (!IsAccount(aid)) return Say({{"result", 0}});
    database_.Run("INSERT OR REPLACE INTO records (aid, record) VALUES (?, ?)", {aid, text});
    return Say({{"result", 1}});
}

Answer Services::SendRecord(const Json& body, const std::string& /*text*/) {
    std::string aid = TextOf(body, "aid");
    if (!IsAccount(aid)) return Say({{"result", 0}});
    auto found = database_.Run("SELECT record FROM records WHERE aid = ?", {aid});
    if (found.empty()) return {.text = R"({"result": 0, "no_record": true})"};
    std::string record = found[0][0];
    return {.text = record.substr(0, record.rfind('}')) + R"(, "result": 1})"};  // the record's own text, so that no number is rounded
}

Answer Services::KeepScore(const Json& body, const std::string& /*text*/) {
    std::string aid = TextOf(body, "aid");
    if (NumberOf(body, "hash") != Vantorel::HashText(aid + TextOf(body, "score") + TextOf(body, "time"))) return Say({{"result", 0}});
    database_.Run("INSERT INTO scores (aid, type, area, day, username, score, since) VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE "
                  "SET username = excluded.username, score = excluded.score, since = excluded.since WHERE excluded.score > score",
                  {aid, NumberOf(body, "levelType"), NumberOf(body, "area"), UtcDay(), TextOf(body, "username"), NumberOf(body, "score"),
                   Microseconds()});
    return Say({{"result", 1}});
}

Answer Services::SendRanking(const Json& body, const std::string& /*text*/) {
    Json rows = Json::array();
    for (const auto& row :
         database_.Run("SELECT aid, username, score FROM scores WHERE type = ? AND area = ? AND day = ? ORDER BY score DESC, since LIMIT ?",
                       {NumberOf(body, "levelType"), NumberOf(body, "area"), UtcDay(), std::max<int64_t>(0, NumberOf(body, "maxRank"))})) {
        rows.push_back({row[0], row[1], engine::ParseInteger(row[2]).value_or(0)});
    }
    return Say({{"result", 1}, {"content", rows}});
}

Answer Services::KeepGrant(const Json& body, const std::string& /*text*/) {
    if (!IsAccount(TextOf(body, "aid"))) return Say({{"result", 0}});
    // An order that is sent again has the same mark, and is ignored. Without a mark every order is new, because nulls are never equal in an
    // index.
    database_.Run("INSERT OR IGNORE INTO orders (aid, reward, message, mark) VALUES (?, ?, ?, NULLIF(?, ''))",
                  {TextOf(body, "aid"), NumberOf(body, "reward_goodscount"), TextOf(body, "reward_goodsid"), TextOf(body, "order")});
    return Say({{"result", 1}});
}

Answer Services::SendGrants(const Json& body, const std::string& /*text*/) {
    // The game may tell which orders it has delivered. If it doesn't, an order counts as shipped when the answer was sent.
    auto delivered = body.find("delivered");
    bool tells = delivered != body.end() && delivered->is_array();
    if (tells)
        for (const Json& number : *delivered)
            if (number.is_string())
                database_.Run("UPDATE orders SET isShipped = 1 WHERE aid = ? AND CAST(number AS TEXT) = ?",
                              {TextOf(body, "aid"), number.get<std::string>()});
    Json list = Json::object();
    std::vector<std::string> numbers;
    for (const auto& row : database_.Run("SELECT number, reward, message FROM orders WHERE aid = ? AND isShipped = 0", {TextOf(body, "aid")})) {
        if (!tells) {
            if (!ordersUnderWay_.insert(row[0]).second) continue;
            numbers.push_back(row[0]);
        }
        list[row[0]] = {{"order_type", 2}, {"reward_goodscount", engine::ParseInteger(row[1]).value_or(0)}, {"reward_goodsid", row[2]}};
    }
    Answer answer = Say({{"result", 1}, {"payment_list", list}});
    answer.whenSent = [this, numbers](bool isWhole) {
        for (const auto& number : numbers) {
            if (isWhole) database_.Run("UPDATE orders SET isShipped = 1 WHERE number = ?", {number});
            ordersUnderWay_.erase(number);
        }
    };
    return answer;
}
