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
    /// Computes the character's modifiers and buffs anew from the player record. Called at battle start, and after every change of the character.
    static void Refresh();

    static CharacterSkin currSkin();
    static const GlobalGroup& currentGlobalGroup();
    static const BuffDict& currentCharacterBuffs();

    /// Returns the damage that the character deals with an average hit. The hit points of bricks scale with it.
    static float GetDynamicHp();
    /// Returns the character's full health at the start of a battle, without the buffs that he gets in it. The damage that bricks deal scales with
    /// it.
    static float GetDynamicHurt() { return currentGlobalGroup().hp; }

    /// Returns the character's buff with this id; null if he does not have it.
    static const BuffData* GetBuff(int id);
    static void UpgradeBuff(const BuffData& buff);
    static void UpgradeAbility(UpgrageType type);

    /// Returns the next upgrade of this type that the player can buy; null if he has them all.
    static const cfg::Buff::Upgrage* NextAbility(UpgrageType type);
    /// Returns the buff that the upgrade `next` gives the character, at the level that the buff then has.
    static BuffData BuffOf(const cfg::Buff::Upgrage& next);
    /// Gives the character the next upgrade of this type, with its buff. Takes no price. A no-op if he has them all.
    static void RaiseAbility(UpgrageType type);
};

}  // namespace Vantorel
