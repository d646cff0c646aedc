#include "ui/core/FText.h"

#include <gtest/gtest.h>

#include "ui/core/Utils.h"

namespace Lumora {
namespace {

TEST(FText, NumbersAreThoseThatTemplatesStore) {
    EXPECT_EQ(FText("abc").TextHash(), 721197021);
    EXPECT_NE(FText("abd"), FText("abc"));
    EXPECT_EQ(FText(""), FText());
    EXPECT_EQ(FText().TextHash(), 0);
    // The hash begins with the length of the text in UTF-16 units, and mixes in each unit. An emoji has two of them.
    uint32_t expected = 2;
    for (uint32_t unit : {0xD83Du, 0xDE00u}) expected = (expected ^ unit) * 16777619u;
    EXPECT_EQ(FText("😀").TextHash(), static_cast<int32_t>(expected));
}

TEST(FText, RemembersWhatItWasMadeOf) {
    EXPECT_EQ(FText("Schlüssel").Text(), "Schlüssel");
    EXPECT_EQ(FTextPool::GetStoredText(12345), "");
}

TEST(Utils, TextsFitForNames) {
    for (const char* valid : {"button_2", "it's", "a/b\\c{d}|e", "按下"}) EXPECT_TRUE(Utils::IsTextValid(valid)) << valid;
    for (const char* invalid : {"", "NONE", "two words", "a,b", "价￥", "“quoted”", "a·b"}) EXPECT_FALSE(Utils::IsTextValid(invalid)) << invalid;
}

TEST(Utils, ColoursGoToHueAndBack) {
    EXPECT_EQ(Utils::HSVtoRGB(1, 1, 1), (engine::Color{1, 0, 0, 1}));
    EXPECT_EQ(Utils::RGBtoHSV(0, 0, 0), (engine::Color{0, 0, 0, 1}));
    for (const engine::Color& color : {engine::Color{0.2f, 0.8f, 0.4f, 1}, engine::Color{0.9f, 0.1f, 0.5f, 1}, engine::Color{0.3f, 0.3f, 0.3f, 1}}) {
        engine::Color hsv = Utils::RGBtoHSV(color.r, color.g, color.b);
        EXPECT_TRUE(Utils::Compare(Utils::HSVtoRGB(hsv.r, hsv.g, hsv.b), color)) << color.ToText();
    }
    EXPECT_TRUE(Utils::Compare(engine::Color{0, 0, 0, 0}, engine::Color{0, 0, 0, 1})) << "opacity does not count";
}

}  // namespace
}  // namespace Lumora
