#include "archive/tables/ItemBuffGroup.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/tables/Tables.h"
#include "core/PlatformPort.h"

namespace cfg::Item {

ItemBuffGroup& ItemBuffGroup::Merge(const ItemBuffGroup& other) {
    for (const auto& [type, count] : other.Items) Add(type, count);
    Buffs.insert(Buffs.end(), other.Buffs.begin(), other.Buffs.end());
    return *this;
}

void ItemBuffGroup::Get(std::string_view reason) const {
    Vantorel::ItemGroup(Items).Get(true, reason);
    for (int chip : Buffs) Vantorel::ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    Vantorel::PlatformPort::Get().LogAddItemList(*this, reason);
}

bool ItemBuffGroup::CheckBuffAvaliable() const {
    bool isParts = Buffs.empty() && Items.size() == 1 && Items.Contains(ItemType::SkillUpgrade);
    if (isParts) return Vantorel::ArchiveUtil::CircuitBoard().NeedsParts();
    return Buffs.empty() || std::ranges::any_of(Buffs, [](int chip) { return Vantorel::ArchiveUtil::Chip().CheckNotFullLevel(chip); });
}

void ItemBuffGroup::Resolve(const Tables& tables) {
    Buffs_Ref.clear();
    for (int chip : Buffs) Buffs_Ref.push_back(tables.ChipTb.GetOrDefault(chip));
}

}  // namespace cfg::Item
