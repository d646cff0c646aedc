#include "panels/battle/BaseHint.h"

#include "battle/bricks/BaseBrick.h"
#include "battle/bricks/BrickManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Object.h"
#include "engine/scene/Tween.h"
#include "panels/battle/HintManager.h"

namespace Vantorel {

REGISTER_COMPONENT(BaseHint)

void BaseHint::OnEnabled() {
    if (RemoveCondition.queryTemplate) query_ = RemoveCondition.OverrideNew();
    auto* statistics = StatisticsManager::Instance();
    if (!statistics) return;
    statistics->OnRoundEndAfterMerge.Add(this, &BaseHint::OnRoundEnd);
    statistics->OnStatisticsEventEnd.Add(this, &BaseHint::RemoveTest);
}

void BaseHint::OnDisabled() {
    auto* statistics = StatisticsManager::Instance();
    if (!statistics) return;
    statistics->OnRoundEndAfterMerge.Remove(this, &BaseHint::OnRoundEnd);
    statistics->OnStatisticsEventEnd.Remove(this, &BaseHint::RemoveTest);
}

void BaseHint::Init(const HintSetting& setting) {
    remainRound_ = setting.round;
    BaseHint::OnFrame();
}

void BaseHint::OnFrame() {
    if (!MoveWithBoss) return;
    engine::Vector3 place = GetTransform().Position();
    for (const BaseBrick* brick : BrickManager::Instance()->Bricks())
        if (brick->Info().isFinalBoss) place.x = brick->GetTransform().Position().x;
    GetTransform().SetPosition(place);
}

void BaseHint::OnRoundEnd() {
    constexpr float STEP = 0.3f;
    if (--remainRound_ <= 0) return HintManager::Instance()->RemoveBackgroundHint(*this);
    if (MoveWithBricks) engine::MoveTo(GetTransform(), GetTransform().Position() - engine::Vector3(0, 1, 0), STEP);
}

void BaseHint::RemoveTest(const StatisticableEvent&) {
    if (StatisticsUtil::Query(query_)) HintManager::Instance()->RemoveBackgroundHint(*this);
}

}  // namespace Vantorel
