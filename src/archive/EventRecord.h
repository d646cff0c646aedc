// Counts what the player does: one function for each kind of event, which raises all counters that the event belongs to (RecordData.h).
//
// A killed slime, for example, raises "KillBrick_All", "KillBrick_Normal" and "KillBrick_SlimeBrick", among others. Saves and the conditions of
// tasks and features contain these keys: never change one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace cfg::Item {
struct ShopItem;
}
namespace cfg::Task {
struct TaskEntry;
}

namespace Vantorel {

struct BuffData;
struct ChipData;
struct CircuitNodeData;
struct LevelNumber;

/// Builds and checks the keys of the player's event counters, such as "KillBrick_All".
class KeyDef {
public:
    /// Whether an event counter can have this key. Checks of content use it to find conditions that can never come true.
    static bool CanBeCounted(std::string_view key);
    /// Returns the key of an event counter: `format` with `first` in place of "{0}", and `second` in place of "{1}".
    static std::string Fill(std::string_view format, std::string_view first = "", std::string_view second = "");
};

/// The properties of a brick that decide which event counters rise when it is hit or destroyed.
struct CountedBrick {
    BrickType type = BrickType::None;
    bool isBoss = false, isProp = false;
};

class EventRecord {
public:
    // --- Events in levels ---
    // Functions with a `level` count each event three times: for all levels, for the levels of this type, and for this level.

    static void OnLevelEnter(const LevelNumber& level);
    /// What the player used to win a level. `Props`: power-ups (`PropTypeNew`). `SkillsAlone`: the character's transformation, but no power-ups.
    /// `BallsAlone`: neither.
    enum class WonWith { Props, SkillsAlone, BallsAlone };
    static void OnLevelVictory(const LevelNumber& level, WonWith means = WonWith::Props);
    static void OnLevelFail(const LevelNumber& level);
    static void OnLevelRevive(const LevelNumber& level);
    static void OnLevelRoundEnd(const LevelNumber& level);
    static void OnLevelLayer(const LevelNumber& level, int layer);
    static void OnLevelStar(const LevelNumber& level, int stars);
    static void UpdateShootTime(const LevelNumber& level, float seconds);
    static void FinishGameTime(const LevelNumber& level, float seconds);
    static void UpdateTotalChallengeStar(int stars);
    static void RankEnter(LevelType type, int rank);
    static void EndFirstTeach();

    // --- Events outside of battles ---
    static void OnDailyLogin();
    static void OnAdPlay(std::string_view position);
    static void OnAdEnd(std::string_view position);
    static void OnTaskComplete(const cfg::Task::TaskEntry& task);
    static void OnAfkAward(bool isQuick);
    static void OnPurchase(const cfg::Item::ShopItem& item);
    static void OnEggOpen(Rarity rarity, int count);
    static void EntryUpdate(Rarity rarity, int count);
    static void OnChipGet(const ChipData& chip);
    static void OnChipUpgrade(const ChipData& chip);
    static void OnBoardUpgrade(const CircuitNodeData& node);
    static void OnGetSkin(CharacterSkin skin);
    static void OnItemUse(ItemType type, int count);
    static void OnItemGet(ItemType type, int count);
    static void OnEnterUI(std::string_view panel);
    static void OnButtonClick(std::string_view button);

    // --- Events in battles ---
    static void OnPropUse(PropTypeNew prop, int count);
    static void OnCombo(int points);
    static void OnCrit(int count);
    static void OnHurt(float damage);
    static void OnSelectBuff(const BuffData& buff);
    static void OnDamage(DamageType type, const std::optional<CountedBrick>& brick, float damage);
    static void OnBrickDie(const CountedBrick& brick, bool isDestroyed);
    static void OnBrokenShield(const CountedBrick& brick);
    static void OnCharacterSkill(CharacterSkill skill);
    static void OnTriggerSkill(SkillType skill);
    static void OnTriggerElement(ElementType element);
    static void OnTriggerReflect(DamageType reaction);
    static void OnBallAccelerat(int level);
    static void OnEnergyFull();
    static void OnNiceCombo(int level);
    static void OnNiceShoot();
    static void UpdateTotalBall(SkillType skill, ElementType element, int count);
    static void UpdateTotalElementBrick(ElementType element, int count);
    static void KillBossInOneRound();
    static void OnClearScreen();
};

}  // namespace Vantorel
