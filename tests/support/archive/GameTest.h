// The base of tests of the game's rules: an engine, the game's tables, a new player and an empty data folder. Each test starts on Monday, 5 January
// 2026, at 08:00 UTC.
#pragma once

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "engine/base/Statics.h"
#include "support/engine/EngineTest.h"

namespace test {

class GameTest : public EngineTest {
protected:
    static constexpr int START = 1767600000, DAY = 86400;

    explicit GameTest(const engine::EngineSettings& settings = Settings());
    ~GameTest() override;

    /// Sets the trusted clock and the device's clock. `utc`: seconds since 1970.
    void SetTime(int utc);
    /// Forgets all state in memory, but keeps the files, as if the player had closed the app and started it again.
    void Restart();
};

}  // namespace test
