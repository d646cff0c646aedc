#include "archive/PlayerRecords.h"

#include <fmt/core.h>

#include <nlohmann/json.hpp>

#include "archive/GameUtil.h"
#include "archive/SerializeUtil.h"
#include "core/Durations.h"

namespace Vantorel {

void AfkData::Init() {
    constexpr int HEAD_START = 5 * HOUR;
    timestamp = last_award_time = GameUtil::GetUtcSecondTimestamp() - HEAD_START;
    limit = 0;
    seed = GameUtil::LocalMillisecond();
    quick_seed = seed + 1;
}

std::string ShopData::ToString() const {
    std::string text;
    for (const auto& [key, data] : ItemInfo)
        text += fmt::format("{}{}:{}:{}:{}:{}", text.empty() ? "" : ";", key, data.timestamp, data.limit, data.id, data.seed);
    return text;
}

ShopData ShopData::LoadFromString(std::string_view content) {
    ShopData shop;
    if (content.empty()) return shop;
    for (const std::string& piece : engine::Split(content, ';')) {
        std::vector<std::string> parts = engine::Split(piece, ':');
        if (parts.size() < 5) throw engine::DataError("shop", "", "expected five numbers, found \"" + piece + "\"");
        auto number = [&](size_t i) { return SerializeUtil::ToNumber(parts[i]); };
        shop.ItemInfo.Add(number(0), {number(1), number(2), number(3), number(4)});
    }
    return shop;
}

std::string AbilityData::ToString() const {
    return SerializeUtil::Encode(
        Dict, [](UpgrageType type) { return std::to_string(static_cast<int>(type)); }, [](int level) { return std::to_string(level); }, ':', ';');
}

AbilityData AbilityData::LoadFromString(std::string_view content) {
    AbilityData abilities;
    SerializeUtil::Decode(content, ':', ';', [&](const std::string& type, const std::string& level) {
        abilities.Dict.Add(static_cast<UpgrageType>(SerializeUtil::ToNumber(type)), SerializeUtil::ToNumber(level));
    });
    return abilities;
}

// A field that is added here needs `OmitDefault`: as long as it has its default it is not part of the hashed text, so the hashes of older
// saves stay valid.
void MetaData::ListFields(engine::FieldList& list) {
    list.Add("normalEggCnt, rareEggCnt, levelEnter, levelVictory, levelStars, bActivityData, ActivityUnlockTime, finishedGuide, record, "
             "moneyBox, afkData, unlockArchive, history, deliveredOrders, paidBattle",
             normalEggCnt, rareEggCnt, levelEnter, levelVictory, levelStars, bActivityData, ActivityUnlockTime, finishedGuide, record, moneyBox,
             afkData, unlockArchive, history, deliveredOrders, paidBattle);
    for (const char* later : {"history", "deliveredOrders", "paidBattle"}) list.OmitDefault(later);
}

std::string MetaData::PlainText() const { return PlainText(engine::FieldsOf<MetaData>()); }
std::string MetaData::PlainText(const engine::FieldTable& fields) const {
    engine::Json json = engine::Json::object();
    for (const engine::Field& field : fields.Fields()) {
        bool isLocal = field.In(this) == &record || field.In(this) == &unlockArchive;
        engine::Json value = isLocal ? engine::Json::object() : engine::WriteField(*field.type, field.In(this));
        if (field.omitted.empty() || engine::JsonText(value) != field.omitted) json[field.name] = std::move(value);
    }
    return engine::JsonText(json);
}

std::string MetaData::ToString() const { return SerializeUtil::CompressString(engine::WriteJsonText(*this)); }

MetaData MetaData::LoadFromString(std::string_view content) {
    MetaData meta;
    std::string text = content.empty() ? "" : SerializeUtil::DecompressString(content);
    if (text.empty()) return meta;
    engine::Json json = engine::ParseJson(text, "MetaData");
    if (auto afk = json.find("afkData"); afk != json.end() && afk->is_null())
        json.erase(afk);  // null if offline rewards had not begun: keep the default
    engine::ReadJson(json, meta, engine::ReadRules::REPLACE, "MetaData");
    return meta;
}

}  // namespace Vantorel
