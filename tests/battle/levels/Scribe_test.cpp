// The files that designers write: the scribe (tools/scribe) refuses what couldn't be played, and names the file and the field.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "../../../tools/Files.h"
#include "../../../tools/scribe/Buffs.h"
#include "../../../tools/scribe/Levels.h"
#include "battle/levels/SubLevelLayout.h"
#include "engine/base/Json.h"
#include "engine/base/PackedText.h"
#include "support/engine/EngineTest.h"

namespace fs = std::filesystem;

namespace {

struct ScribeTest : test::EngineTest {
    const fs::path content = fs::path(Settings().dataFolder) / "authored";

    void SetUp() override { fs::create_directories(content / "levels"); }

    /// Writes the file of a small level, with the text `from` replaced by `to`, and lets the scribe read it.
    void Write(const std::string& from = "", const std::string& to = "", const std::string& order = R"("MainLine_1_4")") {
        std::string level = R"({
            "template": 0, "length": 8, "initBall": 10, "hp": { "start": 1, "step": 0.2 },
            "legend": { "s": { "brick": "SimpleBrick" }, "a": { "brick": "AddBallBrick", "hpMul": 0, "hpBase": 1 }, "q": { "brick": "SurpriseBrick" } },
            "rounds": ["s.s.s.s", "s.a.s.s", ".ss.ss.", "s.qa..s"]
        })";
        if (!from.empty()) level.replace(level.find(from), from.size(), to);
        std::ofstream(content / "levels/order.json") << R"({ "plan": "Main", "levels": [)" << order << "] }";
        std::ofstream(content / "levels/portals.json") << "{}";
        std::ofstream(content / "levels/MainLine_1_4.json") << level;
        scribe::WriteLevels(content, content / "out");
    }

    template <class F>
    static void ExpectRefusal(const char* file, const char* problem, F&& write) {
        try {
            write();
            ADD_FAILURE() << problem;
        } catch (const engine::DataError& refusal) {
            EXPECT_THAT(refusal.what(), testing::AllOf(testing::HasSubstr(file), testing::HasSubstr(problem)));
        }
    }
};

TEST_F(ScribeTest, RefusesWhatCannotBePlayed) {
    EXPECT_NO_THROW(Write());
    struct {
        const char *from, *to, *problem;
    } cases[] = {
        {"\"template\": 0", "\"template\": 7", "template: expected a number from 0 to 3, found 7"},
        {"\"template\": 0", "\"template\": 3", "template: 3 belongs to \"goal\": \"closing\""},
        {"\"length\": 8", "\"length\": 99999", "length: expected a number from 1 to 100"},
        {"\"initBall\": 10", "\"initBall\": 0", "initBall: expected a number from 1"},
        {"\"start\": 1", "\"start\": -3", "hp.start: expected a number from 0.1"},
        {"\"hpBase\": 1", "\"hpBase\": -1", "legend.a: expected a number from 0.1"},
        {".ss.ss.", ".ssass.", "rounds 1 to 4: expected 2 AddBallBrick, found 3"},
        {"\"initBall\"", "\"wanted\": { \"SlimeBrick\": 4 }, \"initBall\"", "wanted.SlimeBrick: 4 are wanted and 0 come"},
        {"\"initBall\"", "\"wanted\": { \"SurpriseBrick\": 27 }, \"initBall\"", "wanted.SurpriseBrick: 27 are wanted and 27 come"},
        {"\"initBall\"", "\"at\": { \"29\": { \"banner\": \"Lot\" } }, \"initBall\"", "at: expected a round from 1 to 28, found \"29\""},
        {"\"initBall\"", "\"at\": { \"3\": { \"banner\": \"Boss\" } }, \"initBall\"", "at: round 3: \"banner\": \"Boss\" needs a boss"},
        {"\"initBall\"", "\"barriers\": { \"ten\": 1 }, \"initBall\"", "barriers: expected a round from 1 to 28, found \"ten\""},
        {"\"initBall\"", "\"goal\": \"boss\", \"initBall\"", "goal: \"boss\" needs"},
        {"\"initBall\"", "\"dynamicHurt\": 20, \"initBall\"", "dynamicHurt: expected a number from 0 to 1, found 20"},
    };
    for (const auto& broken : cases) ExpectRefusal("levels/MainLine_1_4.json", broken.problem, [&] { Write(broken.from, broken.to); });
    ExpectRefusal("levels/order.json", "found \"MainLine_1_X\"", [&] { Write("", "", R"("MainLine_1_X")"); });
    ExpectRefusal("levels/order.json", "\"MainLine_1_4\" is listed twice", [&] { Write("", "", R"("MainLine_1_4", "MainLine_1_4")"); });
}

TEST_F(ScribeTest, TheThiefComesInBesideThePipe) {
    auto column = [this](const char* chapter) {
        Write("\"template\": 0", std::string("\"template\": ") + chapter);
        Vantorel::SubLevel::SubLevelLayoutConfig layout;
        std::string packed = tools::ReadWhole(content / "out/ConfigDatas/RuntimeLoad/Main/MainLine_1_4");
        engine::ReadJsonText(engine::Unpack(packed, "layout"), layout, engine::ReadRules::STRICT, "layout");
        return layout.victoryBricksRT.at(0).col;
    };
    EXPECT_EQ(column("0"), 5) << "the pipe hangs over the fourth column";
    EXPECT_EQ(column("1"), 4);
}

TEST_F(ScribeTest, ABuffDoesOneThing) {
    std::ofstream(content / "buffs.json")
        << R"({ "start": {}, "buffs": { "101 Two": { "icon": "two", "run": { "atk": 1 }, "hits": { "mul": 1 } } } })";
    ExpectRefusal("buffs.json", "buffs.101 Two: expected only one of the keys", [&] { scribe::WriteBuffs(content, content / "out"); });
}

}  // namespace
