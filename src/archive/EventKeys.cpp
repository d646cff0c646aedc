// The forms that the keys of event counters can have. Checks of content use the list to find conditions that can never come true. Counters that the
// game never raises, `EntryNum` and `ButtonClick`, are therefore missing.

#include <algorithm>
#include <bit>

#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "engine/base/Text.h"

namespace Vantorel {

namespace {

/// Tells whether a text other than "All" can replace a placeholder of a key.
using Filling = bool (*)(std::string_view text);

bool Anything(std::string_view text) { return !text.empty(); }
bool Number(std::string_view text) { return engine::ParseInteger(text).has_value(); }

template <class E>
bool Kind(std::string_view text) {
    const auto& entries = engine::EnumOf<E>().Entries();
    return std::ranges::find(entries, text, &engine::EnumEntry::name) != entries.end();
}
/// Accepts the ids of a table's rows.
template <auto TABLE>
bool Row(std::string_view text) {
    auto id = engine::ParseInteger(text);
    return id && (Tb::Inst().*TABLE).GetOrDefault(static_cast<int>(*id));
}
template <Filling... FILLINGS>
bool OneOf(std::string_view text) {
    return (FILLINGS(text) || ...);
}

bool LevelName(std::string_view text) {
    return std::ranges::any_of(engine::EnumOf<LevelType>().Entries(), [&](const engine::EnumEntry& type) {
        const auto& levels = SceneController::GetLevels(static_cast<LevelType>(type.value));
        return std::ranges::find(levels, text, &LevelNumber::recordName) != levels.end();
    });
}
constexpr Filling LEVEL = OneOf<Kind<LevelType>, LevelName>;

bool BrickGroup(std::string_view text) { return text == "Boss" || text == "Prop" || text == "Normal"; }
constexpr Filling BRICK = OneOf<Kind<BrickType>, BrickGroup>;

bool SingleDamage(std::string_view text) {
    auto type = engine::ParseEnum<DamageType>(text);
    return type && std::has_single_bit(static_cast<uint32_t>(*type));
}
bool NodeSize(std::string_view text) { return text == "Big" || text == "Small"; }
bool OfflineAward(std::string_view text) { return text == "Quick" || text == "Normal"; }

/// The form of a key: its start, and which texts may follow, each after an underscore.
struct KeyFormat {
    std::string_view start;
    Filling first = nullptr, second = nullptr;
    int totals = 2;  ///< how many of these texts, from the first on, can be "All"
};
// clang-format off
constexpr KeyFormat FORMATS[] = {
    // Levels.
    {"LevelEnter", LEVEL}, {"LevelVictory", LEVEL}, {"NoPropVictory", LEVEL}, {"NoPropNoSkillVictory", LEVEL}, {"LevelFail", LEVEL},
    {"LevelRevive", LEVEL}, {"LevelFinal", LEVEL}, {"LevelRound", LEVEL}, {"LevelLayer", LEVEL}, {"LevelStar", LEVEL, Number, 1},
    {"ShootTime", LEVEL}, {"FinishGameTime", LEVEL}, {"TotalChallengeStar"}, {"RankEnter", Kind<LevelType>, Number, 0}, {"EndFirstTeach"},
    // Outside of battles.
    {"DailyLogin"}, {"Training"}, {"AdPlay", Anything}, {"AdEnd", Anything}, {"TaskComplete", OneOf<Kind<TaskType>, Row<&cfg::Tables::TaskTb>>},
    {"AfkAward", OfflineAward}, {"Purchase", OneOf<Kind<cfg::Item::ShopItem::MainType>, Number>}, {"EggOpen", Kind<Rarity>},
    {"ChipGet", OneOf<Kind<Rarity>, Row<&cfg::Tables::ChipTb>>}, {"ChipUpgrade", Kind<Rarity>, Number},
    {"BoardUpgrade", OneOf<NodeSize, Row<&cfg::Tables::CircuitBoardTb>>}, {"SkinGet", Kind<CharacterSkin>}, {"ItemUse", Kind<ItemType>},
    {"ItemGet", Kind<ItemType>}, {"EnterUI", Anything, nullptr, 0},
    // In battles.
    {"PropUse", Kind<PropTypeNew>}, {"Combo"}, {"Crit"}, {"Hurt"}, {"BuffType", Kind<Classify>}, {"BuffRarity", Kind<Rarity>},
    {"DamageType", SingleDamage}, {"DamageBrick", BRICK}, {"KillBrick", BRICK}, {"DestroyBrick", BRICK}, {"BrokenShield", BRICK},
    {"CharacterSkill", Kind<CharacterSkill>}, {"TriggerSkill", Kind<SkillType>}, {"TriggerElement", Kind<ElementType>},
    {"TriggerReflect", Kind<DamageType>}, {"BallAccelerat", Number}, {"EnergyFull"}, {"OnNiceCombo", Number}, {"OnNiceShoot"},
    {"TotalBall", Kind<SkillType>, Kind<ElementType>}, {"TotalElementBrick", Kind<ElementType>}, {"KillBossInOneRound"}, {"ClearScreen"},
};
// clang-format on

bool Fits(Filling filling, std::string_view text, bool canBeAll) { return text == "All" ? canBeAll : filling(text); }

}  // namespace

bool KeyDef::CanBeCounted(std::string_view key) {
    size_t gap = key.find('_');
    const KeyFormat* format = std::ranges::find(FORMATS, key.substr(0, gap), &KeyFormat::start);
    if (format == std::end(FORMATS)) return false;
    if (!format->first || gap == std::string_view::npos) return !format->first && gap == std::string_view::npos;
    std::string_view rest = key.substr(gap + 1);
    if (!format->second) return Fits(format->first, rest, format->totals > 0);
    size_t last = rest.rfind('_');  // the last one, for names of levels contain underscores themselves
    return last != std::string_view::npos && Fits(format->first, rest.substr(0, last), format->totals > 0) &&
           Fits(format->second, rest.substr(last + 1), format->totals > 1);
}

}  // namespace Vantorel
