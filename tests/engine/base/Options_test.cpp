#include "engine/base/Options.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct OptionsTest : testing::Test {
    int frames = -1;
    bool isLoud = false;
    std::string script;
    std::vector<std::string> names;

    std::optional<int> Read(std::vector<const char*> given) {
        Options options("player", "Plays.");
        options.Add("--frames N", frames, "ends after so many frames");
        options.Add("--loud", isLoud, "sings");
        options.Add("<script>", script, "what to play");
        options.Add("[name...]", names, "who plays");
        given.insert(given.begin(), "player");
        return options.Read(static_cast<int>(given.size()), given.data());
    }
};

TEST_F(OptionsTest, TakesWhatIsListedInAnyOrder) {
    EXPECT_EQ(Read({"song", "--frames", "-7", "ann", "--loud", "bob"}), std::nullopt);
    EXPECT_EQ(frames, -7);
    EXPECT_TRUE(isLoud);
    EXPECT_EQ(script, "song");
    EXPECT_EQ(names, (std::vector<std::string>{"ann", "bob"}));
}

TEST_F(OptionsTest, NamesWhatIsWrongAndEndsWithTwo) {
    struct {
        std::vector<const char*> given;
        const char* problem;
    } cases[] = {{{"song", "--lod"}, "unknown option --lod"},
                 {{"song", "--frames"}, "--frames needs a value"},
                 {{"song", "--frames", "--loud"}, "--frames needs a value"},
                 {{"song", "--frames", "3x"}, "--frames N: expected a whole number, not \"3x\""},
                 {{"--loud"}, "the argument <script> is missing"}};
    for (const auto& c : cases) {
        testing::internal::CaptureStderr();
        EXPECT_EQ(Read(c.given), 2);
        EXPECT_TRUE(testing::internal::GetCapturedStderr().starts_with(std::string("player: ") + c.problem)) << c.problem;
    }
}

TEST_F(OptionsTest, HelpListsEverythingWhateverElseIsSaid) {
    testing::internal::CaptureStdout();
    EXPECT_EQ(Read({"--nonsense", "--help"}), 0);
    std::string shown = testing::internal::GetCapturedStdout();
    for (const char* part : {"player <script> [name...]", "--frames N  ends after", "--loud      sings", "--help"})
        EXPECT_NE(shown.find(part), std::string::npos) << shown;
}

}  // namespace
