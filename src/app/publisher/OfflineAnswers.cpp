#include "app/publisher/OfflineAnswers.h"

#include <algorithm>
#include <functional>
#include <nlohmann/json.hpp>
#include <vector>

#include "archive/GameUtil.h"
#include "core/Durations.h"
#include "core/GameTypes.h"
#include "core/Language.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"

namespace Vantorel {

using engine::Json;

// Key of the rewards of watched adverts that the player hasn't got yet. They are saved, so that they aren't lost if the program ends.
static constexpr const char* GRANTS = "OfflineGrants";
static Json OpenGrants() { return engine::ParseJson(engine::Preferences::GetText(GRANTS, "{}"), "the open grants"); }
static void KeepGrants(const Json& grants) {
    engine::Preferences::Set(GRANTS, engine::JsonText(grants));
    engine::Preferences::Save();
}

void OfflineAnswers::AddGrant(const std::string& order, int reward, const std::string& message) {
    Json grants = OpenGrants();
    grants[order] = {{"order_type", 2}, {"reward_goodscount", reward}, {"reward_goodsid", message}};
    KeepGrants(grants);
}

static Json Grants(const Json& question) {
    Json grants = OpenGrants();
    for (const Json& order : question.at("delivered")) grants.erase(order.get<std::string>());
    KeepGrants(grants);
    return {{"result", 1}, {"payment_list", grants}};
}

/// Returns the player's best score of the day, including `score`. Saves it on the device.
static int BestOfToday(int type, int score) {
    std::string day = "OfflineRankDay" + std::to_string(type), best = "OfflineRank" + std::to_string(type);
    int today = GameUtil::GetUtcSecondTimestamp() / DAY;
    int known = engine::Preferences::GetInt(day) == today ? engine::Preferences::GetInt(best) : 0;
    if (score <= known) return known;
    engine::Preferences::Set(day, today);
    engine::Preferences::Set(best, score);
    return score;
}

static Json Ranking(const Json& question) {
    struct Toy {
        const char* name;  ///< key of the text with the name
        int rounds, stars;
    };
    // A player can be first within a month: with a fair aim, one endless run in ten lasts longer than 130 rounds, and ten challenges have 30 stars.
    constexpr Toy TOYS[] = {{"310", 130, 29}, {"326", 125, 24}, {"331", 121, 19}, {"304", 110, 14},
                            {"328", 95, 10},  {"332", 70, 6},   {"335", 45, 3},   {"rank_sock", 15, 1}};
    int type = question.at("levelType").get<int>();
    std::vector<Json> rows;
    for (const Toy& toy : TOYS)
        rows.push_back({toy.name, Language::GetTextByKey(toy.name), type == static_cast<int>(LevelType::Endless) ? toy.rounds : toy.stars});
    if (int best = BestOfToday(type, 0)) rows.push_back({question.at("aid"), question.at("username"), best});
    std::ranges::sort(rows, std::greater(), [](const Json& row) { return row.at(2).get<int>(); });
    return {{"result", 1}, {"content", rows}};
}

std::optional<engine::HttpReply> OfflineAnswers::Answer(const engine::HttpRequest& request) {
    auto answer = [](const Json& json) { return engine::HttpReply{.status = 200, .text = engine::JsonText(json)}; };
    std::string path = request.url.substr(request.url.rfind('/') + 1);
    if (path == "login_by_account")
        return answer({{"result", 0}, {"aid", 0}, {"account_id", "offline"}, {"username", "offline"}, {"gatevox_login_json", "{}"}});
    if (path == "query_not_shipped_payment") return answer(Grants(engine::ParseJson(request.body, "the question for orders")));
    if (path == "query_rank") return answer(Ranking(engine::ParseJson(request.body, "the question for a ranking")));
    if (path == "update_rank") {
        Json score = engine::ParseJson(request.body, "a score");
        BestOfToday(score.at("levelType").get<int>(), score.at("score").get<int>());
        return answer({{"result", 1}});
    }
    return {};
}

}  // namespace Vantorel
