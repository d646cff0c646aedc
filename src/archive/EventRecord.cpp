#include "archive/EventRecord.h"

#include <initializer_list>

#include "archive/ArchiveUtil.h"
#include "archive/LevelNumber.h"
#include "archive/tables/Tables.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

namespace {

constexpr std::string_view ALL = "All";

enum class Saving { Later, AtOnce };

void Count(std::string_view format, std::initializer_list<std::string_view> kinds, float value, Saving saving) {
    for (std::string_view kind : kinds) ArchiveUtil::InsertRecord(KeyDef::Fill(format, kind), value, false);
    if (saving == Saving::AtOnce) ArchiveUtil::SaveLocally(true);
}
void CountOnce(std::string_view key, float value, Saving saving) { Count(key, {""}, value, saving); }

void CountLevel(std::string_view format, const LevelNumber& level, float value, Saving saving) {
    Count(format, {ALL, engine::NameOf(level.type()), level.recordName}, value, saving);
}

void CountBrick(std::string_view format, const CountedBrick& brick, float value) {
    Count(format, {ALL, brick.isBoss ? "Boss" : brick.isProp ? "Prop" : "Normal", engine::NameOf(brick.type)}, value, Saving::Later);
}

template <class E>
void CountKind(std::string_view format, E kind, float value, Saving saving) {
    Count(format, {ALL, engine::NameOf(kind)}, value, saving);
}

}  // namespace

std::string KeyDef::Fill(std::string_view format, std::string_view first, std::string_view second) {
    std::string key(format);
    for (auto [gap, text] : {std::pair<std::string_view, std::string_view>("{0}", first), {"{1}", second}})
        if (size_t at = key.find(gap); at != std::string::npos) key.replace(at, gap.size(), text);
    return key;
}

// --- Levels ---

void EventRecord::OnLevelEnter(const LevelNumber& level) { CountLevel("LevelEnter_{0}", level, 1, Saving::AtOnce); }

void EventRecord::OnLevelVictory(const LevelNumber& level, WonWith means) {
    CountLevel("LevelVictory_{0}", level, 1, Saving::Later);
    if (means != WonWith::Props) CountLevel("NoPropVictory_{0}", level, 1, Saving::Later);
    if (means == WonWith::BallsAlone) CountLevel("NoPropNoSkillVictory_{0}", level, 1, Saving::Later);
    CountLevel("LevelFinal_{0}", level, 1, Saving::AtOnce);
}

void EventRecord::OnLevelFail(const LevelNumber& level) {
    CountLevel("LevelFail_{0}", level, 1, Saving::Later);
    CountLevel("LevelFinal_{0}", level, 1, Saving::AtOnce);
}

void EventRecord::OnLevelRevive(const LevelNumber& level) {
    CountLevel("LevelRevive_{0}", level, 1, Saving::Later);
    CountLevel("LevelFinal_{0}", level, 1, Saving::AtOnce);
}

void EventRecord::OnLevelRoundEnd(const LevelNumber& level) { CountLevel("LevelRound_{0}", level, 1, Saving::AtOnce); }
void EventRecord::OnLevelLayer(const LevelNumber& level, int layer) {
    CountLevel("LevelLayer_{0}", level, static_cast<float>(layer), Saving::AtOnce);
}
void EventRecord::OnLevelStar(const LevelNumber& level, int stars) {
    CountLevel(KeyDef::Fill("LevelStar_{0}_{1}", "{0}", std::to_string(stars)), level, 1, Saving::AtOnce);
}
void EventRecord::UpdateShootTime(const LevelNumber& level, float seconds) { CountLevel("ShootTime_{0}", level, seconds, Saving::Later); }
void EventRecord::FinishGameTime(const LevelNumber& level, float seconds) { CountLevel("FinishGameTime_{0}", level, seconds, Saving::Later); }
void EventRecord::UpdateTotalChallengeStar(int stars) { CountOnce("TotalChallengeStar", static_cast<float>(stars), Saving::AtOnce); }
void EventRecord::RankEnter(LevelType type, int rank) {
    CountOnce(KeyDef::Fill("RankEnter_{0}_{1}", engine::NameOf(type), std::to_string(rank)), 1, Saving::AtOnce);
}
void EventRecord::EndFirstTeach() { CountOnce("EndFirstTeach", 1, Saving::AtOnce); }

// --- Outside of battles ---

void EventRecord::OnDailyLogin() { CountOnce("DailyLogin", 1, Saving::Later); }
void EventRecord::OnAdPlay(std::string_view position) { Count("AdPlay_{0}", {ALL, position}, 1, Saving::AtOnce); }
void EventRecord::OnAdEnd(std::string_view position) { Count("AdEnd_{0}", {ALL, position}, 1, Saving::AtOnce); }
void EventRecord::OnTaskComplete(const cfg::Task::TaskEntry& task) {
    Count("TaskComplete_{0}", {ALL, engine::NameOf(task.Type), std::to_string(task.Id)}, 1, Saving::AtOnce);
}
void EventRecord::OnAfkAward(bool isQuick) { Count("AfkAward_{0}", {ALL, isQuick ? "Quick" : "Normal"}, 1, Saving::AtOnce); }
void EventRecord::OnPurchase(const cfg::Item::ShopItem& item) {
    Count("Purchase_{0}", {ALL, engine::NameOf(item.MainDisplayType()), std::to_string(item.Id)}, 1, Saving::AtOnce);
}
void EventRecord::OnEggOpen(Rarity rarity, int count) { CountKind("EggOpen_{0}", rarity, static_cast<float>(count), Saving::AtOnce); }
void EventRecord::EntryUpdate(Rarity rarity, int count) { CountKind("EntryNum_{0}", rarity, static_cast<float>(count), Saving::AtOnce); }
void EventRecord::OnChipGet(const ChipData& chip) {
    Count("ChipGet_{0}", {ALL, engine::NameOf(chip.rarity()), std::to_string(chip.id)}, 1, Saving::AtOnce);
}
void EventRecord::OnChipUpgrade(const ChipData& chip) {
    std::string rarity = engine::NameOf(chip.rarity());
    Count("ChipUpgrade_{0}_All", {ALL, rarity}, 1, Saving::Later);
    CountOnce(KeyDef::Fill("ChipUpgrade_{0}_{1}", rarity, std::to_string(chip.level)), 1, Saving::AtOnce);
}
void EventRecord::OnBoardUpgrade(const CircuitNodeData& node) {
    Count("BoardUpgrade_{0}", {ALL, node.isBigNode() ? "Big" : "Small", std::to_string(node.id)}, 1, Saving::AtOnce);
}
void EventRecord::OnGetSkin(CharacterSkin skin) { CountKind("SkinGet_{0}", skin, 1, Saving::AtOnce); }
void EventRecord::OnItemUse(ItemType type, int count) { CountKind("ItemUse_{0}", type, static_cast<float>(count), Saving::AtOnce); }
void EventRecord::OnItemGet(ItemType type, int count) { CountKind("ItemGet_{0}", type, static_cast<float>(count), Saving::AtOnce); }
void EventRecord::OnEnterUI(std::string_view panel) { Count("EnterUI_{0}", {panel}, 1, Saving::Later); }
void EventRecord::OnButtonClick(std::string_view button) { Count("ButtonClick_{0}", {button}, 1, Saving::Later); }

// --- In battles ---

void EventRecord::OnPropUse(PropTypeNew prop, int count) { CountKind("PropUse_{0}", prop, static_cast<float>(count), Saving::AtOnce); }
void EventRecord::OnCombo(int points) { CountOnce("Combo", static_cast<float>(points), Saving::Later); }
void EventRecord::OnCrit(int count) { CountOnce("Crit", static_cast<float>(count), Saving::Later); }
void EventRecord::OnHurt(float damage) { CountOnce("Hurt", damage, Saving::Later); }

void EventRecord::OnSelectBuff(const BuffData& buff) {
    CountKind("BuffType_{0}", buff.mainTag(), 1, Saving::Later);
    CountKind("BuffRarity_{0}", static_cast<Rarity>(buff.RarityInRogue()), 1, Saving::AtOnce);
}

void EventRecord::OnDamage(DamageType type, const std::optional<CountedBrick>& brick, float damage) {
    float shown = damage * DataManager::global().damageShowRate;
    Count("DamageType_{0}", {ALL}, shown, Saving::Later);
    for (int bits = static_cast<int>(type); bits != 0; bits &= bits - 1)
        Count("DamageType_{0}", {engine::NameOf(static_cast<DamageType>(bits & -bits))}, shown, Saving::Later);
    if (brick) CountBrick("DamageBrick_{0}", *brick, shown);
}

void EventRecord::OnBrickDie(const CountedBrick& brick, bool isDestroyed) {
    if (!isDestroyed) CountBrick("KillBrick_{0}", brick, 1);
    CountBrick("DestroyBrick_{0}", brick, 1);
}

void EventRecord::OnBrokenShield(const CountedBrick& brick) { CountBrick("BrokenShield_{0}", brick, 1); }
void EventRecord::OnCharacterSkill(CharacterSkill skill) { CountKind("CharacterSkill_{0}", skill, 1, Saving::Later); }
void EventRecord::OnTriggerSkill(SkillType skill) { CountKind("TriggerSkill_{0}", skill, 1, Saving::Later); }
void EventRecord::OnTriggerElement(ElementType element) { CountKind("TriggerElement_{0}", element, 1, Saving::Later); }
void EventRecord::OnTriggerReflect(DamageType reaction) { CountKind("TriggerReflect_{0}", reaction, 1, Saving::Later); }
void EventRecord::OnBallAccelerat(int level) { Count("BallAccelerat_{0}", {ALL, std::to_string(level)}, 1, Saving::Later); }
void EventRecord::OnEnergyFull() { CountOnce("EnergyFull", 1, Saving::Later); }
void EventRecord::OnNiceCombo(int level) { Count("OnNiceCombo_{0}", {ALL, std::to_string(level)}, 1, Saving::Later); }
void EventRecord::OnNiceShoot() { CountOnce("OnNiceShoot", 1, Saving::AtOnce); }

void EventRecord::UpdateTotalBall(SkillType skill, ElementType element, int count) {
    std::string skillName = engine::NameOf(skill), elementName = engine::NameOf(element);
    for (auto [first, second] :
         {std::pair<std::string_view, std::string_view>(ALL, ALL), {skillName, ALL}, {skillName, elementName}, {ALL, elementName}})
        CountOnce(KeyDef::Fill("TotalBall_{0}_{1}", first, second), static_cast<float>(count), Saving::Later);
}

void EventRecord::UpdateTotalElementBrick(ElementType element, int count) {
    CountKind("TotalElementBrick_{0}", element, static_cast<float>(count), Saving::Later);
}
void EventRecord::KillBossInOneRound() { CountOnce("KillBossInOneRound", 1, Saving::Later); }
void EventRecord::OnClearScreen() { CountOnce("ClearScreen", 1, Saving::Later); }

}  // namespace Vantorel
