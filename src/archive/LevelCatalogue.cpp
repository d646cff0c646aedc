#include "archive/LevelCatalogue.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Statics.h"
#include "engine/system/Files.h"

namespace Vantorel::SubLevel {

namespace {

std::unique_ptr<RuntimeLoadConfig> catalogue;
AT_START = engine::RegisterReset([] { catalogue.reset(); });

/// An endless run has four stages of five groups of waves. A stage pays coins for each group, and a reward when all five are complete.
struct EndlessStage {
    ItemBuffGroup cfg::Level::MainLine::* bundle;
    int cfg::Item::AfkGain::* coins;
    int firstGroup;
};
constexpr int GROUPS_OF_STAGE = 5;
constexpr EndlessStage ENDLESS_STAGES[] = {
    {&cfg::Level::MainLine::Victory, &cfg::Item::AfkGain::EndlessCoin1, 1},
    {&cfg::Level::MainLine::FirstVictory, &cfg::Item::AfkGain::EndlessCoin2, 6},
    {&cfg::Level::MainLine::FirstVictoryTwo, &cfg::Item::AfkGain::EndlessCoin3, 11},
    {&cfg::Level::MainLine::FirstVictoryThree, &cfg::Item::AfkGain::EndlessCoin4, 16},
};

ItemBuffGroup EndlessRewards(int group) {
    ItemBuffGroup rewards;
    const cfg::Level::MainLine* row = Tb::Inst().MainLineTb.GetOrDefault(1, 1, LevelType::Endless);
    const cfg::Item::AfkGain& gain = Tb::Inst().AfkGainTb.CurrentAfkGain();
    for (const EndlessStage& stage : ENDLESS_STAGES) {
        int groups = std::clamp(group - stage.firstGroup, 0, GROUPS_OF_STAGE);
        if (groups == GROUPS_OF_STAGE && row) rewards.Merge(row->*stage.bundle);
        if (int coins = groups * (gain.*stage.coins) / GROUPS_OF_STAGE) rewards.Add(ItemType::Coin, coins);
    }
    return rewards;
}

}  // namespace

std::optional<std::string> PlanSelectConfig::DrawFolder() const {
    if (allPaths.empty()) {
        engine::LogError("the catalogue of plans lists no plan of levels");
        return std::nullopt;
    }
    float total = 0, sum = 0;
    for (const PlanInfo& plan : allPaths) total += plan.weight;
    float drawn = engine::GameRandom().Range(0.0f, total);
    auto found = std::ranges::find_if(allPaths, [&](const PlanInfo& plan) { return (sum += plan.weight) > drawn; });
    const PlanInfo& plan = found == allPaths.end() ? allPaths.back() : *found;  // the drawn number may be the total itself
    return engine::JoinUntrusted(PLANS, plan.name);
}

const std::vector<LevelNumber>* RuntimeLoadConfig::GetLevels(LevelType type) const {
    switch (type) {
        case LevelType::MainLine: return &mainLine;
        case LevelType::Bonus: return &bonus;
        case LevelType::Challenge: return &challenge;
        case LevelType::Endless: return &endless;
    }
    return nullptr;
}

const RuntimeLoadConfig& SubLevelUtil::RTConfig() {
    if (!catalogue) LoadRTConfig();
    return *catalogue;
}

void SubLevelUtil::LoadRTConfig() {
    if (!catalogue) catalogue = std::make_unique<RuntimeLoadConfig>();
    static_cast<void>(SerializeUtil::TryLoadZipObject(SceneController::LoadPath() + "/RuntimeLoadConfig", *catalogue));  // it logs failures
}

ItemBuffGroup SubLevelUtil::GetStarRewards(int index, const LevelNumber& level, int stars) {
    ItemBuffGroup rewards;
    const cfg::Level::MainLine* row = Tb::Inst().MainLineTb.GetOrDefault(1, index + 1, LevelType::Challenge);
    if (!row) return rewards;
    int star = 0, had = ArchiveUtil::LevelStarsCount(level.name);
    for (const ItemBuffGroup* reward : {&row->FirstVictory, &row->FirstVictoryTwo, &row->FirstVictoryThree})
        if (++star > had && star <= stars) rewards.Merge(*reward);
    return rewards;
}

ItemBuffGroup SubLevelUtil::GetVictoryRewards(int index, const LevelNumber& level) {
    ItemBuffGroup rewards;
    switch (level.type()) {
        case LevelType::MainLine:
            if (const cfg::Level::MainLine* row = level.metaData.levelTb()) {
                rewards.Merge(row->Victory);
                if (ArchiveUtil::LevelVictoryCount(level.name) == 0) rewards.Merge(row->FirstVictory);
            }
            break;
        case LevelType::Challenge: return GetStarRewards(index, level, 3);
        case LevelType::Endless: return EndlessRewards(ENDLESS_STAGES[3].firstGroup + GROUPS_OF_STAGE);
        default: break;
    }
    return rewards;
}

ItemBuffGroup SubLevelUtil::GetFailRewards(const LevelNumber& level, float factor, int endlessGroup) {
    if (level.type() == LevelType::Endless) return EndlessRewards(endlessGroup);
    ItemBuffGroup rewards;
    const cfg::Level::MainLine* row = level.metaData.levelTb();
    if (level.type() == LevelType::MainLine && row)
        for (const auto& [type, count] : row->Victory.Items)
            rewards.Add(type, engine::ToInt(std::ceil(static_cast<float>(count) * engine::Clamp01(factor))));
    return rewards;
}

}  // namespace Vantorel::SubLevel
