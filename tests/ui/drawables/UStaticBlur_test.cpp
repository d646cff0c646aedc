#include "ui/drawables/UStaticBlur.h"

#include "engine/render/Graphics.h"
#include "support/ui/UiPictureTest.h"
#include "ui/core/PoolMgr.h"

using namespace Lumora;

namespace {

struct UStaticBlurTest : test::UiPictureTest {
    UStaticBlurTest() : UiPictureTest({256, 256}, {"Lumora/StaticBlur", "Lumora/Hidden/EfficientBlur"}) { TheCamera().clearColor = {0, 0, 1, 1}; }

    UWidget& Box(const std::string& color, const std::string& rect) {
        return MakeWidget(R"({ "layer": "UI", "rect": { )" + rect + R"( }, "components": { "USimpleRect": { "color": )" + color + " } } }");
    }
};

TEST_F(UStaticBlurTest, ABlurredPictureHoldsNothingOfItself) {
    Box("[0, 1, 0, 1]", R"("size": [256, 256])");
    UWidget& excluded = Box("[1, 0, 0, 1]", R"("size": [200, 200])");
    auto& blur = MakeWidget<UStaticBlur>(R"({ "layer": "UI", "active": false, "rect": { "size": [100, 100] }, "components": { "UStaticBlur": {
        "forceRenderWhite": true, "color": [1, 1, 1, 1], "mixValue": 0 } } })");
    blur.excludeList = {&excluded};
    Shot();
    blur.SetActive(true);
    EXPECT_EQ(At(0), GREEN);
    EXPECT_EQ(At(70), RED) << "there in the frame after";
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 1);

    blur.SetActive(false);
    blur.staticBlurDelay = 0.1f;
    blur.SetActive(true);
    EXPECT_EQ(At(0), RED) << "it hides nothing before its picture is taken";
    Run(0.2f);
    EXPECT_EQ(At(0), GREEN);

    blur.staticBlurDelay = 0;
    blur.SetBlurMode(EBlurMode::StaticScene);
    EXPECT_EQ(At(0), WHITE) << "off, it is its colour alone";
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
    blur.ActiveBlur();
    EXPECT_EQ(At(0), BLUE);

    blur.SetBlurMode(EBlurMode::DynamicScene);
    blur.ActiveBlur();
    TheCamera().clearColor = {1, 0, 0, 1};
    Shot();
    EXPECT_EQ(At(0), RED) << "it follows the game";
    EXPECT_EQ(TheCamera().Commands().size(), 1u);
    blur.SetActive(false);
    EXPECT_TRUE(TheCamera().Commands().empty());
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
}

TEST_F(UStaticBlurTest, ItShowsTheWholeScreenAfterTheWindowHasChangedItsShape) {
    Box("[0, 1, 0, 1]", R"("anchorMin": [0, 0], "anchorMax": [1, 1])");
    MakeWidget(R"({ "layer": "UI", "rect": "fill", "components": { "UStaticBlur": { "forceRenderWhite": true, "mixValue": 0 } } })");
    Step(2);
    TheEngine().ResizeWindow({256, 128});
    Step(3);
    EXPECT_EQ(At(120), GREEN);
}

TEST_F(UStaticBlurTest, APanelBorrowsTheSharedLayer) {
    Box("[0, 1, 0, 1]", R"("size": [256, 256])");
    Shot();
    ScreenMgr::AddScreenBlur({1, 0, 0, 1}, true, &Root());
    ScreenMgr::RemoveScreenBlur();  // before a frame has shown it
    Shot();
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
    ScreenMgr::AddScreenBlur({1, 0, 0, 0}, true, &Root());
    EXPECT_EQ(At(0), GREEN);
    ScreenMgr::AddScreenBlur({1, 0, 0, 1}, true, &Root());
    EXPECT_EQ(At(0), RED) << "the tint's opacity is its share";
    ScreenMgr::RemoveScreenBlur();
    EXPECT_EQ(At(0), GREEN);
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
    PoolMgr::Clear();
    EXPECT_FALSE(ScreenMgr::enabledBlur);
}

}  // namespace
