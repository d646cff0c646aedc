// What can happen in a round besides new bricks: the portals of chapter 1 change, its boss uses a skill, a power-up is unlocked and explained, or all
// damage to bricks gets a new factor. Also the types of banners, which announce a round or praise a volley.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The banners that `GameTishiPanel` can show. `Nice` praises a volley, the others announce a round.
enum class TishiType : int32_t { None = 0, Lot, Last, Boss, Bonus, Challenge, Last5, Last10, Nice };
ENUM_NAMES(TishiType, None, Lot, Last, Boss, Bonus, Challenge, Last5, Last10, Nice)

namespace SubLevel {

enum class PortalPosition : int32_t { Left_1 = 0, Right_1, Left_2, Right_2, Left_3, Right_3 };
ENUM_NAMES(PortalPosition, Left_1, Right_1, Left_2, Right_2, Left_3, Right_3)
enum class PortalType : int32_t { Off = 0, In, Out, InAndOut };
ENUM_NAMES(PortalType, Off, In, Out, InAndOut)
enum class ColorGroup : int32_t { None = 0, Group_1, Group_2, Group_3 };
ENUM_NAMES(ColorGroup, None, Group_1, Group_2, Group_3)
enum class BossSkill : int32_t { None = 0, Skill_1, Skill_2, Skill_3 };
ENUM_NAMES(BossSkill, None, Skill_1, Skill_2, Skill_3)

struct PipePortalRT {
    PortalType type = PortalType::Off;
    float offset = 0;
    PortalPosition link = PortalPosition::Left_1;
    ColorGroup color = ColorGroup::None;
    FIELDS(type, offset, link, color)
};

/// An arrangement of the six portals of chapter 1: which of them are open, and where they lead.
struct PipePortalRTGroup {
    bool update = false;  ///< if false, the portals stay as they are, and all other fields are ignored
    bool playAnim = false, inhale = false;
    /// Only for skills of the boss or of the player: seconds for which the skill changes the portals; 0 or less for no time limit. The player's skill
    /// ends with the volley at the latest.
    float duration = -1;
    int priority = 0;
    PipePortalRT left1, left2, left3, right1, right2, right3;

    const PipePortalRT& Get(PortalPosition position) const {
        const PipePortalRT* all[] = {&left1, &right1, &left2, &right2, &left3, &right3};
        return *all[static_cast<size_t>(position) % 6];
    }
    FIELDS(update, playAnim, inhale, duration, priority, left1, left2, left3, right1, right2, right3)
};

struct SkillByHpPair {
    int hp = 0;
    BossSkill skill = BossSkill::None;
    FIELDS(hp, skill)
};

struct PipeBossRT {
    BossSkill useSkill = BossSkill::None;
    bool overrideTrigger = false;
    SkillByHpPair skillByHp;
    BossSkill skillOnDie = BossSkill::None;
    FIELDS(useSkill, overrideTrigger, skillByHp, skillOnDie)
};

struct SpecialEventInfo {
    PipePortalRTGroup pipePortal;
    PipeBossRT pipeBoss;
    PropsType propsTeach = PropsType::None;  ///< the power-up that this round unlocks and explains
    float fakeDamage = 0;  ///< new factor for all damage to bricks (`BrickManager::fakeDamage`); 0: no change
    FIELDS(pipePortal, pipeBoss, propsTeach, fakeDamage)
};

}  // namespace SubLevel
}  // namespace Vantorel
