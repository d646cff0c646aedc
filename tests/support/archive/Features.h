// Unlocks features of the game for the player, so that a test needn't win the battles after which they open.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/LevelNumber.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/SystemUnlock.h"

namespace test {

/// Unlocks all tabs, modes, activities and features of the character, without their tutorials. `closed`: the feature that stays locked.
inline void OpenFeatures(Vantorel::ExternalSystem closed = Vantorel::ExternalSystem::None) {
    using namespace Vantorel;
    for (const auto* systems : {&UnlockUtil::AllTabs(), &UnlockUtil::AllCharacters(), &UnlockUtil::AllGameMode()})
        for (ExternalSystem system : *systems)
            if (system != closed) ArchiveUtil::UnlockSystemData().Unlock(system);
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) {
        if (activity.system == closed) continue;
        ArchiveUtil::UnlockSystemData().Unlock(activity.system);
        ArchiveUtil::UpdateActivityUnlock(activity.name, ArchiveUtil::NOW);
    }
}

/// Counts victories in the first level until the condition of the feature has come true. Doesn't unlock the feature.
inline void WinUntil(Vantorel::ExternalSystem feature) {
    using namespace Vantorel;
    while (!UnlockUtil::GetEntry(feature)->UnlockCondition.IsTrue()) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
}

}  // namespace test
