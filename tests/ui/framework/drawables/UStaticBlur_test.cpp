#include "ui/framework/drawables/UStaticBlur.h"

#include "engine/base/Statics.h"
#include "engine/render/Graphics.h"
#include "support/GraphicsTest.h"
#include "support/ui/UiStage.h"
#include "ui/framework/core/PoolMgr.h"

using namespace Lumora;

namespace {

struct UStaticBlurTest : test::GraphicsTest {
    UStaticBlurTest() : GraphicsTest({256, 256}, 100), config(std::make_unique<UIConfig>()) {
        config->standardResolution = {256, 256};
        config->orthographic = true;
        config->defaultShaders = {engine::Shader::Find("Lumora/StaticBlur"), engine::Shader::Find("Lumora/Hidden/EfficientBlur")};
        root = &test::SetUpInterface(config.get());
        TheCamera().clearColor = {0, 0, 1, 1};
    }
    ~UStaticBlurTest() override {
        EndEngine();
        engine::ResetStatics();
    }
    UWidget& Box(const std::string& color, const std::string& rect) {
        return *Make(R"({ "layer": "UI", "rect": { )" + rect + R"( }, "components": { "USimpleRect": { "color": )" + color + " } } }", root).Get<UWidget>();
    }
    engine::Color::Bytes At(int x) {
        const uint8_t* pixel = Shot().At(128 + x, 128);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    static constexpr engine::Color::Bytes RED{255, 0, 0, 255}, GREEN{0, 255, 0, 255}, BLUE{0, 0, 255, 255};

    std::unique_ptr<UIConfig> config;
    engine::Object* root;
};

TEST_F(UStaticBlurTest, ABlurredPictureHoldsNothingOfItself) {
    Box("[0, 1, 0, 1]", R"("size": [256, 256])");
    UWidget& excluded = Box("[1, 0, 0, 1]", R"("size": [200, 200])");
    auto& blur = *Make(R"({ "layer": "UI", "active": false, "rect": { "size": [100, 100] }, "components": { "UStaticBlur": {
        "forceRenderWhite": true, "color": [1, 1, 1, 1], "mixValue": 0 } } })", root).Get<UStaticBlur>();
    blur.excludeList = {&excluded};
    Shot();
    blur.SetActive(true);
    EXPECT_EQ(At(0), GREEN);
    EXPECT_EQ(At(70), RED) << "there in the frame after";
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 1);

    blur.SetBlurMode(EBlurMode::StaticScene);
    EXPECT_EQ(At(0), (engine::Color::Bytes{255, 255, 255, 255})) << "off, it is its colour alone";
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

TEST_F(UStaticBlurTest, APanelBorrowsTheSharedLayer) {
    Box("[0, 1, 0, 1]", R"("size": [256, 256])");
    Shot();
    ScreenMgr::AddScreenBlur({1, 0, 0, 0}, true, root);
    EXPECT_EQ(At(0), GREEN);
    ScreenMgr::AddScreenBlur({1, 0, 0, 1}, true, root);
    EXPECT_EQ(At(0), RED) << "the tint's opacity is its share";
    ScreenMgr::RemoveScreenBlur();
    EXPECT_EQ(At(0), GREEN);
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
    PoolMgr::Clear();
    EXPECT_FALSE(ScreenMgr::enabledBlur);
}

}  // namespace
