#include "platform/sdk/SdkRecords.h"

#include <nlohmann/json.hpp>

#include "engine/base/Text.h"

namespace Vantorel {

engine::Json ShareInfo::ToJsonData() const {
    return {{"toUser", toUser},
            {"title", title},
            {"desc", desc},
            {"image", image},
            {"text", text},
            {"link", link},
            {"videoUrl", videoUrl},
            {"toUserList", engine::JsonText(toUserList)},
            {"scope", shareScope},
            {"type", type},
            {"shareChannel", shareChannel},
            {"qz3shareThumb", qz3shareThumb},
            {"qz3ShareBitmap", qz3ShareBitmap}};
}

AccountInfo AccountInfo::fromJsonData(const engine::Json& json) {
    auto text = [&](const char* key) {
        const engine::Json& value = json.at(key);
        return value.is_string() ? value.get<std::string>() : engine::JsonText(value);
    };
    AccountInfo account;
    account.accountId = text(ACOUNT_ID);
    account.idType = text(ID_TYPE);
    account.nickname = text(NICKNAME);
    account.icon = text(ICON);
    account.inGame = text(IN_GAME) == "true" || text(IN_GAME) == "True";
    account.rankScore = engine::ParseReal(text(RANK_SCORE)).value_or(0);
    account.rank = engine::ParseInteger(text(RANK)).value_or(0);
    account.remark = text(REMARK);
    return account;
}

std::vector<AccountInfo> AccountInfo::ListFromJsonData(const engine::Json& list) {
    std::vector<AccountInfo> accounts;
    for (const engine::Json& entry : list) accounts.push_back(fromJsonData(entry));
    return accounts;
}

engine::Json AccountInfo::toJsonData() const {
    return {{ACOUNT_ID, accountId}, {ID_TYPE, idType}, {NICKNAME, nickname}, {ICON, icon}, {IN_GAME, inGame}, {RANK_SCORE, rankScore}, {RANK, rank}};
}

engine::Json QueryRankInfo::ToJsonData() const { return {{QUERY_RANK_TYPE, queryRankType}, {QUERY_RANK_Scope, queryRankScope}}; }

}  // namespace Vantorel
