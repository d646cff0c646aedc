// Checks of the levels, which the content checker runs: everything that they name must exist, and runs of groups need bricks to deal.

#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "combat/RogueBuffPool.h"
#include "combat/RogueBuffs.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"
#include "levels/SubLevelConfig.h"
#include "levels/SubLevelLayout.h"

namespace Vantorel {

namespace {

template <class T>
void Expect(const std::vector<std::string>& names, const std::string& level) {
    for (const std::string& name : names)
        if (!engine::HasAsset(typeid(T), name)) engine::LogError("{}: there is no \"{}\"", level, name);
}

void CheckHint(const std::string& key, const std::string& level) {
    if (!key.empty() && !DataManager::guide().bgHintSettings.Contains(key))
        engine::LogError("{}: there is no hint \"{}\" in Data/GuideConfig", level, key);
}

void CheckLayout(const std::string& name) {
    SubLevel::SubLevelLayoutConfig layout;
    if (!SerializeUtil::TryLoadZipObject(SceneController::LoadPath() + "/" + name, layout)) return;  // this has reported the error
    if (layout.buffGroupsRT.empty()) engine::LogError("{}: nothing is offered", name);
    Expect<Buff::RogueRandomConfig>(layout.buffGroupsRT, name);
    Expect<Rogue::RogueBuffAsset>(layout.victoryBuffRT, name);
    Expect<Rogue::RogueBuffAsset>(layout.canUseRogueBuffsRT, name);
    for (const std::string& key : layout.hintOnEmptyRT) CheckHint(key, name);
    for (const auto& [round, key] : layout.backgroundHintEvents) CheckHint(key, name);
    for (const BuffData& buff : layout.levelEntry)
        if (!Tb::buffTb().GetBuff(buff.id)) engine::LogError("{}: there is no buff {}", name, buff.id);
}

void CheckGroups() {
    constexpr size_t GROUPS_OF_A_MAP = 5;  // further groups would stay empty
    for (const auto& [type, kinds] : SubLevelConfig::Get().brickGroup) {
        const bool isWave = type == SubLevel::BrickGroupType::EndlessNormal || type == SubLevel::BrickGroupType::GoldNormal;
        if (isWave && kinds.size() < GROUPS_OF_A_MAP)
            engine::LogError("Data/SubLevelConfig: brickGroup.{}: {} kinds, expected {} or more", engine::NameOf(type), kinds.size(),
                             GROUPS_OF_A_MAP);
        for (const auto& kind : kinds) {
            const BrickData* data = DataManager::brickTable().GetData(kind.brick);
            const BrickConfig* config = DataManager::brickTable().GetConfig(kind.brick);
            if (!data || !data->Prefab || !config || config->isProp)  // a wave of nothing but props would end its group at once
                engine::LogError("Data/SubLevelConfig: brickGroup.{}: {} cannot stand in a wave", engine::NameOf(type), engine::NameOf(kind.brick));
        }
    }
}

AT_START = engine::RegisterContentCheck("levels", [] {
    CheckGroups();
    for (LevelType type : {LevelType::MainLine, LevelType::Challenge, LevelType::Endless, LevelType::Bonus})
        for (const LevelNumber& level : SceneController::GetLevels(type)) CheckLayout(level.name);
});

}  // namespace
}  // namespace Vantorel
