#include "battle/combat/RogueConfig.h"

#include <algorithm>

#include "battle/combat/RogueManager.h"
#include "core/Utils.h"
#include "core/data/HeldAsset.h"
#include "engine/base/Log.h"

namespace Vantorel {

REGISTER_DATA_ASSET(RogueConfig)

Rogue::BuffRef BuffInfo::GetBuff(Rarity rarity) const {
    switch (rarity) {
        case Rarity::Normal: return normalBuff;
        case Rarity::Rare: return rareBuff;
        case Rarity::Epic: return epicBuff;
        default: return nullptr;
    }
}

const RogueConfig& RogueConfig::Inst() { return HeldAsset<RogueConfig>("Data/RogueConfig"); }

const BuffInfo* RogueConfig::GetBuff(int id) const {
    const BuffInfo* found = buffs.Find(id);
    if (!found) engine::LogInfo("Not Find Buff : {}", id);
    return found;
}

const BuffInfo* BuffSelectResult::RawBuff() const { return RogueConfig::Inst().GetBuff(skillID); }

Rogue::BuffRef BuffSelectResult::buffData() const {
    const BuffInfo* info = RawBuff();
    return info ? info->GetBuff(rarity) : nullptr;
}
engine::AssetRef<engine::Sprite> BuffSelectResult::Icon() const {
    const BuffInfo* info = RawBuff();
    return info ? info->iconText.Icon() : nullptr;
}
std::string BuffSelectResult::Name() const {
    const BuffInfo* info = RawBuff();
    return info ? info->iconText.Name() : "";
}
std::string BuffSelectResult::Detail() const {
    const BuffInfo* info = RawBuff();
    if (!info) return "";
    Rogue::BuffRef asset = info->GetBuff(rarity);
    return info->iconText.FormartDetail(asset && asset->buff ? asset->buff->formatString : std::vector<std::string>());
}

namespace Rogue {

REGISTER_DATA_ASSET(BuffPresetGroup)
REGISTER_DATA_ASSET(BuffRandomGroup)
REGISTER_DATA_ASSET(RogueBuffSelectGroup)

std::vector<BuffSelectResult> BuffRandomGroup::Select() const {
    std::vector<BuffSelectResult> chosen;
    for (const auto& preset : presets) {
        if (static_cast<int>(chosen.size()) >= maxLen) break;
        if (auto one = preset ? RogueManager::Instance()->SelectOne(preset->buffs, chosen) : std::nullopt) chosen.push_back(*one);
    }
    return Utils::RandomList(chosen);
}

std::vector<BuffRef> RogueBuffSelectGroup::Merge(const std::vector<engine::AssetRef<RogueBuffSelectGroup>>& groups) {
    std::vector<BuffRef> all;
    for (const auto& group : groups)
        for (const BuffRef& buff : group ? group->buffPool : std::vector<BuffRef>())
            if (std::ranges::count(all, buff) == 0) all.push_back(buff);
    return all;
}

}  // namespace Rogue
}  // namespace Vantorel
