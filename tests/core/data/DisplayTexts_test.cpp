#include "core/data/DisplayTexts.h"

#include "engine/system/Files.h"
#include "support/EngineTest.h"

using namespace Vantorel;

namespace {
using DisplayTexts = test::EngineTest;
}

TEST_F(DisplayTexts, NumbersFillTheirGaps) {
    engine::SetFileText(engine::FileRoot::Content, "texts/en.json", R"({ "RAIN": "{0} of {1} drops{2}" })");
    IconText rain{{.DetailKey = "RAIN"}, {{0.055f, FormatInfo::Type::Percent}, {3, FormatInfo::Type::Const}}};
    EXPECT_EQ(rain.Detail(), "5.5% of 3 drops");
    EXPECT_EQ(rain.RichDetail(), "<color=lime>5.5%</color> of <color=lime>3</color> drops");
    rain.formats.resize(7);
    EXPECT_EQ(rain.Detail(), "5.5% of 3 drops0") << "more than five are left out";
}
