// Unlocks features of the game for the player, so that a test needn't win the battles after which they open.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/UnlockArchive.h"

namespace test {

/// Unlocks all tabs, modes, activities and features of the character, without their tutorials. `closed`: a tab, mode or feature that stays
/// locked.
inline void OpenFeatures(Vantorel::ExternalSystem closed = Vantorel::ExternalSystem::None) {
    using namespace Vantorel;
    for (const auto* systems : {&UnlockUtil::AllTabs(), &UnlockUtil::AllCharacters(), &UnlockUtil::AllGameMode()})
        for (ExternalSystem system : *systems)
            if (system != closed) ArchiveUtil::UnlockSystemData().Unlock(system);
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) {
        ArchiveUtil::UnlockSystemData().Unlock(activity.system);
        ArchiveUtil::UpdateActivityUnlock(activity.name, ArchiveUtil::NOW);
    }
}

}  // namespace test
