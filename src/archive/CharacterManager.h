// The character's strength outside of battles: the modifiers and buffs that the player's progress grants, and with which every battle begins.
#pragma once

#include "core/data/BuffData.h"
#include "core/data/GlobalGroup.h"

namespace cfg::Buff {
struct Upgrage;
}

namespace Vantorel {

class CharacterManager {
public:
    /// Computes everything anew from the player record. Called at battle start, and after every change of the character.
    static void Refresh();

    static CharacterSkin currSkin();
    static const GlobalGroup& currentGlobalGroup();
    static const BuffDict& currentCharacterBuffs();

    /// Returns the damage that the character deals with an average hit. The hit points of bricks scale with it.
    static float GetDynamicHp();
    /// Returns the character's full health without the buffs of the run. The damage that bricks deal scales with it.
    static float GetDynamicHurt() { return currentGlobalGroup().hp; }

    /// Returns a buff that the character owns; null if he does not have it.
    static const BuffData* GetBuff(int id);
    static void UpgradeBuff(const BuffData& buff);
    static void UpgradeAbility(UpgrageType type);

    /// Returns the next level of an upgrade track; null if the player has reached the last one.
    static const cfg::Buff::Upgrage* NextAbility(UpgrageType type);
    /// Returns the buff that the character gets, or has raised, with this level.
    static BuffData BuffOf(const cfg::Buff::Upgrage& next);
    /// Raises an upgrade track by one level, and the level's buff with it. Takes no price. A no-op after the last level.
    static void RaiseAbility(UpgrageType type);
};

}  // namespace Vantorel
