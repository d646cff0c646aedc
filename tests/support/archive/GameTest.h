// The base of tests of the game: an engine, freshly read tables, a new player and an empty data folder. It is Monday, 5 January 2026, 08:00
// UTC.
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

    /// Sets the trusted clock and the device's clock, in seconds since 1970.
    void SetTime(int utc);
    /// Resets everything in memory but keeps the files, as if the app had been started again.
    void Restart();
};

}  // namespace test
