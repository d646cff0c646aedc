#include "battle/levels/LevelRuleGenerater.h"

#include <utility>

#include "archive/CharacterManager.h"
#include "engine/base/Random.h"

namespace Vantorel::SubLevel {

LevelRuleGenerater::LevelRuleGenerater(LevelType type, int seed, const SubLevelConfig& config)
    : lots_(config.LotsBrickGenerater), besideBoss_(config.NormalOnBossGenerater), oneBoss_(config.OneBossGenerater),
      twoBosses_(config.DoubleBossGenerater) {
    const bool isEndless = type == LevelType::Endless;
    if (isEndless) rule_ = std::make_unique<EndlessRule>(config);
    else rule_ = std::make_unique<BonusRule>(config);
    maps_ = isEndless ? config.allEndlessMap : config.allBonusMap;
    engine::RandomGenerator random(seed);
    for (size_t left = maps_.size(); left > 1; --left)
        std::swap(maps_[left - 1], maps_[static_cast<size_t>(random.Range(0, static_cast<int>(left)))]);

    constexpr int ALL = 100;
    auto deal = [&](SubLevelMapEvent& event, BrickGroupType endless, BrickGroupType gold) {
        event.ResetGroup(config.brickGroup.Get(isEndless ? endless : gold), ALL);
    };
    using enum BrickGroupType;
    deal(lots_, EndlessNormal, GoldNormal);
    deal(besideBoss_, EndlessNormal, GoldNormal);
    deal(oneBoss_, EndlessBoss, GoldBoss);
    deal(twoBosses_, EndlessBossMiddle, GoldBossMiddle);
}

const MapInfo& LevelRuleGenerater::ChangeMap(int group) {
    size_t changes = 0;
    for (int begun = 1; begun <= group; ++begun) changes += rule_->NeedChangeMap(begun);
    return map_ = maps_.empty() ? MapInfo() : maps_[changes % maps_.size()];
}

std::vector<BrickInfo> LevelRuleGenerater::GetBricks(int group, int round, bool first, int seed) {
    const float roundHp = CharacterManager::GetDynamicHp() * rule_->HpMul(group);
    const bool hasBoss = rule_->NeedShowBoss(group);
    std::vector<BrickInfo> layer;
    auto add = [&](SubLevelMapEvent& event) {
        std::vector<BrickInfo> bricks = event.GetInfoList(roundHp, 0);
        layer.insert(layer.end(), bricks.begin(), bricks.end());
    };
    auto generate = [&](SubLevelMapEvent& event, int shape) {
        event.DynamicGenerateGroup(rule_->Difficulty(group), shape);
        add(event);
    };

    for (CycleEventData& feature : map_.featrue.cycleEvents)
        if (feature.cycle.IsTrigger(round)) add(feature.randomEvent.GetNextValue());
    if (first && !hasBoss) generate(lots_, seed);
    if (first && hasBoss) {
        generate(rule_->NeedShowDoubleBoss(group) ? twoBosses_ : oneBoss_, seed);
        for (BrickInfo& brick : layer) {
            brick.isFinalBoss = group + 1 == rule_->TotalGroup();
            brick.clearOnNoBoss = true;
        }
    }
    if (hasBoss) generate(besideBoss_, 0);  // without a seed: else each round would bring the same bricks
    return layer;
}

SpecialEventInfo LevelRuleGenerater::GetSpecial(int round) {
    for (CycleSpecialData& feature : map_.featrue.specialEvents)
        if (feature.cycle.IsTrigger(round)) return feature.randomEvent.GetNextValue();
    return {};
}

}  // namespace Vantorel::SubLevel
