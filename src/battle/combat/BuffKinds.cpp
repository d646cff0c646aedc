#include "battle/combat/BuffKinds.h"

#include <algorithm>
#include <cmath>

#include "battle/GameManager.h"
#include "battle/SkillManager.h"
#include "battle/bricks/BaseBrick.h"
#include "battle/combat/ElementManager.h"
#include "core/Utils.h"

namespace Vantorel {

REGISTER_RECORD(GloabalBuffInst)
REGISTER_RECORD(HitDamageBuffInst)
REGISTER_RECORD(ConditionActionBuffInst)
REGISTER_RECORD(AddBallBuffInst)

namespace {

/// Keeps a hit for a delayed action. Until then its ball may land and its brick be destroyed, and both objects may be in use again for another ball
/// or brick.
class KeptHit {
public:
    explicit KeptHit(const HitContext& cause)
        : hit_(cause), flight_(cause.ball ? cause.ball->FlightNumber() : 0), life_(cause.brick ? cause.brick->LifeNumber() : 0) {}

    /// Returns the hit; without its ball or its brick if they are gone.
    HitContext& WithoutTheGone() {
        if (hit_.ball && hit_.ball->FlightNumber() != flight_) hit_.ball = nullptr;
        if (hit_.brick && hit_.brick->LifeNumber() != life_) hit_.brick = nullptr;
        return hit_;
    }

private:
    HitContext hit_;
    int flight_, life_;
};

}  // namespace

void ConditionActionBuffInst::Play(HitContext* hit) const {
    if (baseArgs.delay <= 0) return ActionPlayer::play(actionType, baseArgs.Override(argSetting, hit));
    ActionPlayer::ActionArgs args = baseArgs;
    if (hit) args.pos = baseArgs.PlaceOf(argSetting, *hit);  // the place counts even if ball or brick are gone by then
    auto play = [this, args, kept = hit ? std::make_shared<KeptHit>(*hit) : nullptr] {
        ActionPlayer::play(actionType, args.Override(argSetting, kept ? &kept->WithoutTheGone() : nullptr));
    };
    GameManager::Instance()->DoAfterTime(play, baseArgs.delay);
}

void AddBallBuffInst::AddBall(int rawCount, std::vector<BallManager::BallComponents>& balls) const {
    if (condition && !condition->isTrue(nullptr)) return;
    float factor = addition.Get(nullptr);
    int added = engine::ToInt(factor * static_cast<float>(group.cnt)) + engine::ToInt(std::ceil(factor * group.mul * static_cast<float>(rawCount)));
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
