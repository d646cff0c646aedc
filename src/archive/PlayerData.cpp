#include "archive/PlayerData.h"

#include <array>
#include <nlohmann/json.hpp>

#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace Vantorel {

PlayerData::PlayerData() {
    int now = GameUtil::GetUnsafeUtcSecondTimestamp();
    vitality = {Tb::Inst().Global.MaxVitality, now};
    firstLoginTimestamp = lastLoginTimestamp = now;
    Complemented();
}

void PlayerData::Reset() {
    int stamp = sync_timestamp;
    SaveHistory history = std::move(metaData.history);
    *this = PlayerData();
    sync_timestamp = stamp;
    metaData.history = std::move(history);
    vitality.timestamp = firstLoginTimestamp = lastLoginTimestamp = GameUtil::GetUtcSecondTimestamp();
    RefreshHash();
}

void PlayerData::Complemented() {
    if (MaxMajorLevel == 0) MaxMajorLevel = 1;
    if (MaxSubLevel == 0) MaxSubLevel = 1;
    metaData.unlockArchive.LoadComplemented();
    character.LoadComplemented();
    // Saves of older versions have no history. They get one with an entry of their own, so that only records which continue from this very
    // save count as later.
    if (metaData.history.saves.empty() && sync_timestamp != 0) metaData.history.Count("at " + std::to_string(sync_timestamp));
    if (GameUtil::IsTold()) HealMoments(GameUtil::GetUtcSecondTimestamp());
}

void PlayerData::HealMoments(int now) {
    auto heal = [now](int& moment) {
        bool isSet = moment > 0;  // 0 means never, and negative values are marks
        if (moment > now || (isSet && moment < GameUtil::RELEASE)) moment = now;
    };
    for (int* moment : {&sync_timestamp, &vitality.timestamp, &signin.timestamp, &signin.activitySigninTimestamp, &firstLoginTimestamp,
                        &lastLoginTimestamp, &task.timestamp, &task.weekTimestamp, &metaData.record.timestamp, &metaData.record.weekTimestamp,
                        &metaData.moneyBox.successTimestamp, &metaData.afkData.timestamp, &metaData.afkData.last_award_time})
        heal(*moment);
    for (auto& [id, item] : shop.ItemInfo) heal(item.timestamp);
    for (auto& [activity, opening] : metaData.ActivityUnlockTime) heal(opening);
}

bool PlayerData::IsNewPlayer() const { return metaData.levelVictory.empty() && MaxMajorLevel == 1 && MaxSubLevel == 1; }

void PlayerData::UnlockAll() {
    if (const auto& levels = SceneController::GetLevels(LevelType::MainLine); !levels.empty()) {
        MaxMajorLevel = levels.back().majorLevel;
        MaxSubLevel = levels.back().subLevel;
    }
    CoinNumber = 1000000;
    HasUsePipe = HasUseStar = HasUseSkill = PortalGuide = FingerGuide = TalentGuide = ChestGuide = true;
    for (PropsType prop : {PropsType::Star, PropsType::DoubleBall, PropsType::Evolution, PropsType::FinalSkill}) UnlockSkills.Add(prop);
    vitality = {2000, GameUtil::GetUtcSecondTimestamp()};
    items.Add(ItemType::Diamond, 10000);
    for (ItemType item : {ItemType::NormalEgg, ItemType::RareEgg, ItemType::SkillUpgrade}) items.Add(item, 100);
    for (CharacterSkin skin : {CharacterSkin::MaleDeath, CharacterSkin::FemaleDeath}) character.skin.unlockedSkins.Add(skin);
    RefreshHash();
}

// --- The form for the server ---

namespace {

template <class Set>
engine::Json Numbers(const Set& set) {
    engine::Json list = engine::Json::array();
    for (const auto& value : set) list.push_back(static_cast<int>(value));
    return list;
}

template <class E>
void ReadNumbers(const engine::Json& json, const char* key, engine::OrderedSet<E>& set) {
    set.Clear();
    for (const engine::Json& value : json.at(key)) set.Add(static_cast<E>(value.get<int>()));
}

/// Reads a value that may be a number, a boolean or a decimal text; 0 if it is missing.
int64_t Scalar(const engine::Json& json, const char* key) {
    auto found = json.find(key);
    if (found == json.end()) return 0;
    if (found->is_boolean()) return found->get<bool>();
    if (found->is_number()) return found->get<int64_t>();
    if (!found->is_string()) return 0;
    const auto& text = found->get_ref<const std::string&>();
    return text == "True" || text == "true" ? 1 : engine::ParseInteger(text).value_or(0);
}

/// The numbers and flags of the record with their keys, for writing, reading and hashing.
struct NumberKey {
    const char* key;
    int PlayerData::* field;
};
constexpr NumberKey NUMBERS[] = {{"sync_timestamp", &PlayerData::sync_timestamp},
                                 {"MaxMajorLevel", &PlayerData::MaxMajorLevel},
                                 {"MaxSubLevel", &PlayerData::MaxSubLevel},
                                 {"CoinNumber", &PlayerData::CoinNumber}};
struct FlagKey {
    const char* key;
    bool PlayerData::* field;
};
constexpr FlagKey EARLY_FLAGS[] = {{"HasUsePipe", &PlayerData::HasUsePipe},
                                   {"HasUseStar", &PlayerData::HasUseStar},
                                   {"HasUseSkill", &PlayerData::HasUseSkill},
                                   {"PortalGuide", &PlayerData::PortalGuide},
                                   {"FingerGuide", &PlayerData::FingerGuide}};
constexpr FlagKey LATE_FLAGS[] = {{"TalentGuide", &PlayerData::TalentGuide}, {"ChestGuide", &PlayerData::ChestGuide}};
constexpr NumberKey LOGINS[] = {{"FirstLogin", &PlayerData::firstLoginTimestamp},
                                {"LastLogin", &PlayerData::lastLoginTimestamp},
                                {"TotalLogin", &PlayerData::totalLoginDays},
                                {"ContinuousLogin", &PlayerData::continuousLoginDays}};

}  // namespace

engine::Json PlayerData::ToJson() const {
    engine::Json json = engine::Json::object();
    for (const NumberKey& number : NUMBERS) json[number.key] = this->*number.field;
    for (const FlagKey& flag : EARLY_FLAGS) json[flag.key] = this->*flag.field;
    json["CharacterBuffs"] = engine::Json::array();
    for (const auto& [id, buff] : CharacterBuffs) json["CharacterBuffs"].push_back(buff.SaveKey());
    json["UnlockSkills"] = Numbers(UnlockSkills);
    json["Vitality"] = vitality.vit;
    json["AddVitalityTimestamp"] = vitality.timestamp;
    json["SignInDays"] = signin.days;
    json["SignInIsDouble"] = signin.isDouble;
    json["SignInTimestamp"] = signin.timestamp;
    json["ActivitySigninDays"] = signin.activitySigninDays;
    json["ActivitySigninTimestamp"] = signin.activitySigninTimestamp;
    json["Items"] = items.ToString();
    for (const FlagKey& flag : LATE_FLAGS) json[flag.key] = this->*flag.field;
    json["UnlockBuffs"] = Numbers(UnlockBuffs);
    json["ViewBuffs"] = Numbers(ViewedBuffs);
    json["Shop"] = shop.ToString();
    json["Abilities"] = abilities.ToString();
    json["MetaData"] = metaData.ToString();
    json["CharacterData"] = character.ToString();
    for (const NumberKey& login : LOGINS) json[login.key] = std::to_string(this->*login.field);
    json["TaskData"] = task.ToString();
    json["hash_code"] = hash;
    return json;
}

void PlayerData::LoadFromJson(const engine::Json& json) {
    auto number = [&](const char* key) { return static_cast<int>(Scalar(json, key)); };
    auto text = [&](const char* key) -> const std::string& { return json.at(key).get_ref<const std::string&>(); };
    for (const NumberKey& entry : NUMBERS) this->*entry.field = number(entry.key);
    for (const FlagKey& flag : EARLY_FLAGS) this->*flag.field = number(flag.key) != 0;
    for (const FlagKey& flag : LATE_FLAGS) this->*flag.field = number(flag.key) != 0;
    for (const NumberKey& login : LOGINS) this->*login.field = number(login.key);

    CharacterBuffs = {};
    for (const engine::Json& key : json.at("CharacterBuffs")) {
        BuffData buff = BuffData::LoadKey(key.get<int>());
        if (!CharacterBuffs.buffs.Add(buff.id, buff)) throw engine::DataError("record", "CharacterBuffs", "a buff is listed twice");
    }
    ReadNumbers(json, "UnlockSkills", UnlockSkills);
    ReadNumbers(json, "UnlockBuffs", UnlockBuffs);
    ReadNumbers(json, "ViewBuffs", ViewedBuffs);
    vitality = {number("Vitality"), number("AddVitalityTimestamp")};
    signin = {number("SignInDays"), number("SignInIsDouble") != 0, number("SignInTimestamp"), number("ActivitySigninDays"),
              number("ActivitySigninTimestamp")};
    items = ItemGroup::LoadFromString(text("Items"));
    shop = ShopData::LoadFromString(text("Shop"));
    abilities = AbilityData::LoadFromString(text("Abilities"));
    metaData = MetaData::LoadFromString(text("MetaData"));
    character = CharacterArchive::LoadFromString(text("CharacterData"));
    task = TaskArchive::LoadFromString(text("TaskData"));
    // Records of older versions contain no event counters. The new ones continue the week of the tasks.
    if (metaData.record.Data.empty()) metaData.record.weekTimestamp = task.weekTimestamp;
    hash = Scalar(json, "hash_code");
}

// --- The hash ---

int64_t PlayerData::GetHash() const {
    std::string text;
    auto add = [&text](auto number) { text += std::to_string(static_cast<int64_t>(number)); };
    for (const NumberKey& number : NUMBERS) add(this->*number.field);
    for (const FlagKey& flag : EARLY_FLAGS) add(this->*flag.field);
    for (const auto& [id, buff] : CharacterBuffs) add(buff.SaveKey());
    for (PropsType prop : UnlockSkills) add(prop);
    for (int number : {vitality.vit, vitality.timestamp, signin.days, static_cast<int>(signin.isDouble), signin.timestamp, signin.activitySigninDays,
                       signin.activitySigninTimestamp})
        add(number);
    text += items.ToString();
    for (const FlagKey& flag : LATE_FLAGS) add(this->*flag.field);
    for (int id : UnlockBuffs) add(id);
    for (int id : ViewedBuffs) add(id);
    text += shop.ToString() + abilities.ToString() + metaData.PlainText() + character.ToString();
    for (const NumberKey& login : LOGINS) add(this->*login.field);
    text += task.PlainText();
    return HashText(text);
}

int64_t HashText(std::string_view text) {
    static const std::array<uint32_t, 256> TABLE = [] {
        std::array<uint32_t, 256> table{};
        uint32_t value = 0x1D872B41;
        for (uint32_t& entry : table) entry = value = value * 1664525u + 1013904223u;
        return table;
    }();
    uint32_t result = 0x7FED7FED, mix = 0xEEEEEEEE;
    for (char16_t unit : engine::ToUtf16(text)) {
        uint32_t low = unit & 0xFFu;
        result = TABLE[low] ^ (result + mix);
        mix = low + result + mix + (mix << 5) + 3;
    }
    return static_cast<int64_t>(result);
}

}  // namespace Vantorel
