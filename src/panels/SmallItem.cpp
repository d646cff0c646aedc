#include "panels/SmallItem.h"

#include <fmt/core.h>

#include "archive/ChipArchive.h"
#include "archive/ItemGroup.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/ColorPrice.h"
#include "panels/Copies.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(SmallItem)
REGISTER_COMPONENT(SmallItemGroup)

std::string SmallItem::GetString(int num1, int num2, DisplayType type) {
    switch (type) {
        case DisplayType::NumberOnly: return std::to_string(num1);
        case DisplayType::NumberWithX: return fmt::format("X{}", num1);
        case DisplayType::NumberInBrackets: return fmt::format("({})", num1);
        case DisplayType::NumberDivNumber: return fmt::format("{}/{}", num1, num2);
        case DisplayType::Free: return Language::GetTextByKey("price_free");
    }
    return "";
}

void SmallItem::Show(engine::Sprite* sprite, const std::string& nameKey) {
    if (icon) icon->SetSprite(sprite);
    if (title) title->SetTextId(nameKey);
}

void SmallItem::ShowItem(ItemType type) {
    const ItemConfig* item = DataManager::resource().GetConfig(type);
    Show(item ? item->Icon.Get() : nullptr, item ? item->NameKey : "");
}

void SmallItem::InitPrice(ItemType type, int val) {
    ShowItem(type);
    if (!num) return;
    bool isShort = type != ItemType::Ad && !ItemUtil::IsEnough(type, val);
    ColorPrice(*num, !isShort);
    auto show = [this](int first, int second, DisplayType how) { SetWords(*num, [first, second, how] { return GetString(first, second, how); }); };
    if (val == 0) return show(0, 0, DisplayType::Free);
    switch (type) {
        case ItemType::Coin:
        case ItemType::Diamond:
        case ItemType::Vitality: return show(val, 0, DisplayType::NumberOnly);
        case ItemType::PropSightingLine:
        case ItemType::PropLegendBuffs:
        case ItemType::PropClearBricks:
        case ItemType::PropGetProp:
        case ItemType::NormalEgg:
        case ItemType::RareEgg:
        case ItemType::SkillUpgrade:
        case ItemType::AdFree: return show(ItemUtil::Count(type), val, DisplayType::NumberDivNumber);
        case ItemType::Ad: return show(val, 0, DisplayType::NumberInBrackets);
        default: return;
    }
}

void SmallItem::InitItem(const std::pair<ItemType, int>& pair, std::string_view left, std::string_view right) {
    ShowItem(pair.first);
    if (num) num->SetText(fmt::format("{}{}{}", left, pair.second, right));
}

void SmallItem::InitItem(const engine::OrderedMap<ItemType, int>& items, std::string_view left, std::string_view right) {
    if (items.size() == 1) InitItem(*items.begin(), left, right);
    else engine::LogError("Item Error");
}

void SmallItem::InitItemBuff(const ItemBuffGroup& group, std::string_view left, std::string_view right) {
    if (group.Items.size() == 1 && group.Buffs.empty()) InitItem(group.Items, left, right);
    else if (group.Items.empty() && group.Buffs.size() == 1) InitBuff(group.Buffs.front());
    else engine::LogError("Group Error");
}

void SmallItem::InitBuff(int id) {
    const IconTextKey* chip = Tb::chipTb().GetChip(id);
    Show(chip ? chip->Icon().Get() : nullptr, chip ? chip->NameKey : "");
    if (num) num->SetText("");
}

void SmallItemGroup::InitItemBuff(const ItemBuffGroup& group, std::string_view bind) {
    for (const engine::Ref<SmallItem>& old : cells_)
        if (old) old->self->DestroySafely();
    cells_.clear();
    auto add = [this]() -> SmallItem& { return *cells_.emplace_back(CopyOf(*cell->self, &self->GetObject()).GetObject().Get<SmallItem>()); };
    for (const auto& item : group.Items) add().InitItem(item, bind, "");
    for (int chip : group.Buffs) add().InitBuff(chip);
}

}  // namespace Vantorel
