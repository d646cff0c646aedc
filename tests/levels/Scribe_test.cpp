// A level's file: any length is a level, and what could not be played is refused where it stands.
#include "../../tools/scribe/Levels.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Json.h"
#include "support/EngineTest.h"

namespace fs = std::filesystem;

namespace {

struct ScribeTest : test::EngineTest {
    /// Scribes a small level, with one piece of its text changed.
    void Write(const std::string& from = "", const std::string& to = "") {
        std::string level = R"({
            "template": 0, "length": 8, "initBall": 10, "hp": { "start": 1, "step": 0.2 },
            "legend": { "s": { "brick": "SimpleBrick" }, "a": { "brick": "AddBallBrick", "hpMul": 0, "hpBase": 1 }, "q": { "brick": "SurpriseBrick" } },
            "rounds": ["s.s.s.s", "s.a.s.s", ".ss.ss.", "s.qa..s"]
        })";
        if (!from.empty()) level.replace(level.find(from), from.size(), to);
        const fs::path content = fs::path(Settings().dataFolder) / "authored";
        fs::create_directories(content / "levels");
        std::ofstream(content / "levels/order.json") << R"({ "plan": "Main", "levels": ["MainLine_1_4"] })";
        std::ofstream(content / "levels/portals.json") << "{}";
        std::ofstream(content / "levels/MainLine_1_4.json") << level;
        scribe::WriteLevels(content, content / "out");
    }
};

TEST_F(ScribeTest, RefusesWhatCannotBePlayed) {
    EXPECT_NO_THROW(Write());
    struct {
        const char *from, *to, *problem;
    } cases[] = {
        {"\"template\": 0", "\"template\": 7", "template: 7 is not from 0 to 3"},
        {"\"length\": 8", "\"length\": 99999", "length: 99999 is not"},
        {"\"initBall\": 10", "\"initBall\": 0", "initBall: 0 is not"},
        {"\"start\": 1", "\"start\": -3", "hp.start: -3 is not"},
        {"\"hpBase\": 1", "\"hpBase\": -1", "legend.a: -1 is not"},
        {".ss.ss.", ".ssass.", "rounds 1 to 4: 3 of AddBallBrick, expected 2"},
        {"\"initBall\"", "\"wanted\": { \"SlimeBrick\": 4 }, \"initBall\"", "wanted.SlimeBrick: 4 of them, where 0 come"},
    };
    for (const auto& broken : cases) {
        try {
            Write(broken.from, broken.to);
            ADD_FAILURE() << broken.problem;
        } catch (const engine::DataError& problem) {
            EXPECT_THAT(problem.what(), testing::AllOf(testing::HasSubstr("levels/MainLine_1_4.json"), testing::HasSubstr(broken.problem)));
        }
    }
}

}  // namespace
