#include "archive/CharacterManager.h"

#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/tables/Tables.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Statics.h"

namespace Vantorel {

namespace {

struct Prepared {
    CharacterSkin skin = CharacterSkin::None;
    GlobalGroup modifiers;
    BuffDict buffs;
};
std::optional<Prepared> prepared;
AT_START = engine::RegisterReset([] { prepared.reset(); });

const Prepared& Current() {
    if (!prepared) CharacterManager::Refresh();
    return *prepared;
}

}  // namespace

void CharacterManager::Refresh() {
    const PlayerData& player = ArchiveUtil::PlayerData();
    Prepared fresh;
    fresh.skin = player.character.skin.selectedSkin;
    fresh.modifiers = Tb::buffTb().global;
    fresh.buffs = player.CharacterBuffs;
    player.character.AddAbility(fresh.buffs, fresh.modifiers);
    if (const SkinConfig* skin = DataManager::resource().GetConfig(fresh.skin)) fresh.buffs.AddBuff(skin->skillBuff);
    if (!prepared) ArchiveUtil::onCharacterChanged.Add([] { Refresh(); });
    prepared = std::move(fresh);
}

CharacterSkin CharacterManager::currSkin() { return Current().skin; }
const GlobalGroup& CharacterManager::currentGlobalGroup() { return Current().modifiers; }
const BuffDict& CharacterManager::currentCharacterBuffs() { return Current().buffs; }

float CharacterManager::GetDynamicHp() {
    const GlobalGroup& modifiers = currentGlobalGroup();
    return modifiers.atk * (1 + modifiers.critDamage) * (1 + modifiers.critRate);
}

const BuffData* CharacterManager::GetBuff(int id) { return ArchiveUtil::PlayerData().CharacterBuffs.Find(id); }
void CharacterManager::UpgradeBuff(const BuffData& buff) {
    if (buff.inst()) ArchiveUtil::UpgradeCharaacterBuff(buff);
}
void CharacterManager::UpgradeAbility(UpgrageType type) { ArchiveUtil::UpgradeAbility(type); }

const cfg::Buff::Upgrage* CharacterManager::NextAbility(UpgrageType type) {
    return Tb::Inst().UpgradeTb.GetOrDefault(type, ArchiveUtil::AbilityLevel(type) + 1);
}

BuffData CharacterManager::BuffOf(const cfg::Buff::Upgrage& next) {
    const BuffData* owned = GetBuff(next.Buff);
    return {next.Buff, owned ? owned->level + 1 : 0, 1};
}

void CharacterManager::RaiseAbility(UpgrageType type) {
    const cfg::Buff::Upgrage* next = NextAbility(type);
    if (!next) return;
    UpgradeAbility(type);
    UpgradeBuff(BuffOf(*next));
    ArchiveUtil::InsertRecord("Training", 1, true);
}

}  // namespace Vantorel
