#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <vector>

using namespace engine;

namespace {

TEST(Log, ListenersHearEveryLineButNotTheirOwn) {
    struct Named : Handled {
        std::string LogName() const override { return "Field/Brick"; }
    } brick;
    std::vector<std::string> lines;
    int careless = AddLogListener([](const LogLine&) { throw std::runtime_error("careless"); });
    int listener = AddLogListener([&](const LogLine& line) {
        lines.push_back(line.text);
        LogInfo("heard {}", line.text);
    });
    LogInfoAt(&brick, "gone after {} hits", 3);
    LogDebug("next");
    RemoveLogListener(listener);
    RemoveLogListener(careless);
    LogInfo("unheard");
    EXPECT_EQ(lines, (std::vector<std::string>{"Field/Brick: gone after 3 hits", "next"}));
}

}  // namespace
