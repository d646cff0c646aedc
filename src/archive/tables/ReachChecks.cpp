#include "archive/tables/ReachChecks.h"

#include <algorithm>
#include <set>

#include "archive/ChipArchive.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Expect.h"
#include "archive/tables/Tables.h"
#include "core/Constants.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Text.h"

namespace Vantorel {

namespace {

using Price = engine::OrderedMap<ItemType, int>;
using cfg::Task::Condition, cfg::Task::TaskEntry;

// --- What the tables give ---

/// The items and chips that a player can get at any time. Rewards of the rookie tasks do not count, because these tasks end after some days.
struct Gifts {
    std::set<ItemType> items{ItemType::Coin, ItemType::Vitality, ItemType::DefaultSkin, ItemType::CharacterSkillFire};  // everybody has these
    std::set<int> chips;

    Gifts() {
        const auto& tables = Tb::Inst();
        for (const auto& row : tables.MainLineTb.DataList())
            for (const ItemBuffGroup* reward : {&row.FirstVictory, &row.FirstVictoryTwo, &row.FirstVictoryThree, &row.Victory}) Add(*reward);
        for (const auto& row : tables.ShopItemTb.DataList()) Add(row.Items.Goods);
        for (const auto& part : tables.SubRandomGroupTb.DataList())
            for (const auto& group : part.Groups) Add(group.Goods);
        for (const auto* calendar : {&tables.DaliyRewardsTb, &tables.CumulativeRewardsTb})
            for (const auto& day : calendar->DataList()) Add(day.Rewards);
        for (const auto& box : tables.BoxRewardsTb.DataList()) Add(box.Rewards);
        for (const TaskEntry& task : tables.TaskTb.DataList())
            if (task.Type != TaskType::SevenDay) Add(task.Award);
    }

private:
    void Add(const ItemBuffGroup& bundle) {
        for (const auto& [item, count] : bundle.Items) items.insert(item);
        chips.insert(bundle.Buffs.begin(), bundle.Buffs.end());
    }
};

// --- Prices ---

/// Checks that a price is a single kind of item, for popups show only one, and that players can get this item.
void CheckPrice(const Price& price, const Gifts& gifts, std::string_view user) {
    Expect(price.size() == 1 && price.begin()->second >= 0, "{}: expected a price in one kind of item, of 0 or more", user);  // 0: free
    for (const auto& [item, count] : price)
        Expect(item == ItemType::Ad || gifts.items.contains(item), "{}: costs {}, but players can't get this item", user, engine::NameOf(item));
}

/// Returns all prices that a row of the shop can have: one for each of its random goods.
std::vector<Price> PricesOf(const cfg::Item::ShopItem& row) {
    const auto* random = Tb::Inst().RandomGroupTb.GetById(row.RandomItems);
    if (!random) return {row.Items.NewPrice};
    std::vector<Price> prices;
    for (const auto* part : random->SubId_Ref)
        if (part)
            for (const auto& group : part->Groups) prices.push_back(cfg::Item::ShopGroup(row.Items).Merge(group).NewPrice);
    return prices;
}

void CheckPrices(const Gifts& gifts) {
    const auto& tables = Tb::Inst();
    for (const auto& row : tables.ShopItemTb.DataList())
        for (const Price& price : PricesOf(row)) CheckPrice(price, gifts, fmt::format("tables/shop.json: offer {}", row.Id));
    for (const auto& step : tables.UpgradeTb.DataList())
        CheckPrice(step.Cost, gifts, fmt::format("tables/upgrades.json: {}, step {}", engine::NameOf(step.Type), step.Level));
    for (const auto& node : tables.CircuitBoardTb.DataList()) CheckPrice(node.Cost, gifts, fmt::format("tables/board.json: node {}", node.Id));
}

// --- The circuit board, chips, skills and skins ---

/// Checks that each level of the board has its four nodes, and the last level only the first one: the screen shows no more.
void CheckBoard() {
    const auto& board = Tb::Inst().CircuitBoardTb;
    int last = board.MaxLevel();
    for (int level = 1; level <= last; ++level)
        for (const engine::EnumEntry& place : engine::EnumOf<CircuitBoardPos>().Entries()) {
            int id = level * 100 + static_cast<int>(place.value);
            bool isShown = level < last || static_cast<CircuitBoardPos>(place.value) == CircuitBoardPos::First;
            Expect((board.GetOrDefault(id) != nullptr) == isShown, "tables/board.json: node {} {}", id,
                   isShown ? "is missing" : "is not shown: the last level has only the node First");
        }
}

void CheckCollections(const Gifts& gifts) {
    for (const auto& chip : Tb::Inst().ChipTb.DataList())
        Expect(gifts.chips.contains(chip.Id),
               "tables/chips.json: chip {}: no reward or offer gives it, or only the rookie tasks, which end after some days", chip.Id);
    const ResourceConfig& resource = DataManager::resource();
    std::set<ItemType> looks;
    for (const auto& [skin, shown] : resource.skinInfo) {
        Expect(looks.insert(shown.itemType).second, "Data/ResourceConfig: skinInfo.{}: another skin has the same itemType", engine::NameOf(skin));
        Expect(gifts.items.contains(shown.itemType),
               "Data/ResourceConfig: skinInfo.{}: no reward or offer gives its item, or only the rookie tasks, which end after some days",
               engine::NameOf(skin));
    }
    for (const auto& [skill, shown] : resource.characterSkillInfo)
        Expect(gifts.items.contains(ElementConst::ItemOf(static_cast<ElementType>(skill))),
               "the skill {}: no reward or offer gives its item, or only the rookie tasks, which end after some days", engine::NameOf(skill));
}

// --- Levels ---

/// Checks that the victory in each level of the main line can open the next one.
void CheckMainLine() {
    const cfg::Level::MainLine* last = nullptr;
    for (const auto& level : Tb::Inst().MainLineTb.DataList()) {
        if (level.Type != LevelType::MainLine) continue;
        if (last) {
            std::string place = fmt::format("levels/order.json: MainLine_{}_{} is listed after MainLine_{}_{}", level.Chapter, level.Level,
                                            last->Chapter, last->Level);
            Expect(std::pair(last->Chapter, last->Level) < std::pair(level.Chapter, level.Level),
                   "{}: expected rising numbers, because a player record names only the furthest level", place);
            Expect(!last->Victory.IsEmpty(), "{}, whose goal is \"closing\": such a level must be the last one, because it opens no other", place);
        }
        last = &level;
    }
}

// --- Features ---

/// Whether a condition can still come true after the rookie tasks have ended.
bool CountsAlways(const Condition& condition, const Gifts& gifts) {
    size_t gap = condition.Query.find('_');
    std::string_view start = std::string_view(condition.Query).substr(0, gap);
    std::string rest = gap == std::string::npos ? "" : condition.Query.substr(gap + 1);
    if (start == "TaskComplete") {
        auto id = engine::ParseInteger(rest);
        const TaskEntry* task = id ? Tb::Inst().TaskTb.GetOrDefault(static_cast<int>(*id)) : nullptr;
        return task ? task->Type != TaskType::SevenDay : rest != engine::NameOf(TaskType::SevenDay);
    }
    auto item = start == "ItemGet" || start == "ItemUse" ? engine::ParseEnum<ItemType>(rest) : std::nullopt;
    return !item || gifts.items.contains(*item);
}

void CheckFeatures(const Gifts& gifts) {
    for (const auto& feature : Tb::Inst().SystemUnlockEntryTb.DataList())
        Expect(CountsAlways(feature.UnlockCondition, gifts),
               "tables/features.json: {}: \"after\" can come true only during the rookie tasks, which end after some days",
               engine::NameOf(feature.Type));
}

// --- Tasks ---

/// Whether a feature is certainly unlocked once the condition `known` has come true.
bool Opens(const Condition& known, ExternalSystem feature) {
    const auto* entry = Tb::Inst().SystemUnlockEntryTb.GetOrDefault(feature);
    if (!entry) return false;
    const Condition& needed = entry->UnlockCondition;
    if (needed.Query == "0" || needed.Target == 0) return true;
    if (known.Query.starts_with("BoardUpgrade_") && known.Target > 0) return feature == ExternalSystem::Board || feature == ExternalSystem::Role;
    return known.Query == needed.Query && known.Time == needed.Time && known.Val == needed.Val && known.Target >= needed.Target;
}

/// Returns the features that have to be unlocked to get to a screen; empty if it is always open.
std::vector<ExternalSystem> WayTo(const std::string& screen) {
    ExternalSystem feature = UnlockUtil::SystemOfScreen(screen);
    if (feature == ExternalSystem::None) return {};
    const auto& tabs = UnlockUtil::AllCharacters();
    if (std::ranges::find(tabs, feature) == tabs.end()) return {feature};
    return {ExternalSystem::Role, feature};
}

/// Returns the feature whose screen lists tasks of this type; `None` if no screen does.
ExternalSystem ListOf(TaskType type) {
    switch (type) {
        case TaskType::Achievement: return ExternalSystem::Achievement;
        case TaskType::SevenDay: return ExternalSystem::SevenDayTask;
        case TaskType::Daily:
        case TaskType::Weekly: return ExternalSystem::DailyTask;
        default: return ExternalSystem::None;
    }
}

void CheckTask(const TaskEntry& task) {
    ExternalSystem list = ListOf(task.Type);
    if (list == ExternalSystem::None) return;
    auto paid = task.Award.Items.size() + task.Award.Buffs.size() - (task.Award.Items.Contains(ItemType::SevenDayPoint) ? 1 : 0);
    Expect(paid <= 1, "tables/tasks.json: task {}: pays {} kinds of items, but the screen shows only one", task.Id, paid);

    const Condition& listed = Tb::Inst().SystemUnlockEntryTb.Get(list).UnlockCondition;
    bool waits = list != ExternalSystem::DailyTask;  // daily and weekly tasks appear as soon as their list opens
    bool isOpen = std::ranges::all_of(WayTo(task.Link),
                                      [&](ExternalSystem feature) { return Opens(listed, feature) || (waits && Opens(task.Unlock, feature)); });
    Expect(isOpen, "tables/tasks.json: task {}: links to {}, which may still be locked when the task appears", task.Id, task.Link);
}

/// Checks that a lasting task leads to the training, because no screen other than the lists of tasks leads there.
void CheckTraining() {
    bool isLasting = std::ranges::any_of(Tb::Inst().TaskTb.DataList(),
                                         [](const TaskEntry& task) { return task.Type == TaskType::Achievement && task.Link == "TalentPanel"; });
    Expect(isLasting, "tables/tasks.json: expected an Achievement that links to TalentPanel, because only tasks lead players there");
}

}  // namespace

void CheckReach() {
    Gifts gifts;
    CheckPrices(gifts);
    CheckBoard();
    CheckCollections(gifts);
    CheckMainLine();
    CheckFeatures(gifts);
    for (const TaskEntry& task : Tb::Inst().TaskTb.DataList()) CheckTask(task);
    CheckTraining();
}

}  // namespace Vantorel
