// Checks of the balls' settings, which the content checker runs.

#include "core/data/BallTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

AT_START = engine::RegisterContentCheck("balls", [] {
    if (DataManager::global().launchVelocity != DataManager::ballTable().ball.ballVelocity.defaultValue)
        engine::LogError("Data/GlobalConfig: launchVelocity: expected {}, as ballVelocity in Data/BallTable, or the aiming line shows wrong ways",
                         DataManager::ballTable().ball.ballVelocity.defaultValue);
});

}  // namespace Vantorel
