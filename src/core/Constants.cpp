#include "core/Constants.h"

namespace Vantorel {

ItemType ElementConst::ItemOf(ElementType element) {
    switch (element) {
        case ElementType::Fire: return ItemType::CharacterSkillFire;
        case ElementType::Ice: return ItemType::CharacterSkillIce;
        case ElementType::Wind: return ItemType::CharacterSkillWind;
        case ElementType::Thunder: return ItemType::CharacterSkillThunder;
        default: return ItemType(0);
    }
}

}  // namespace Vantorel
