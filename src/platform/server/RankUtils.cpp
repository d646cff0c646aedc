#include "platform/server/RankUtils.h"

#include <nlohmann/json.hpp>
#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "engine/base/Json.h"
#include "engine/base/Statics.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/server/HttpManager.h"

namespace Vantorel {

using engine::Json;

namespace {

struct Ranking {
    std::optional<int> lastQueryTime;
    int64_t day = 0;                                  ///< day of the last request, as the time when it ends; each day has its own lists
    std::string language;                             ///< language of the last request; the list may contain names in this language
    std::optional<std::vector<RankUtils::Row>> list;  ///< the last list that was received
    RankUtils::Answer waiting;                        ///< called with the next list

    void Tell(const RankUtils::Answer& answer) const {
        if (answer) answer(list ? &*list : nullptr);
    }
};
Ranking endless, challenge;
AT_START = engine::RegisterReset([] { endless = challenge = {}; });
Ranking& RankingOf(LevelType type) { return type == LevelType::Endless ? endless : challenge; }

constexpr std::string_view
    ASIA = "AF AZ BH BD AM BT IO BN MM KH LK CN TW CX CC CY GE PS HK IN ID IR IQ IL JP KZ JO KP KR KW KG LA LB MO MY MV MN OM NP PK PH TL QA "
           "RU SA SG VN SY TJ TH AE TR TM UZ YE XE XD XS AS AU SB CK FJ PF KI GU NR NC VU NZ NU NF MP UM FM MH PW PG PN TK TO TV WF WS XX",
    NORTH_AMERICA = "AG BS BB BM BZ VG CA KY CR CU DM DO SV GL GD GP GT HT HN JM MQ MX MS AN CW AW SX BQ NI UM PA PR BL KN AI LC MF PM VC TT "
                    "TC US VI",
    SOUTH_AMERICA_AND_AFRICA = "AR BO BR CL CO EC FK GF GY PY PE SR UY VE AQ BV GS TF HM DZ AO BW BI CM CV CF TD KM YT CG CD BJ GQ ET ER DJ "
                               "GA GM GH GN CI KE LS LR LY MG MW ML MR MU MA MZ NA NE NG GW RE RW SH ST SN SC SL SO ZA ZW SS EH SD SZ TG TN "
                               "UG EG TZ BF ZM";

Json RankMessage(LevelType type) {
    Json body = ArchiveUtil::GetBaseMessage();
    body.erase("server_id");
    body["levelType"] = static_cast<int>(type);
    return body;
}

std::vector<RankUtils::Row> ReadRows(const Json& content) {
    auto text = [](const Json& value) { return value.is_string() ? value.get<std::string>() : engine::JsonText(value); };
    std::vector<RankUtils::Row> rows;
    for (const Json& row : content) rows.push_back({text(row.at(0)), text(row.at(1)), text(row.at(2))});
    return rows;
}

}  // namespace

void RankUtils::UpdateRankData(LevelType type, int score, int time) {
    Json body = RankMessage(type);
    body["score"] = score;
    body["time"] = time;
    body["area"] = static_cast<int>(GetRankArea());
    body["hash"] = ArchiveUtil::HashCode(body["aid"].get<std::string>() + std::to_string(score) + std::to_string(time));
    if (auto* server = HttpManager::Instance()) server->UpdateRankData(engine::JsonText(body));
    RankingOf(type).lastQueryTime.reset();  // the last list does not contain the new score
}

void RankUtils::QueryRankData(LevelType type, Answer answer) {
    if (type != LevelType::Endless && type != LevelType::Challenge) return;
    Ranking& ranking = RankingOf(type);
    constexpr int FRESH = 120;
    int now = GameUtil::GetUnsafeUtcSecondTimestamp();
    ranking.Tell(answer);
    if (answer) ranking.waiting = std::move(answer);
    const int64_t day = GameUtil::UtcNextDay();
    const std::string& language = Language::Texts().Selected();
    if (ranking.lastQueryTime && now - *ranking.lastQueryTime <= FRESH && ranking.day == day && ranking.language == language) return;

    ranking.lastQueryTime = now;
    ranking.day = day;
    ranking.language = language;
    Json body = RankMessage(type);
    body["area"] = static_cast<int>(GetRankArea());
    body["maxRank"] = Tb::Inst().Global.RankListNum;
    auto* server = HttpManager::Instance();
    if (!server) return;
    auto hear = [&ranking](const std::string& text) {
        Json reply = engine::ParseJson(text, "the ranking");
        if (reply.value("result", 0) == 1) ranking.list = ReadRows(reply.at("content"));
        ranking.Tell(ranking.waiting);
    };
    // Without an answer, the next call asks again immediately.
    server->QueryRankData(engine::JsonText(body), std::move(hear), [&ranking] { ranking.lastQueryTime.reset(); });
}

RankUtils::Area RankUtils::AreaOf(std::string_view country) {
    if (country.size() != 2) return Area::Europe;  // the country is not known
    if (ASIA.find(country) != std::string_view::npos) return Area::Asia;
    if (NORTH_AMERICA.find(country) != std::string_view::npos) return Area::NorthAmerica;
    if (SOUTH_AMERICA_AND_AFRICA.find(country) != std::string_view::npos) return Area::SouthAmericaAndAfrica;
    return Area::Europe;
}
RankUtils::Area RankUtils::GetRankArea() { return AreaOf(SdkMgr::inst().country); }

int RankUtils::CountDown() { return static_cast<int>(GameUtil::UtcNextDay()) - GameUtil::GetUtcSecondTimestamp(); }

}  // namespace Vantorel
