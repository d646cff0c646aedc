#include "archive/tables/RandomGroups.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/tables/Tables.h"
#include "core/Utils.h"
#include "engine/base/Random.h"

namespace cfg::Item {

ShopGroup& ShopGroup::Merge(const ShopGroup& other) {
    Goods.Merge(other.Goods);
    for (const auto& [type, count] : other.NewPrice) NewPrice.Set(type, engine::AddInt(NewPrice.Get(type), count));
    PriceOff = std::max(PriceOff, other.PriceOff);
    return *this;
}

bool SubRandomGroup::CheckSelfBuffAvaliable() const {
    bool isAnyLeft = false;
    for (size_t i = 0; i < Groups.size(); ++i) {
        if (Groups[i].Goods.CheckBuffAvaliable()) isAnyLeft = true;
        else if (i < Weight.size()) Weight[i] = 0;
    }
    return isAnyLeft;
}

void SubRandomGroup::Resolve(const Tables& tables) {
    for (ShopGroup& group : Groups) group.Resolve(tables);
}

bool RandomGroup::CheckSelfBuffAvaliable() const {
    bool isAnyLeft = false;
    for (size_t i = 0; i < SubId_Ref.size(); ++i) {
        if (SubId_Ref[i] && SubId_Ref[i]->CheckSelfBuffAvaliable()) isAnyLeft = true;
        else if (i < Weight.size()) Weight[i] = 0;
    }
    return isAnyLeft;
}

ShopGroup RandomGroup::GetRandomResult(int seed) const {
    bool isAvailable = CheckSelfBuffAvaliable();
    if (!isAvailable && Full_Ref && !Vantorel::ArchiveUtil::CircuitBoard().NeedsParts()) return Full_Ref->GetRandomResult(seed);

    engine::SeededDraws same(seed);
    const SubRandomGroup* const* sub = Vantorel::Utils::RandomSelect(SubId_Ref, Weight);
    const ShopGroup* drawn = sub && *sub ? Vantorel::Utils::RandomSelect((*sub)->Groups, (*sub)->Weight) : nullptr;

    if (isAvailable && drawn) return *drawn;
    ShopGroup substitute;
    substitute.Goods.Add(ItemType::SkillUpgrade, 1);
    if (drawn) {
        substitute.PriceOff = drawn->PriceOff;
        substitute.NewPrice = drawn->NewPrice;
    }
    return substitute;
}

void RandomGroup::Resolve(const Tables& tables) {
    SubId_Ref.clear();
    for (int id : SubId) SubId_Ref.push_back(tables.SubRandomGroupTb.GetOrDefault(id));
    Full_Ref = tables.RandomGroupTb.GetByType(Type + "_full");
}

void RandomGroupTb::Load(const engine::Json& json, std::string_view source) {
    KeyedTable::Load(json, source);
    for (size_t i = 0; i < rows_.size(); ++i)
        if (!types_.emplace(rows_[i].Type, i).second) ReportDuplicate(i, source);
}

const RandomGroup* RandomGroupTb::GetByType(const std::string& type) const {
    auto found = types_.find(type);
    return found == types_.end() ? nullptr : &rows_[found->second];
}

}  // namespace cfg::Item
