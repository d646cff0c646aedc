// What the content checker asks of tables and data assets beyond their form: that names in one are found in the other, and that the whole
// progression can be played.

#include <algorithm>
#include <set>

#include "archive/ChipArchive.h"
#include "archive/EventRecord.h"
#include "combat/BuffTable.h"
#include "core/Constants.h"
#include "core/SceneController.h"
#include "core/data/DataManager.h"
#include "core/tables/Tables.h"
#include "engine/base/Text.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

namespace {

constexpr int HIGHEST_BUFF = 21473;  // a higher id's save key does not fit into 32 bits

template <class... Args>
void Expect(bool isGood, fmt::format_string<Args...> problem, Args&&... args) {
    if (!isGood) engine::LogError(problem, std::forward<Args>(args)...);
}

void CheckText(std::string_view key, std::string_view user) { Expect(Language::Texts().Has(key), "{}: there is no text \"{}\"", user, key); }

void CheckBundle(const ItemBuffGroup& bundle, std::string_view user) {
    for (int chip : bundle.Buffs) {
        Expect(Tb::Inst().ChipTb.GetOrDefault(chip), "{}: no chip {}", user, chip);
        Expect(Tb::chipTb().chips.Contains(chip), "{}: chip {} has no description", user, chip);
        Expect(Tb::buffTb().buffs.Contains(chip), "{}: chip {} is not in the buff table", user, chip);
    }
    for (const auto& [item, count] : bundle.Items)
        Expect(DataManager::resource().itemInfo.Contains(item), "{}: item {} is never shown", user, static_cast<int>(item));
}

void CheckAbility(const cfg::Buff::AbilityGroup& ability, std::string_view user) {
    for (const auto& [id, level] : ability.BuffAbility.Data) Expect(id == 0 || Tb::buffTb().buffs.Contains(id), "{}: no buff {}", user, id);
    for (const auto& [base, amount] : ability.BaseAbility.Data)
        Expect(DataManager::resource().baseAbilityInfo.Contains(base), "{}: ability {} is never shown", user, engine::NameOf(base));
}

/// Every gap of a format holds something: "KillBrick_Boss" fits "KillBrick_{0}".
bool FitsFormat(std::string_view key, std::string_view format) {
    size_t gap = format.find('{');
    if (gap == std::string_view::npos) return key == format;
    return key.starts_with(format.substr(0, gap)) && key.size() > gap;
}

void CheckCondition(const cfg::Task::Condition& condition, std::string_view user) {
    if (condition.Query == "0") return;
    Expect(std::ranges::any_of(KeyDef::Formats(), [&](const std::string& format) { return FitsFormat(condition.Query, format); }),
           "{}: nothing counts \"{}\"", user, condition.Query);
    Expect(condition.Val != RecVal::Min, "{}: a minimum outlives its period", user);
}

void CheckBuffs() {
    for (const auto& [id, buff] : Tb::buffTb().buffs) {
        std::string user = fmt::format("buff {}", id);
        Expect(buff.ID == id && id <= HIGHEST_BUFF, "{}: the id must stand in the record and be at most {}", user, HIGHEST_BUFF);
        Expect(static_cast<int>(buff.buff.size()) == buff.maxLevel && static_cast<int>(buff.formatInfo.size()) == buff.maxLevel,
               "{}: expected {} levels of effects and numbers", user, buff.maxLevel);
        for (const auto& numbers : buff.formatInfo) Expect(numbers.size() <= 5, "{}: more than five numbers", user);
        CheckText(buff.descriptionKey.NameKey, user);
        CheckText(buff.descriptionKey.DetailKey, user);
    }
}

void CheckUpgrades() {
    const auto& tables = Tb::Inst();
    for (const auto& chip : tables.ChipTb.DataList()) {
        std::string user = fmt::format("chip {}", chip.Id);
        Expect(chip.maxLevel() > 0, "{}: no level", user);
        for (const auto& level : chip.Ability) CheckAbility(level.Collect, user), CheckAbility(level.Equip, user);
    }
    for (const auto& node : tables.CircuitBoardTb.DataList()) CheckAbility(node.Ability, fmt::format("node {}", node.Id));
    std::map<int, int> named;
    for (const auto& upgrade : tables.UpgradeTb.DataList()) {
        ++named[upgrade.Buff];
        Expect(upgrade.Level == 1 || tables.UpgradeTb.GetOrDefault(upgrade.Type, upgrade.Level - 1), "upgrade track {}: level {} is missing",
               engine::NameOf(upgrade.Type), upgrade.Level - 1);
    }
    for (auto [id, levels] : named) {
        const BuffEntity* buff = Tb::buffTb().buffs.Find(id);
        Expect(buff && buff->maxLevel >= levels, "buff {}: upgrades raise it {} times", id, levels);
    }
}

void CheckShop() {
    const auto& tables = Tb::Inst();
    for (const auto& group : tables.RandomGroupTb.DataList()) {
        Expect(!group.SubId.empty() && group.SubId.size() == group.Weight.size(), "random group {}: a weight for each part", group.Id);
        for (int id : group.SubId) Expect(tables.SubRandomGroupTb.GetOrDefault(id), "random group {}: no part {}", group.Id, id);
    }
    for (const auto& sub : tables.SubRandomGroupTb.DataList()) {
        Expect(!sub.Groups.empty() && sub.Groups.size() == sub.Weight.size(), "random part {}: a weight for each group", sub.Id);
        for (const auto& group : sub.Groups) CheckBundle(group.Goods, fmt::format("random part {}", sub.Id));
    }
    std::set<int> daily;
    for (const auto& row : tables.ShopItemTb.DataList()) {
        std::string user = fmt::format("shop item {}", row.Id);
        CheckBundle(row.Items.Goods, user);
        std::vector<cfg::Item::ShopGroup> finals{row.Items};
        if (const auto* random = tables.RandomGroupTb.GetById(row.RandomItems)) {
            finals.clear();
            for (const auto* sub : random->SubId_Ref)
                for (const auto& group : sub->Groups) finals.push_back(cfg::Item::ShopGroup(row.Items).Merge(group));
        }
        for (const auto& final : finals)
            Expect(final.NewPrice.size() == 1 && final.NewPrice.begin()->second > 0, "{}: the price is not one kind of item", user);
        if (row.MainDisplayType() == cfg::Item::ShopItem::MainType::DailyShop)
            Expect(daily.insert(row.RandomItems).second, "{}: another daily slot draws from the same group", user);
        bool isChest = row.MainDisplayType() == cfg::Item::ShopItem::MainType::Egg;
        Expect(isChest || !cfg::Item::ShopItemTb::ConditionTemp().contains(row.Id), "{}: this id is kept for chests", user);
    }
}

void CheckLevels() {
    const auto& tables = Tb::Inst();
    for (const engine::EnumEntry& type : engine::EnumOf<LevelType>().Entries()) {
        const auto& levels = SceneController::GetLevels(static_cast<LevelType>(type.value));
        Expect(!levels.empty(), "no level of type {}", type.name);
        for (const LevelNumber& level : levels)
            Expect(tables.MainLineTb.GetOrDefault(level.majorLevel, level.subLevel, LevelType::MainLine), "{}: no row with its damage", level.name);
    }
    for (size_t n = 1; n <= SceneController::GetLevels(LevelType::Challenge).size(); ++n)
        Expect(tables.MainLineTb.GetOrDefault(1, static_cast<int>(n), LevelType::Challenge), "challenge {}: no row with its rewards", n);
    for (size_t p = 0; p < SceneController::GetLevels(LevelType::MainLine).size(); ++p)
        Expect(tables.AfkGainTb.GetOrDefault(static_cast<int>(p)), "no offline gain for level {}", p);
}

template <class Table>
void CheckBoxes(const Table& table, std::string_view name) {
    int last = 0;
    for (const auto& box : table.DataList()) {
        Expect(box.Cost > last, "{}: the costs must rise", name);
        last = box.Cost;
        CheckBundle(box.Rewards, name);
    }
}

void CheckTasks() {
    const auto& tables = Tb::Inst();
    int rookiePoints = 0;
    std::set<int> rookieDays;
    for (const auto& task : tables.TaskTb.DataList()) {
        std::string user = fmt::format("task {}", task.Id);
        CheckCondition(task.Complete, user);
        CheckCondition(task.Unlock, user);
        CheckBundle(task.Award, user);
        CheckText(task.NameKey, user);
        CheckText(task.DescriptionKey, user);
        bool isPeriodic = task.Type == TaskType::Daily || task.Type == TaskType::Weekly;
        RecTime period = task.Type == TaskType::Daily ? RecTime::Daily : RecTime::Weekly;
        Expect(!isPeriodic || (task.Complete.Time == period && task.Complete.Val == RecVal::Sum), "{}: it must sum up its own period", user);
        if (task.Type == TaskType::SevenDay) {
            rookiePoints += task.Award.Items.Get(ItemType::SevenDayPoint);
            rookieDays.insert(task.SubGroup);
        }
    }
    Expect(rookieDays == std::set{1, 2, 3, 4, 5, 6, 7}, "rookie tasks: one group for each of seven days");
    CheckBoxes(tables.BoxRewardsTb, "activity boxes");
    CheckBoxes(tables.SevenDayBoxTb, "rookie boxes");
    Expect(tables.SevenDayBoxTb.DataList().back().Cost <= rookiePoints, "rookie boxes: the last one costs more than all tasks pay");
    for (const auto& entry : tables.SystemUnlockEntryTb.DataList()) {
        std::string user = "feature " + engine::NameOf(entry.Type);
        CheckCondition(entry.UnlockCondition, user);
        Expect(DataManager::resource().externalInfo.Contains(entry.Type), "{} is never shown", user);
    }
    for (const engine::EnumEntry& feature : engine::EnumOf<ExternalSystem>().Entries())
        Expect(feature.value == 0 || tables.SystemUnlockEntryTb.GetOrDefault(static_cast<ExternalSystem>(feature.value)), "no entry for feature {}",
               feature.name);
}

void CheckShownTexts() {
    const ResourceConfig& resource = DataManager::resource();
    auto check = [](const auto& entries) {
        for (const auto& [key, shown] : entries) CheckText(shown.NameKey, engine::NameOf(key)), CheckText(shown.DescriptionKey, engine::NameOf(key));
    };
    check(resource.itemInfo), check(resource.externalInfo), check(resource.abilityInfo), check(resource.characterSkillInfo),
        check(resource.baseAbilityInfo);
}

void CheckBattleSettings() {
    const GlobalConfig& global = DataManager::global();
    Expect(global.shootInterval > 0 && global.fireInterval > 0 && Tb::Inst().Global.VitalityCD > 0, "intervals must be above 0");
    Expect(std::ranges::is_sorted(global.accelerateConfigs, std::less(), &AccelerateConfig::accelerateTime), "speed-up steps must rise");
    Expect(global.comboNumberConfigs.size() >= 4 && std::ranges::is_sorted(global.comboNumberConfigs, std::less(), &ComboNumberConfig::comboNumber),
           "at least four combo levels, rising");
}

const bool registered = engine::RegisterContentCheck("tables", [] {
    Tb::LoadAll();
    DataManager::LoadAll();
    CheckBuffs();
    CheckUpgrades();
    CheckShop();
    CheckLevels();
    CheckTasks();
    CheckShownTexts();
    CheckBattleSettings();
});

}  // namespace
}  // namespace Vantorel
