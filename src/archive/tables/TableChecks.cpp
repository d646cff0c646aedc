// Checks of the tables and data assets that need more than one file: that the ids, texts and icons that they name exist, and that the whole
// game can be played with them.

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

#include "archive/ChipArchive.h"
#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "archive/tables/Expect.h"
#include "archive/tables/ReachChecks.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Text.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

namespace {

constexpr int HIGHEST_BUFF = 21473;  // a higher id's save key does not fit into 32 bits

void CheckText(std::string_view key, std::string_view user) {
    Expect(Language::Texts().Has(key), "{}: there is no text \"{}\" in texts/en.json", user, key);
}

void CheckIcon(std::string_view key, std::string_view user) {
    Expect(engine::HasAsset(typeid(engine::Sprite), std::string(key)), "{}: there is no icon \"{}\"", user, key);
}

void CheckBundle(const ItemBuffGroup& bundle, std::string_view user) {
    for (int chip : bundle.Buffs) {
        Expect(Tb::Inst().ChipTb.GetOrDefault(chip), "{}: there is no chip {}", user, chip);
        Expect(Tb::chipTb().chips.Contains(chip), "{}: chip {} has no description", user, chip);
        Expect(Tb::buffTb().buffs.Contains(chip), "{}: chip {} is not in the buff table", user, chip);
    }
    for (const auto& [item, count] : bundle.Items)
        Expect(DataManager::resource().itemInfo.Contains(item), "{}: itemInfo in Data/ResourceConfig lacks the item {}", user, engine::NameOf(item));
}

void CheckAbility(const cfg::Buff::AbilityGroup& ability, std::string_view user) {
    for (const auto& [id, level] : ability.BuffAbility.Data) {
        const BuffEntity* buff = Tb::buffTb().buffs.Find(id);
        Expect(id == 0 || buff, "{}: there is no buff {}", user, id);
        if (buff) Expect(level < buff->maxLevel, "{}: needs level {} of buff {}, which has only {}", user, level + 1, id, buff->maxLevel);
    }
    // Screens round attack up to whole numbers: a smaller step would read "+1 -> +1".
    float attack = ability.BaseAbility.Data.Get(BaseAbility::Atk) * DataManager::global().damageShowRate;
    Expect(std::abs(attack - std::round(attack)) < 0.001f, "{}: the attack is shown as {}; expected a value that is shown as a whole number", user,
           attack);
}

/// Checks that a level raises all abilities of the level below, and that the shown numbers differ.
void CheckGrowth(const cfg::Buff::AbilityGroup& lower, const cfg::Buff::AbilityGroup& higher, std::string_view user) {
    auto text = [](BaseAbility ability, float amount) { return cfg::Buff::BaseAbilityGroup::NumberFormat(ability, amount).ToString(); };
    for (const auto& [ability, before] : lower.BaseAbility.Data) {
        float now = higher.BaseAbility.Data.Get(ability);
        Expect(now > before && text(ability, now) != text(ability, before), "{}: expected {} to rise visibly with each level, not from {} to {}",
               user, engine::NameOf(ability), text(ability, before), text(ability, now));
    }
    for (const auto& [id, before] : lower.BuffAbility.Data)
        Expect(id == 0 || higher.BuffAbility.Data.Get(id, -1) > before, "{}: expected each level to raise buff {}", user, id);
}

void CheckCondition(const cfg::Task::Condition& condition, std::string_view user) {
    if (condition.Query == "0") return;
    Expect(KeyDef::CanBeCounted(condition.Query), "{}: there is no counter \"{}\"; archive/EventKeys.cpp lists them", user, condition.Query);
    Expect(condition.Val != RecVal::Min, "{}: \"Min\" can't be used, because the smallest value stays when a new day or week begins", user);
    bool isTotal = condition.Query == "TotalChallengeStar" || condition.Query.starts_with("LevelLayer_");
    Expect(!isTotal || condition.Val == RecVal::Max, "{}: {} counts totals, which must not be added up: write \"{} {} Max\"", user, condition.Query,
           condition.Query, condition.Target);
}

void CheckBuffs() {
    for (const auto& [id, buff] : Tb::buffTb().buffs) {
        std::string user = fmt::format("{} {}", Tb::Inst().ChipTb.GetOrDefault(id) ? "tables/chips.json: chip" : "buffs.json: buff", id);
        Expect(buff.ID == id && id <= HIGHEST_BUFF, "{}: expected an id of at most {}, the same as the record's ID", user, HIGHEST_BUFF);
        Expect(static_cast<int>(buff.buff.size()) == buff.maxLevel && static_cast<int>(buff.formatInfo.size()) == buff.maxLevel,
               "{}: expected effects and numbers for each of {} levels", user, buff.maxLevel);
        for (const auto& numbers : buff.formatInfo) Expect(numbers.size() <= 5, "{}: expected at most five numbers for the description", user);
        CheckIcon(buff.descriptionKey.IconKey, user);
        CheckText(buff.descriptionKey.NameKey, user);
        CheckText(buff.descriptionKey.DetailKey, user);
    }
}

void CheckUpgrades() {
    const auto& tables = Tb::Inst();
    for (const auto& chip : tables.ChipTb.DataList()) {
        std::string user = fmt::format("tables/chips.json: chip {}", chip.Id);
        Expect(chip.maxLevel() > 0, "{}: expected at least one level", user);
        for (const auto& level : chip.Ability) CheckAbility(level.Collect, user), CheckAbility(level.Equip, user);
        for (size_t next = 1; next < chip.Ability.size(); ++next) {
            CheckGrowth(chip.Ability[next - 1].Collect, chip.Ability[next].Collect, user);
            CheckGrowth(chip.Ability[next - 1].Equip, chip.Ability[next].Equip, user);
        }
    }
    for (const auto& [id, chip] : Tb::chipTb().chips) {
        CheckIcon(chip.IconKey, fmt::format("tables/chips.json: chip {}", id));
        CheckText(chip.NameKey, fmt::format("tables/chips.json: chip {}", id));
    }
    for (const auto& node : tables.CircuitBoardTb.DataList()) CheckAbility(node.Ability, fmt::format("tables/board.json: node {}", node.Id));
    for (const auto& [skin, shown] : DataManager::resource().skinInfo)
        Expect(Tb::buffTb().buffs.Contains(shown.skillBuff.id), "Data/ResourceConfig: skinInfo.{}: there is no buff {}", engine::NameOf(skin),
               shown.skillBuff.id);
    std::map<int, int> named;
    for (const auto& upgrade : tables.UpgradeTb.DataList()) {
        ++named[upgrade.Buff];
        Expect(upgrade.Level == 1 || tables.UpgradeTb.GetOrDefault(upgrade.Type, upgrade.Level - 1), "tables/upgrades.json: {}: step {} is missing",
               engine::NameOf(upgrade.Type), upgrade.Level - 1);
    }
    for (auto [id, levels] : named) {
        const BuffEntity* buff = Tb::buffTb().buffs.Find(id);
        Expect(buff && buff->maxLevel >= levels, "tables/upgrades.json: buff {} needs {} levels in buffs.json, one for each step that raises it", id,
               levels);
    }
}

template <class T>
void CheckWeights(const std::vector<T>& entries, const std::vector<float>& weights, std::string_view user) {
    Expect(!entries.empty() && entries.size() == weights.size(), "{}: expected at least one entry, and a weight for each", user);
    Expect(std::accumulate(weights.begin(), weights.end(), 0.0f) > 0, "{}: expected at least one weight above 0", user);
}

void CheckRandomGroups() {
    const auto& tables = Tb::Inst();
    for (const auto& group : tables.RandomGroupTb.DataList()) {
        CheckWeights(group.SubId, group.Weight, fmt::format("tables/shop.json: draw {}", group.Id));
        for (int id : group.SubId) Expect(tables.SubRandomGroupTb.GetOrDefault(id), "tables/shop.json: draw {}: there is no part {}", group.Id, id);
    }
    for (const auto& sub : tables.SubRandomGroupTb.DataList()) {
        std::string user = fmt::format("tables/shop.json: draw {}", sub.Id);
        CheckWeights(sub.Groups, sub.Weight, user);
        for (const auto& group : sub.Groups) CheckBundle(group.Goods, user);
    }
}

void CheckShop() {
    using cfg::Item::ShopItem, cfg::Item::ShopItemTb;
    std::set<DisplayAreaType> filled;
    for (const ShopItem& row : Tb::Inst().ShopItemTb.DataList()) {
        std::string user = fmt::format("tables/shop.json: offer {}", row.Id);
        CheckBundle(row.Items.Goods, user);
        Expect(row.Condition.empty() || ShopItemTb::ConditionTemp().contains(row.Condition),
               "{}: there is no condition \"{}\"; archive/tables/ShopItems.cpp lists them", user, row.Condition);
        if (row.Condition.empty()) filled.insert(row.DisplayArea);
    }
    for (const engine::EnumEntry& slot : engine::EnumOf<DisplayAreaType>().Entries()) {
        auto area = static_cast<DisplayAreaType>(slot.value);
        // A chest whose slot for adverts is empty has no button for them.
        bool isSold = area != DisplayAreaType::None && area != DisplayAreaType::BuyVitality && area != DisplayAreaType::BuyVitalityByAd &&
                      ShopItem::GetMainType(area) != ShopItem::MainType::AdEgg;
        Expect(!isSold || filled.contains(area), "tables/shop.json: the slot {} needs an offer without \"while\", or it could be empty", slot.name);
    }
}

void CheckCalendars() {
    constexpr int DAYS = 7;
    const auto& tables = Tb::Inst();
    for (const auto* calendar : {&tables.DaliyRewardsTb, &tables.CumulativeRewardsTb}) {
        auto gifts = calendar->DataList().size();
        Expect(gifts == DAYS, "tables/gifts.json: expected a gift for each of seven days, found {} gifts", gifts);
        for (const auto& day : calendar->DataList()) CheckBundle(day.Rewards, fmt::format("tables/gifts.json: day {}", day.Day));
    }
}

void CheckLevels() {
    const auto& tables = Tb::Inst();
    for (const engine::EnumEntry& type : engine::EnumOf<LevelType>().Entries()) {
        const auto& levels = SceneController::GetLevels(static_cast<LevelType>(type.value));
        Expect(!levels.empty(), "levels/order.json: expected at least one level of the type {}", type.name);
        for (const LevelNumber& level : levels)
            Expect(tables.MainLineTb.GetOrDefault(level.majorLevel, level.subLevel, LevelType::MainLine),
                   "levels/order.json: {}: expected a MainLine level with the same numbers, because its damage is used", level.name);
    }
    for (size_t n = 1; n <= SceneController::GetLevels(LevelType::Challenge).size(); ++n)
        Expect(tables.MainLineTb.GetOrDefault(1, static_cast<int>(n), LevelType::Challenge),
               "levels/order.json: the challenges must be Challenge_1_1, Challenge_1_2 and so on; number {} is missing", n);
    Expect(tables.MainLineTb.GetOrDefault(1, 1, LevelType::Endless), "level_mainlinetb: the row with the rewards of endless runs is missing");
    for (const auto& row : tables.MainLineTb.DataList())
        for (const ItemBuffGroup* reward : {&row.FirstVictory, &row.FirstVictoryTwo, &row.FirstVictoryThree, &row.Victory})
            CheckBundle(*reward, fmt::format("tables/pay.json: {} {}-{}", engine::NameOf(row.Type), row.Chapter, row.Level));
    for (size_t p = 0; p < SceneController::GetLevels(LevelType::MainLine).size(); ++p)
        Expect(tables.AfkGainTb.GetOrDefault(static_cast<int>(p)), "item_afkgaintb: the row of main-line level {} is missing", p);
    for (const auto& gain : tables.AfkGainTb.DataList()) {
        for (int coins : {gain.EndlessCoin1, gain.EndlessCoin2, gain.EndlessCoin3, gain.EndlessCoin4})
            Expect(coins % 5 == 0,
                   "tables/pay.json: endless: main-line level {}: expected coins that can be divided by the five layers of a stage, found {}",
                   gain.Level, coins);
        for (const auto& [hours, group] : gain.DropPerHour)
            Expect(tables.RandomGroupTb.GetById(group), "tables/pay.json: night.finds: main-line level {}: there is no draw {}", gain.Level, group);
    }
}

template <class Table>
void CheckBoxes(const Table& table, std::string_view name) {
    int last = 0;
    for (const auto& box : table.DataList()) {
        Expect(box.Cost > last, "{}: each chest must need more points than the one before", name);
        last = box.Cost;
        CheckBundle(box.Rewards, name);
    }
}

void CheckTasks() {
    const auto& tables = Tb::Inst();
    int rookiePoints = 0;
    std::set<int> rookieDays;
    std::set<TaskType> types;
    for (const auto& task : tables.TaskTb.DataList()) {
        std::string user = fmt::format("tables/tasks.json: task {}", task.Id);
        types.insert(task.Type);
        CheckCondition(task.Complete, user);
        CheckCondition(task.Unlock, user);
        CheckBundle(task.Award, user);
        CheckText(task.NameKey, user);
        CheckText(task.DescriptionKey, user);
        bool isPeriodic = task.Type == TaskType::Daily || task.Type == TaskType::Weekly;
        RecTime period = task.Type == TaskType::Daily ? RecTime::Daily : RecTime::Weekly;
        Expect(!isPeriodic || (task.Complete.Time == period && task.Complete.Val == RecVal::Sum),
               "{}: a daily or weekly task needs the sum of its day or week, not \"Max\"", user);
        if (task.Type == TaskType::SevenDay) {
            rookiePoints += task.Award.Items.Get(ItemType::SevenDayPoint);
            rookieDays.insert(task.SubGroup);
        }
    }
    Expect(rookieDays == std::set{1, 2, 3, 4, 5, 6, 7}, "tables/tasks.json: expected lists SevenDay 1 to SevenDay 7, each with tasks");
    CheckBoxes(tables.BoxRewardsTb, "tables/gifts.json: calendarChests");
    CheckBoxes(tables.SevenDayBoxTb, "tables/gifts.json: weekOneChests");
    Expect(tables.SevenDayBoxTb.DataList().back().Cost <= rookiePoints,
           "tables/gifts.json: weekOneChests: the last chest needs more points than all SevenDay tasks pay");
    for (const engine::EnumEntry& type : engine::EnumOf<TaskType>().Entries())
        Expect(type.value == 0 || types.contains(static_cast<TaskType>(type.value)), "tables/tasks.json: expected at least one task of the type {}",
               type.name);
}

void CheckFeatures() {
    constexpr float MOST = 10;  // records of older versions come without counters and unlocked features, which must then unlock again soon
    const auto& table = Tb::Inst().SystemUnlockEntryTb;
    for (const engine::EnumEntry& feature : engine::EnumOf<ExternalSystem>().Entries())
        Expect(feature.value == 0 || table.GetOrDefault(static_cast<ExternalSystem>(feature.value)),
               "tables/features.json: the feature {} is missing", feature.name);
    for (const auto& entry : table.DataList()) {
        std::string user = "tables/features.json: " + engine::NameOf(entry.Type);
        CheckCondition(entry.UnlockCondition, user);
        if (!entry.HintFormat.empty()) CheckText(entry.HintFormat, user);
        bool neverOpens = entry.Type == ExternalSystem::PiggyBank;  // the money box: no part of the game puts diamonds into it
        Expect(neverOpens || entry.UnlockCondition.Target <= MOST,
               "{}: \"after\" needs {}, expected {} at most: players of older versions start counting anew", user, entry.UnlockCondition.Target,
               MOST);
        Expect(!entry.DefaultUnlock, "{}: default_unlock must be false, or the introduction of the feature would never end", user);
        bool canHaveGuide = entry.Type == ExternalSystem::CharacterSkillUse || std::ranges::count(UnlockUtil::AllCharacters(), entry.Type);
        Expect(!entry.NeedGuide || canHaveGuide, "{}: \"guided\" is possible only for CharacterSkillUse and for tabs of the character", user);
    }
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys())
        Expect(table.Get(activity.system).Location == PanelIds::MAIN_PANEL,
               "tables/features.json: activity {}: expected \"in\" to be {}, the only panel that opens activities", activity.name,
               PanelIds::MAIN_PANEL);
}

template <class E, class Shown>
void CheckEntries(const engine::OrderedMap<E, Shown>& entries, bool isDescribed = true) {
    for (const engine::EnumEntry& kind : engine::EnumOf<E>().Entries())
        Expect(kind.name == "None" || kind.name == "End" || entries.Contains(static_cast<E>(kind.value)), "Data/ResourceConfig: the {} {} is missing",
               engine::EnumOf<E>().TypeName(), kind.name);
    if constexpr (std::is_base_of_v<ItemConfig, Shown>)
        for (const auto& [kind, shown] : entries) {
            Expect(shown.Icon != nullptr, "Data/ResourceConfig: {} has no icon", engine::NameOf(kind));
            CheckText(shown.NameKey, engine::NameOf(kind));
            if (isDescribed) CheckText(shown.DescriptionKey, engine::NameOf(kind));
        }
}

void CheckHints() {
    for (const char* key :
         {Language::UnLockAfterHint, Language::EnergyNotFullHint, Language::LimitPropUseTimeHint, Language::CoinNotEnoughHint,
          Language::PropNotEnoughHint, Language::DiamondNotEnoughHint, Language::SightingLineOpenHint, Language::RequireAdHint, Language::AdNotReady,
          Language::OpenChestToGetChip, Language::GameNotOpen, Language::NothingToSweep, "SAVE_ERROR", "not_saved",
          // Words of buttons and headings.
          Language::Logout, Language::IsLocked, Language::AlreadyBought, Language::Yes, Language::No, Language::LeaveBattle, Language::LeaveRun,
          Language::Round, Language::Boss, Language::EndlessLevel, Language::Praise, Language::ChooseBuff})
        CheckText(key, "the game's hints");
}

void CheckShownKinds() {
    const ResourceConfig& resource = DataManager::resource();
    CheckEntries(resource.itemInfo), CheckEntries(resource.externalInfo, false), CheckEntries(resource.abilityInfo, false),
        CheckEntries(resource.characterSkillInfo), CheckEntries(resource.baseAbilityInfo);
    for (ItemType item : {ItemType::DefaultSkin, ItemType::NewSkin})
        Expect(std::ranges::count_if(resource.skinInfo, [item](const auto& skin) { return skin.second.itemType == item; }) == 1,
               "Data/ResourceConfig: skinInfo: expected exactly one skin with the itemType {}", engine::NameOf(item));
}

template <class T, class Member>
bool Rises(const std::vector<T>& steps, Member member) {
    return std::ranges::adjacent_find(steps, std::greater_equal(), member) == steps.end();
}

void CheckBattleSettings() {
    const GlobalConfig& global = DataManager::global();
    Expect(global.shootInterval > 0 && global.fireInterval > 0 && Tb::Inst().Global.VitalityCD > 0,
           "shootInterval and fireInterval in Data/GlobalConfig, and vitality_CD in tables/settings.json, must be above 0");
    Expect(Rises(global.accelerateConfigs, &AccelerateConfig::accelerateTime),
           "Data/GlobalConfig: accelerateConfigs: each accelerateTime must be greater than the one before");
    Expect(global.comboNumberConfigs.size() >= 4 && Rises(global.comboNumberConfigs, &ComboNumberConfig::comboNumber),
           "Data/GlobalConfig: comboNumberConfigs: expected at least four entries, each with a greater comboNumber than the one before");
    Expect(global.hitLevelWall.size() >= 3, "Data/GlobalConfig: hitLevelWall: expected a sound for each of three chapters");
    Expect(global.damageNumber.defaultValue != nullptr, "Data/GlobalConfig: damageNumber: the default value is missing");
}

AT_START = engine::RegisterContentCheck("tables", [] {
    Tb::LoadAll();
    DataManager::LoadAll();
    for (const engine::AssetLoader& loader : engine::AssetLoaders())  // also the files that no check looks into
        if (std::string path = "Data/" + loader.typeName; engine::HasAsset(*loader.type, path)) engine::LoadAsset(*loader.type, path);
    CheckBuffs();
    CheckUpgrades();
    CheckRandomGroups();
    CheckShop();
    CheckCalendars();
    CheckLevels();
    CheckTasks();
    CheckFeatures();
    CheckReach();
    CheckShownKinds();
    CheckHints();
    CheckBattleSettings();
});

}  // namespace
}  // namespace Vantorel
