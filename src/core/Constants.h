// Fixed values of the elements and of the first chapter.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// Only `ItemOf` is in use; the constants have no effect. The real settings of the elements are in content/Data/ElementTable.json. Values that buffs
/// can change are at the top of content/buffs.json.
struct ElementConst {
    static constexpr int FIRING_DAMAGE = 5;
    static constexpr bool JUST_FIRST_COLLITION = false;
    static constexpr float THUNDER_DURATION_DELAY_TIME = 0.4f;
    static constexpr bool THUNDER_CANCEL_BUFF = false;
    static constexpr bool AIRFLOW_DAMAGE = true;
    static constexpr float AIRFLOW_SPEED = 6;
    static constexpr float AIRFLOW_MOVE_LENGTH = 6;
    static constexpr int ONE_CONVERSION_COIN = 2;
    /// Returns the item that unlocks the character's skill of this element; 0 if there is none.
    static ItemType ItemOf(ElementType element);
    /// Not used. How many rounds a debuff lasts is in `GlobalGroup::fireRound` and `GlobalGroup::iceRound`.
    static int DurationOf(DebuffType debuff) { return debuff == DebuffType::Firing ? 3 : debuff == DebuffType::Freezing ? 2 : 0; }
};

/// Constants of the first chapter's portals and of its boss, two valves. Times are in seconds, angles in degrees. `PORTAL_HAS_CD`, `EXTENSION_TIME`
/// and the positions of the portals have no effect.
struct Level1Const {
    static constexpr float INHALE_SWITCH_TIME_MIN = 0.3f, INHALE_SWITCH_TIME_MAX = 0.5f;
    static constexpr bool PORTAL_HAS_CD = true;
    static constexpr float PORTAL_CD_TIME = 0.1f;
    static constexpr int VALVE_HP = 50;
    static constexpr float INHALE_DEGREE = 60, EXTENSION_TIME = 0.5f;
    static constexpr engine::Vector2 LEFT_PORTAL_POS{-2.44f, -2.16f}, RIGHT_PORTAL_POS{2.44f, -2.16f};
};

}  // namespace Vantorel
