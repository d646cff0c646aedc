// Checks of the levels, which the content checker runs: everything that they name must exist, and endless and bonus runs need enough kinds of bricks.

#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "battle/combat/RogueBuffPool.h"
#include "battle/combat/RogueBuffs.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/SubLevelConfig.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

namespace {

template <class T>
void Expect(const std::vector<std::string>& names, const std::string& level) {
    for (const std::string& name : names)
        if (!engine::HasAsset(typeid(T), name)) engine::LogError("levels/{}.json: there is no \"{}\"", level, name);
}

void CheckHint(const std::string& key, const std::string& level) {
    if (!key.empty() && !DataManager::guide().bgHintSettings.Contains(key))
        engine::LogError("levels/{}.json: there is no hint \"{}\" in Data/GuideConfig", level, key);
}

void CheckLayout(const std::string& name) {
    SubLevel::SubLevelLayoutConfig layout;
    if (!SerializeUtil::TryLoadZipObject(SceneController::LoadPath() + "/" + name, layout)) return;  // this has reported the error
    if (layout.buffGroupsRT.empty()) engine::LogError("levels/{}.json: offers: expected at least one", name);
    Expect<Buff::RogueRandomConfig>(layout.buffGroupsRT, name);
    Expect<Rogue::RogueBuffAsset>(layout.victoryBuffRT, name);
    Expect<Rogue::RogueBuffAsset>(layout.canUseRogueBuffsRT, name);
    for (const std::string& key : layout.hintOnEmptyRT) CheckHint(key, name);
    for (const auto& [round, key] : layout.backgroundHintEvents) CheckHint(key, name);
    for (const BuffData& buff : layout.levelEntry)
        if (!Tb::buffTb().GetBuff(buff.id)) engine::LogError("levels/{}.json: entry: there is no buff {}", name, buff.id);
    const int rounds = DataManager::global().bonusRoundLimit;
    if (layout.levelType == LevelType::Bonus && layout.levelLength != rounds)
        engine::LogError("levels/{}.json: length: expected {}, as bonusRoundLimit in Data/GlobalConfig, which ends the level", name, rounds);
}

void CheckRuns() {
    constexpr size_t GROUPS_OF_A_MAP = 5;  // maximum in a generated layout; a group without a kind of brick would stay empty
    const auto* runs = engine::Load<SubLevelConfig>("Data/SubLevelConfig");
    if (!runs) return;  // `Load` has reported the error
    constexpr int ARENAS = LevelManager::MAX_ENDLESS_LEVEL;  // without the arena of the closing, which would end the run
    for (const auto* maps : {&runs->allEndlessMap, &runs->allBonusMap})
        for (const SubLevel::MapInfo& map : *maps)
            if (map.templateIdx < 0 || map.templateIdx >= ARENAS)
                engine::LogError("Data/SubLevelConfig: templateIdx: expected 0 to {}, found {}", ARENAS - 1, map.templateIdx);
    for (const auto& [type, kinds] : runs->brickGroup) {
        const bool isWave = type == SubLevel::BrickGroupType::EndlessNormal || type == SubLevel::BrickGroupType::GoldNormal;
        if (isWave && kinds.size() < GROUPS_OF_A_MAP)
            engine::LogError("Data/SubLevelConfig: brickGroup.{}: expected at least {} kinds of bricks, found {}", engine::NameOf(type),
                             GROUPS_OF_A_MAP, kinds.size());
        for (const auto& kind : kinds) {
            const BrickData* data = DataManager::brickTable().GetData(kind.brick);
            const BrickConfig* config = DataManager::brickTable().GetConfig(kind.brick);
            if (!data || !data->Prefab || !config || config->isProp)  // a wave of nothing but props would end its group at once
                engine::LogError("Data/SubLevelConfig: brickGroup.{}: {} can't be part of a wave: it is a prop, or has no Prefab in Data/BrickTable",
                                 engine::NameOf(type), engine::NameOf(kind.brick));
        }
    }
}

AT_START = engine::RegisterContentCheck("levels", [] {
    CheckRuns();
    for (LevelType type : {LevelType::MainLine, LevelType::Challenge, LevelType::Endless, LevelType::Bonus})
        for (const LevelNumber& level : SceneController::GetLevels(type)) CheckLayout(level.name);
});

}  // namespace
}  // namespace Vantorel
