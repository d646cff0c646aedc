#include "engine/base/Regex.h"

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct RegexTest : test::EngineTest {};

TEST_F(RegexTest, FindsGroupsFromAPlaceOn) {
    Regex pattern(u"M\\((\\S+?)\\)(.+?)#M");
    std::u16string text = u"#M(a)x#M #M(b)y\nz#M";
    RegexMatch match;
    ASSERT_TRUE(pattern.Find(text, match, 2));
    EXPECT_EQ(match.Start(), 10u);
    EXPECT_EQ(match.Text(text, 1), u"b");
    EXPECT_EQ(match.Text(text, 2), u"y\nz");  // a dot matches line breaks, too
    EXPECT_TRUE(pattern.MatchAt(text, 1, match));
    EXPECT_FALSE(pattern.MatchAt(text, 2, match));
    EXPECT_FALSE(pattern.Find(text, match, 100));
    EXPECT_TRUE(Regex(u"a\\sb").Find(u"a\u00A0b", match));
}

TEST_F(RegexTest, ReplacesEveryMatch) {
    EXPECT_EQ(Regex(u"(\\w)=(\\w)").Replace(u"a=b, c=d.", u"$2-$1 $$ $7"), u"b-a $ $7, d-c $ $7.");
    EXPECT_EQ(Regex(u"x*").Replace(u"axb", u"-"), u"-a--b-");
    EXPECT_EQ(Regex(u"q").Replace(u"", u"-"), u"");
}

TEST_F(RegexTest, ABrokenPatternMatchesNothing) {
    ExpectLog("is invalid");
    Regex broken(u"(a");
    RegexMatch match;
    EXPECT_FALSE(broken.Find(u"(a", match));
    EXPECT_EQ(broken.Replace(u"(a", u"b"), u"(a");
}

}  // namespace
