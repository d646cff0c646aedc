// What the content checker asks of balls.

#include <algorithm>

#include "core/data/BallTable.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

/// A gate is thin, and triggers are tested only where a step ends.
static void CheckAimingLine() {
    if (DataManager::global().launchVelocity != DataManager::ballTable().ball.ballVelocity.defaultValue)
        engine::LogError("Data/GlobalConfig: launchVelocity: at another speed than the balls' the aiming line meets portals elsewhere");
}

static const bool registered = engine::RegisterContentCheck("balls", [] {
    CheckAimingLine();
    constexpr float FASTEST = 18;
    float zoom = 1;
    for (const AccelerateConfig& step : DataManager::global().accelerateConfigs) zoom = std::max(zoom, step.accelerateZoom);
    for (const BallConfig* ball : {&DataManager::ballTable().ball, &DataManager::ballTable().drill})
        if (ball->ballVelocity.defaultValue * zoom > FASTEST + 0.01f)
            engine::LogError("Data/BallTable: ballVelocity: with the last speed-up a ball flies {} units a second, at most {} are seen by gates", ball->ballVelocity.defaultValue * zoom, FASTEST);
});

}  // namespace Vantorel
