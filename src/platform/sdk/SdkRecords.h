// Data that is exchanged with the publisher's SDK: something to share, an account, a request for a ranking.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Json.h"

namespace Vantorel {

struct ShareInfo {
    static constexpr const char *SCOPE_TOUSER = "SCOPE_TOUSER", *SCOPE_MULTIUSER = "SCOPE_MULTIUSER", *SCOPE_CIRCLE = "SCOPE_CIRCLE",
                                *TYPE_INVITE = "TYPE_INVITE", *TYPE_IMAGE = "TYPE_IMAGE", *TYPE_LINK = "TYPE_LINK", *TYPE_VIDEO = "TYPE_VIDEO";
    std::string shareScope, type, toUser, title, desc, image, text, link, videoUrl;
    std::vector<std::string> toUserList;
    std::string qz3shareThumb, qz3ShareBitmap;
    int32_t shareChannel = 0;
    std::string localImage;

    engine::Json ToJsonData() const;
};

struct AccountInfo {
    static constexpr const char *ACOUNT_ID = "accountId", *ID_TYPE = "idType", *NICKNAME = "nickname", *ICON = "icon", *IN_GAME = "inGame",
                                *RANK_SCORE = "rankScore", *RANK = "rank", *REMARK = "remark", *UNKNOWN = "unknown";
    std::string accountId, idType, nickname, icon;
    bool inGame = false;
    double rankScore = 0;
    int64_t rank = 0;
    std::string remark;

    /// Reads an account from JSON. Accepts numbers in the place of texts, and texts in the place of numbers. Throws if a key is missing.
    static AccountInfo fromJsonData(const engine::Json& json);
    static std::vector<AccountInfo> ListFromJsonData(const engine::Json& list);
    /// Returns the account as JSON, without `remark`, which is the player's private note.
    engine::Json toJsonData() const;
};

struct QueryRankInfo {
    static constexpr const char *QUERY_RANK_TYPE = "queryRankType", *QUERY_RANK_Scope = "queryRankScope",
                                *QUERY_RANK_TYPE_SCORE = "QUERY_RANK_TYPE_SCORE", *QUERY_RANK_TYPE_GRADE = "QUERY_RANK_TYPE_GRADE",
                                *QUERY_RANK_SCOPE_ALL = "QUERY_RANK_SCOPE_ALL", *QUERY_RANK_SCOPE_FRIEND = "QUERY_RANK_SCOPE_FRIEND";
    std::string queryRankType, queryRankScope;

    engine::Json ToJsonData() const;
};

}  // namespace Vantorel
