#include "panels/CommonBubble.h"

#include "archive/ArchiveUtil.h"
#include "archive/tables/ItemBuffGroup.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

REGISTER_COMPONENT(CommonBubble)

void CommonBubble::OnCreated() { title_ = GetObject().FindChild("Title")->Get<Lumora::UText>(); }

void CommonBubble::Show(const std::string& text) { title_->SetText(text); }

void CommonBubble::SetItems(ItemType type) {
    if (const ItemConfig* item = DataManager::resource().GetConfig(type)) Show(item->Description());
}

void CommonBubble::SetItems(int buff) {
    if (const BuffEntity* entity = BuffTb::Inst().GetBuff(buff)) Show(entity->GetCurToNextDetail(0, "white", "lime"));
}

/// Returns two lines: what the chip does while it is worn, and what it does as soon as the player has it.
static std::string LinesOf(const ChipData& chip, std::vector<FinalDesc> (ChipData::*describe)(ChipData::Effect) const) {
    auto first = [&](ChipData::Effect effect) {
        std::vector<FinalDesc> does = (chip.*describe)(effect);
        return does.empty() ? std::string() : does.front().Description;
    };
    return first(&cfg::Buff::ChipAbility::Equip) + "\n" + first(&cfg::Buff::ChipAbility::Collect);
}

void CommonBubble::SetItems(const ChipData& chip) { Show(LinesOf(chip, &ChipData::Description)); }

void CommonBubble::SetItems(const ItemBuffGroup& bundle) {
    if (!bundle.Items.empty()) return SetItems(bundle.Items);
    if (bundle.Buffs.empty()) return;
    ChipData chip = ChipData::AsOwned(bundle.Buffs.front());
    if (!ArchiveUtil::Chip().CheckUpgrade(chip.id)) return SetItems(chip);
    ++chip.level;
    Show(LinesOf(chip, &ChipData::DescriptionOnUpgrade));
}

void CommonBubble::SetItems(const engine::OrderedMap<ItemType, int>& items) {
    if (!items.empty()) SetItems(items.begin()->first);
}

void CommonBubble::SetItems(const std::vector<int>& buffs) {
    if (!buffs.empty()) SetItems(buffs.front());
}

}  // namespace Vantorel
