// Opens all features of the game for a player, without their introductions.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/UnlockArchive.h"

namespace test {

/// `closed` stays closed, for tests in which it is to open.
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
