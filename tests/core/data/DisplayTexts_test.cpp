#include "core/data/DisplayTexts.h"

#include "core/Language.h"
#include "engine/base/Statics.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace Vantorel;

namespace {

class DisplayTexts : public test::EngineTest {
protected:
    ~DisplayTexts() override { engine::ResetStatics(); }
};

}  // namespace

TEST_F(DisplayTexts, NumbersFillTheirGaps) {
    engine::SetFileText(engine::FileRoot::Content, "texts/en.json", R"({ "RAIN": "{0} of {1} drops{2}", "number_signs": ".," })");
    IconText rain{{.DetailKey = "RAIN"}, {{0.055f, FormatInfo::Type::Percent}, {3, FormatInfo::Type::Const}}};
    EXPECT_EQ(rain.Detail(), "5.5% of 3 drops");
    EXPECT_EQ(rain.RichDetail(), "<color=lime>5.5%</color> of <color=lime>3</color> drops");
    rain.formats.resize(7);
    EXPECT_EQ(rain.Detail(), "5.5% of 3 drops0") << "more than five are left out";
}

TEST_F(DisplayTexts, NumbersAreWrittenAsTheLanguageWritesThem) {
    engine::SetFileText(engine::FileRoot::Content, "texts/en.json", R"({ "number_signs": ".," })");
    engine::SetFileText(engine::FileRoot::Content, "texts/fr.json", R"({ "number_signs": ",\u00A0" })");
    auto written = [] {
        return ShortNumber(9999) + " " + ShortNumber(12345) + " " + ShortNumber(1234600000.0f) + " " +
               FormatInfo{0.25f, FormatInfo::Type::Const}.ToString();
    };
    EXPECT_EQ(written(), "9999 12.3K 1,234.6M 0.25");
    ASSERT_TRUE(Language::Texts().Select("fr"));
    EXPECT_EQ(written(), "9999 12,3K 1\u00A0234,6M 0,25");
}
