// The character's modifiers (attack, health and so on) and buffs with which every battle begins, as the player's progress grants them. Also has the
// functions that upgrade the character.
#pragma once

#include "core/data/BuffData.h"
#include "core/data/GlobalGroup.h"

namespace cfg::Buff {
struct Upgrage;
}

namespace Vantorel {

class CharacterManager {
public:
    /// Computes the character's modifiers and buffs anew from the player record. Called at the start of a battle, and whenever
    /// `ArchiveUtil::onCharacterChanged` is raised.
    static void Refresh();

    static CharacterSkin currSkin();
    static const GlobalGroup& currentGlobalGroup();
    static const BuffDict& currentCharacterBuffs();

    /// Returns a measure of the character's damage: attack x (1 + critical damage) x (1 + critical rate), without the effects of buffs. The hit
    /// points of bricks can grow with it.
    static float GetDynamicHp();
    /// Returns the character's full health without the effects of buffs. The damage that bricks deal to him can grow with it.
    static float GetDynamicHurt() { return currentGlobalGroup().hp; }

    /// Returns the buff with this id that the player's upgrades (`RaiseAbility`) have given the character; null if there is none.
    static const BuffData* GetBuff(int id);
    static void UpgradeBuff(const BuffData& buff);
    static void UpgradeAbility(UpgrageType type);

    /// Returns the next upgrade of this type that the player can buy; null if he has all of them.
    static const cfg::Buff::Upgrage* NextAbility(UpgrageType type);
    /// Returns the buff that the upgrade `next` gives the character, at the level that the buff then has.
    static BuffData BuffOf(const cfg::Buff::Upgrage& next);
    /// Gives the character the next upgrade of this type, with its buff, and saves. The caller has to take the price. A no-op if he has all upgrades
    /// of the type.
    static void RaiseAbility(UpgrageType type);
};

}  // namespace Vantorel
