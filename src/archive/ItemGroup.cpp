#include "archive/ItemGroup.h"

#include <algorithm>
#include <functional>
#include <map>
#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/SerializeUtil.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Math.h"

namespace Vantorel {

ItemGroup ItemGroup::LoadFromString(std::string_view content) {
    ItemGroup bag;
    if (content.empty()) return bag;
    for (const std::string& piece : engine::Split(content, ';')) {
        std::vector<std::string> parts = engine::Split(piece, ':');
        if (parts.size() < 2) throw engine::DataError("items", "", "expected kind:count, found \"" + piece + "\"");
        bag.Add(static_cast<ItemType>(SerializeUtil::ToNumber(parts[0])), SerializeUtil::ToNumber(parts[1]));
    }
    return bag;
}

std::string ItemGroup::ToString() const {
    return SerializeUtil::Encode(
        Dict, [](ItemType type) { return std::to_string(static_cast<int>(type)); }, [](int count) { return std::to_string(count); }, ':', ';');
}

void ItemGroup::Add(ItemType type, int num) { Dict[type] = engine::AddInt(Dict.Get(type), num); }

void ItemGroup::Merge(const ItemGroup& other) {
    for (const auto& [type, count] : other.Dict) Add(type, count);
}

void ItemGroup::Remove(ItemType type, int num) {
    int* held = Dict.Find(type);
    if (!held) return;
    if (num < *held) *held -= num;
    else Dict.Remove(type);
}

void ItemGroup::Get(bool log, std::string_view reason) const {
    ArchiveUtil::SaveTogether([this] {  // a kill between two saves could leave a reward that counts as paid, but isn't there
        for (const auto& [type, count] : Dict) ItemUtil::Get(type, count);
    });
    if (log) PlatformPort::Get().LogAddItemList(*this, reason);
}

bool ItemGroup::IsEnough() const {
    return std::ranges::all_of(Dict, [](const auto& entry) { return ItemUtil::IsEnough(entry.first, entry.second); });
}

void ItemGroup::Use(std::string_view reason) const {
    for (const auto& [type, count] : Dict) ItemUtil::Use(type, count);
    PlatformPort::Get().LogSubItemList(*this, reason);
    if (int diamonds = Count(ItemType::Diamond)) PlatformPort::Get().LogDiamondUse(diamonds, reason);
}

void ItemGroup::ItemNotEnoughHint() const {
    const char* missing = Dict.Contains(ItemType::Diamond)        ? Language::DiamondNotEnoughHint
                          : Dict.Contains(ItemType::SkillUpgrade) ? "board_no_parts"
                                                                  : Language::CoinNotEnoughHint;
    PanelPort::Get().OpenFlyHint(missing, true, 2);
}

// --- Rules of each kind ---

namespace {

/// How one type of item is given, taken and counted. If `get` or `use` is empty, that does nothing; if `count` is empty, the items in
/// `PlayerData::items` are counted.
struct ItemRule {
    std::function<void(int count)> get, use;
    std::function<int()> count;
};

ItemRule SkillRule(CharacterSkill skill) {
    return {[skill](int) { ArchiveUtil::Skill().UnlockSkill(skill); }, nullptr, nullptr};
}

const std::map<ItemType, ItemRule>& Rules() {
    static const std::map<ItemType, ItemRule> rules{
        {ItemType::Coin,
         {[](int count) { ArchiveUtil::SetCoinNumber(engine::AddInt(ArchiveUtil::PlayerData().CoinNumber, count)); },
          [](int count) { ArchiveUtil::SetCoinNumber(engine::AddInt(ArchiveUtil::PlayerData().CoinNumber, -count)); },
          [] { return ArchiveUtil::PlayerData().CoinNumber; }}},
        {ItemType::Vitality, {&ArchiveUtil::AddVitality, &ArchiveUtil::SubstractVitality, [] { return ArchiveUtil::PlayerData().vitality.vit; }}},
        {ItemType::CharacterSkillFire, SkillRule(CharacterSkill::ElementFire)},
        {ItemType::CharacterSkillIce, SkillRule(CharacterSkill::ElementIce)},
        {ItemType::CharacterSkillWind, SkillRule(CharacterSkill::ElementWind)},
        {ItemType::CharacterSkillThunder, SkillRule(CharacterSkill::ElementThunder)},
    };
    return rules;
}

const ItemRule* RuleOf(ItemType type) {
    auto rule = Rules().find(type);
    return rule == Rules().end() ? nullptr : &rule->second;
}

/// Returns the skin that the player gets with an item. Skins have no `ItemRule`.
std::optional<CharacterSkin> SkinOf(ItemType type) {
    for (const auto& [skin, shown] : DataManager::resource().skinInfo)
        if (shown.itemType == type) return skin;
    return std::nullopt;
}

}  // namespace

void ItemUtil::Get(ItemType type, int num) {
    EventRecord::OnItemGet(type, num);
    if (auto skin = SkinOf(type)) return ArchiveUtil::UnlockSkin(*skin);
    const ItemRule* rule = RuleOf(type);
    if (!rule) ArchiveUtil::AddItem(type, num);
    else if (rule->get) rule->get(num);
}

void ItemUtil::Use(ItemType type, int num) {
    EventRecord::OnItemUse(type, num);
    if (auto skin = SkinOf(type)) return ArchiveUtil::SwitchSkin(*skin);
    const ItemRule* rule = RuleOf(type);
    if (!rule) ArchiveUtil::RemoveItem(type, num);
    else if (rule->use) rule->use(num);
}

bool ItemUtil::IsEnough(ItemType type, int num) { return SkinOf(type) ? Count(type) > 0 : Count(type) >= num; }

int ItemUtil::Count(ItemType type) {
    if (auto skin = SkinOf(type)) return ArchiveUtil::HasSkinUnlocked(*skin) ? 1 : 0;
    const ItemRule* rule = RuleOf(type);
    return rule && rule->count ? rule->count() : ArchiveUtil::PlayerData().items.Count(type);
}

}  // namespace Vantorel
