#include "combat/BuffKinds.h"

#include <algorithm>
#include <cmath>

#include "battle/GameManager.h"
#include "battle/SkillManager.h"
#include "combat/ElementManager.h"
#include "core/Utils.h"

namespace Vantorel {

REGISTER_RECORD(GloabalBuffInst)
REGISTER_RECORD(HitDamageBuffInst)
REGISTER_RECORD(ConditionActionBuffInst)
REGISTER_RECORD(AddBallBuffInst)

void ConditionActionBuffInst::Play(HitContext* hit) const {
    if (baseArgs.delay <= 0) return ActionPlayer::play(actionType, baseArgs.Override(argSetting, hit));
    GameManager::Instance()->DoAfterTime(
        [this, kept = hit ? std::make_shared<HitContext>(*hit) : nullptr] {
            ActionPlayer::play(actionType, baseArgs.Override(argSetting, kept.get()));
        },
        baseArgs.delay);
}

void AddBallBuffInst::AddBall(int rawCount, std::vector<BallManager::BallComponents>& balls) const {
    if (condition && !condition->isTrue(nullptr)) return;
    float factor = addition.Get(nullptr);
    int added = engine::ToInt(factor * static_cast<float>(group.cnt)) +
                engine::ToInt(std::ceil(factor * group.mul * static_cast<float>(rawCount)));
    for (int i = 0; i < added; ++i) {
        ElementType element = group.randomElement ? ElementManager::RandomElement() : group.element;
        balls.push_back({group.randomSkill ? SkillManager::RandomSkill() : group.skill, element});
    }
    auto copySome = [&](float share, auto isMeant) {
        auto count = std::ranges::count_if(balls, isMeant);
        for (int copies = engine::ToInt(std::ceil(factor * share * static_cast<float>(count))); copies > 0; --copies) {
            std::vector<BallManager::BallComponents> meant;
            std::ranges::copy_if(balls, std::back_inserter(meant), isMeant);
            balls.push_back(Utils::RandomSelect(meant));
        }
    };
    copySome(group.skillMul, [](const auto& ball) { return ball.skillType != SkillType::NoneSkill; });
    copySome(group.elementMul, [](const auto& ball) { return ball.elementType != ElementType::None; });
}

}  // namespace Vantorel
