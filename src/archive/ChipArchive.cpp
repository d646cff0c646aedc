#include "archive/ChipArchive.h"

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "core/data/GlobalGroup.h"
#include "engine/base/Log.h"

namespace Vantorel {

namespace {
constexpr std::string_view OLD = "grey", NEW = "lime";
std::string NumberText(int number) { return std::to_string(number); }
}  // namespace

const IconTextKey* ChipTb::GetChip(int id) const {
    const IconTextKey* found = chips.Find(id);
    if (!found) engine::LogError("Buff Key Error : {}", id);
    return found;
}

// --- One chip ---

ChipData ChipData::AsOwned(int id) {
    const ChipData* owned = ArchiveUtil::Chip().GetChipData(id);
    return owned ? *owned : ChipData{id, 0};
}

const cfg::Buff::Chip* ChipData::chip() const { return Tb::Inst().ChipTb.GetOrDefault(id); }

const cfg::Buff::ChipAbility& ChipData::ability() const {
    static const cfg::Buff::ChipAbility NONE;
    return chip() ? chip()->GetAbility(level) : NONE;
}

Rarity ChipData::rarity() const { return chip() ? chip()->Rarity : Rarity::Normal; }
bool ChipData::canUpgrade() const { return chip() && level < chip()->maxLevel() - 1; }

engine::AssetRef<engine::Sprite> ChipData::icon() const {
    const IconTextKey* key = Tb::chipTb().GetChip(id);
    return key ? key->Icon() : nullptr;
}
std::string ChipData::name() const {
    const IconTextKey* key = Tb::chipTb().GetChip(id);
    return key ? key->Name() : "";
}

std::vector<FinalDesc> ChipData::Description(Effect effect) const { return (ability().*effect).GetDescription(NEW); }

std::vector<FinalDesc> ChipData::DescriptionOnUpgrade(Effect effect) const {
    return level > 0 ? (ability().*effect).GetUpgradeDescription(&(ChipData{id, level - 1}.ability().*effect), OLD, NEW) : std::vector<FinalDesc>();
}

std::vector<FinalDesc> ChipData::NewDescriptionOnUpgrade(Effect effect) const {
    return (ability().*effect).GetNewDescription(level > 0 ? &(ChipData{id, level - 1}.ability().*effect) : nullptr, NEW);
}

// --- Chips of the player ---

std::vector<const ChipData*> ChipArchive::AllEquip() const {
    std::vector<const ChipData*> found;
    for (const auto& [pos, id] : equippedChips)
        if (const ChipData* chip = GetChipData(id)) found.push_back(chip);
    return found;
}

const ChipData* ChipArchive::GetChipData(int id) const {
    const ChipData* owned = allChips.Find(id);
    return owned && owned->chip() ? owned : nullptr;
}

bool ChipArchive::CheckUnlock(EquipPos pos) const {
    EquipPos highest = allChips.empty() ? EquipPos::None : EquipPos::Right2;
    return pos != EquipPos::None && pos <= highest;
}

const ChipData* ChipArchive::GetCurrentEquipped(EquipPos pos) const { return CheckUnlock(pos) ? GetChipData(equippedChips.Get(pos)) : nullptr; }

bool ChipArchive::CheckUpgrade(int id) const {
    const ChipData* owned = GetChipData(id);
    return owned && owned->canUpgrade();
}
bool ChipArchive::CheckNotFullLevel(int id) const { return !CheckContainChip(id) || CheckUpgrade(id); }

const ChipData* ChipArchive::UpgradeOrGetNewChip(int id) {
    if (!Tb::Inst().ChipTb.GetOrDefault(id)) {
        engine::LogError("no chip {} in the chip table", id);
        return nullptr;
    }
    if (CheckUpgrade(id)) {
        ++allChips[id].level;
        EventRecord::OnChipUpgrade(allChips[id]);
    } else if (!CheckContainChip(id)) {
        allChips.Add(id, {id, 0});
        EventRecord::OnChipGet(allChips[id]);
    }
    ArchiveUtil::CharacterChanged();
    return GetChipData(id);
}

void ChipArchive::ViewChip(int id) {
    if (viewedChips.Add(id)) ArchiveUtil::CharacterChanged();
}

void ChipArchive::EquipOrReplace(EquipPos pos, int id) {
    if (!CheckUnlock(pos) || !CheckContainChip(id)) return;
    equippedChips.Set(pos, id);
    ArchiveUtil::CharacterChanged();
}

void ChipArchive::RemoveEquip(EquipPos pos) {
    if (!CheckUnlock(pos)) return;
    equippedChips.Set(pos, 0);
    ArchiveUtil::CharacterChanged();
}

void ChipArchive::AddAbility(BuffDict& buffs, GlobalGroup& group) const {
    for (const ChipData* chip : AllEquip()) chip->ability().Equip.AddAbility(buffs, group);
    for (const auto& [id, chip] : allChips) chip.ability().Collect.AddAbility(buffs, group);
}

std::string ChipArchive::ToString() const {
    auto chipText = [](const ChipData& chip) { return NumberText(chip.SaveKey()); };
    auto placeText = [](EquipPos pos) { return NumberText(static_cast<int>(pos)); };
    return SerializeUtil::Encode(allChips, NumberText, chipText, ':', ';') + "|" +
           SerializeUtil::Encode(equippedChips, placeText, NumberText, ':', ';') + "|" + SerializeUtil::Encode(viewedChips, NumberText, ';');
}

ChipArchive ChipArchive::LoadFromString(std::string_view content) {
    ChipArchive archive;
    std::vector<std::string> parts = engine::Split(content, '|');
    if (parts.size() < 3) return archive;
    SerializeUtil::Decode(parts[0], ':', ';', [&](const std::string& id, const std::string& key) {
        archive.allChips.Add(SerializeUtil::ToNumber(id), ChipData::LoadKey(SerializeUtil::ToNumber(key)));
    });
    SerializeUtil::Decode(parts[1], ':', ';', [&](const std::string& pos, const std::string& id) {
        archive.equippedChips.Add(static_cast<EquipPos>(SerializeUtil::ToNumber(pos)), SerializeUtil::ToNumber(id));
    });
    SerializeUtil::Decode(parts[2], ';', [&](const std::string& id) { archive.viewedChips.Add(SerializeUtil::ToNumber(id)); });
    return archive;
}

// --- The circuit board ---

CircuitNodeData::CircuitNodeData(int node) : id(node) {
    if (!Check(node)) engine::LogError("Error CircuitNode ID{}", node);
}
bool CircuitNodeData::Check(int id) { return Tb::Inst().CircuitBoardTb.GetOrDefault(id) != nullptr; }
const cfg::Buff::CircuitNode* CircuitNodeData::node() const { return Tb::Inst().CircuitBoardTb.GetOrDefault(id); }
engine::OrderedMap<ItemType, int> CircuitNodeData::Cost() const { return node() ? node()->Cost : engine::OrderedMap<ItemType, int>(); }
std::vector<FinalDesc> CircuitNodeData::description() const { return node() ? node()->Ability.GetDescription(NEW) : std::vector<FinalDesc>(); }

bool CircuitBoardArchive::CheckUnlockable(int node) const {
    if (IsUnlocked(node)) return false;
    int level = CircuitNodeData::GetLevel(node);
    auto isUnlocked = [this](int nodeLevel, CircuitBoardPos pos) {
        return IsUnlocked(nodeLevel * CircuitNodeData::LevelDiv + static_cast<int>(pos));
    };
    switch (CircuitNodeData::GetPos(node)) {
        case CircuitBoardPos::First:
            return level == 1 || isUnlocked(level - 1, CircuitBoardPos::Left) || isUnlocked(level - 1, CircuitBoardPos::Right) ||
                   isUnlocked(level - 1, CircuitBoardPos::Big);
        case CircuitBoardPos::Left:
        case CircuitBoardPos::Right:
        case CircuitBoardPos::Big: return isUnlocked(level, CircuitBoardPos::First);
    }
    return false;
}

bool CircuitBoardArchive::NeedsParts() const {
    int needed = 0;
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList())
        if (!IsUnlocked(node.Id)) needed += node.Cost.Get(ItemType::SkillUpgrade);
    return needed > ItemUtil::Count(ItemType::SkillUpgrade);
}

void CircuitBoardArchive::UnlockNode(int node) {
    if (!CircuitNodeData::Check(node)) return;
    if (IsUnlocked(node)) return engine::LogError("Already Unlock Node {}", node);
    EventRecord::OnBoardUpgrade(CircuitNodeData(node));
    allNodes.Add(node);
    ArchiveUtil::CharacterChanged();
    ArchiveUtil::onUnlockBuffsChanged();  // the node may give a power
}

void CircuitBoardArchive::AddAbility(BuffDict& buffs, GlobalGroup& group) const {
    for (int id : allNodes)
        if (const auto* node = Tb::Inst().CircuitBoardTb.GetOrDefault(id)) node->Ability.AddAbility(buffs, group);
}

std::string CircuitBoardArchive::ToString() const { return SerializeUtil::Encode(allNodes, NumberText, ';'); }

CircuitBoardArchive CircuitBoardArchive::LoadFromString(std::string_view content) {
    CircuitBoardArchive archive;
    SerializeUtil::Decode(content, ';', [&](const std::string& id) { archive.allNodes.Add(SerializeUtil::ToNumber(id)); });
    return archive;
}

}  // namespace Vantorel
