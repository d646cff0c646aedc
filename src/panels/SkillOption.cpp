#include "panels/SkillOption.h"

#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(SkillOption)

void SkillOption::SetLevel(int cur, int next) {
    constexpr const char *LIT = "UIChooseSkillPanel_SkillOption_True", *BLINKS = "UIChooseSkillPanel_SkillOption_Flash",
                         *DARK = "UIChooseSkillPanel_SkillOption_False";
    int last = static_cast<int>(SkillLevel.size()) - 1;
    for (int i = 0; i <= last; ++i) {
        engine::ClipPlayer& pip = *SkillLevel[static_cast<size_t>(i)];
        pip.Stop();
        if (i == last) pip.Play(next >= EPIC ? BLINKS : DARK);
        else pip.Play(i < cur ? LIT : i < next ? BLINKS : DARK);
    }
}

}  // namespace Vantorel
