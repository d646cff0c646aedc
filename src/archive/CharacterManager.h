// What the player's progress makes of the character: the modifiers and buffs with which every battle begins.
#pragma once

#include "core/data/BuffData.h"
#include "core/data/GlobalGroup.h"

namespace cfg::Buff {
struct Upgrage;
}

namespace Vantorel {

class CharacterManager {
public:
    /// From the player's record; at its every change, and at battle start.
    static void Refresh();

    static CharacterSkin currSkin();
    static const GlobalGroup& currentGlobalGroup();
    static const BuffDict& currentCharacterBuffs();

    /// The damage to expect of the character: bricks grow with it.
    static float GetDynamicHp();
    /// Full health before the run's buffs: the damage of bricks grows with it.
    static float GetDynamicHurt() { return currentGlobalGroup().hp; }

    /// A buff of the character; null when it has none of this id.
    static const BuffData* GetBuff(int id);
    static void UpgradeBuff(const BuffData& buff);
    static void UpgradeAbility(UpgrageType type);

    /// The level of an ability that comes next; null when its track is complete.
    static const cfg::Buff::Upgrage* NextAbility(UpgrageType type);
    /// What that level makes of the character's buff.
    static BuffData BuffOf(const cfg::Buff::Upgrage& next);
    /// One level more, with its buff, without a price. Nothing beyond the last one.
    static void RaiseAbility(UpgrageType type);
};

}  // namespace Vantorel
