// The game's own state in a test: new tables, a new player, an empty data folder. It is Monday, 5 January 2026, 08:00 UTC.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "engine/base/Statics.h"
#include "support/EngineTest.h"

namespace test {

class GameTest : public EngineTest {
protected:
    static constexpr int START = 1767600000, DAY = 86400;

    explicit GameTest(const engine::EngineSettings& settings = Settings());
    ~GameTest() override;

    /// The trusted clock; the device's follows.
    void SetTime(int utc);
    /// As after a new start of the app: everything in memory is gone, files stay.
    void Restart();
};

}  // namespace test
