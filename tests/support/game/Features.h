// A player for whom every part of the game is open, without the introductions.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/UnlockArchive.h"

namespace test {

/// But for one, if it is to open before one's eyes.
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
