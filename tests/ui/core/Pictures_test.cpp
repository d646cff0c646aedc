// What the core draws by itself: pictures of the screen, and the pages of the dynamic atlas.
#include "engine/base/Statics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "support/engine/GraphicsTest.h"
#include "ui/core/DynamicAtlasMgr.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"

namespace Lumora {
namespace {

using engine::Color, engine::Image, engine::RenderTexture, engine::Texture;

class PicturesTest : public test::GraphicsTest {
protected:
    PicturesTest() : GraphicsTest({128, 256}, 16) {
        for (const char* shader : {MaterialLibrary::M_DRAW, MaterialLibrary::M_EFFICIENT_BLUR})
            config.defaultShaders.push_back(engine::Shader::Find(shader));
        UIConfig::SetConfig(&config);
    }
    ~PicturesTest() override { engine::ResetStatics(); }

    /// Returns the colour at a place. x and y are shares of the width and the height, from the lower left corner.
    static Color::Bytes At(const Image& image, float x, float y) {
        auto column = static_cast<size_t>(x * static_cast<float>(image.width)), row = static_cast<size_t>((1 - y) * static_cast<float>(image.height));
        const uint8_t* pixel = &image.pixels[(row * static_cast<size_t>(image.width) + column) * 4];
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    static Image Plain(int width, int height, Color::Bytes left, Color::Bytes right) {
        Image image(width, height);
        for (int i = 0; i < width * height; ++i) {
            Color::Bytes color = i % width < width / 2 ? left : right;
            std::copy_n(&color.r, 4, &image.pixels[static_cast<size_t>(i) * 4]);
        }
        return image;
    }
    UIConfig config;
};

constexpr Color::Bytes RED{255, 0, 0, 255}, BLUE{0, 0, 255, 255};

TEST_F(PicturesTest, EveryPictureOfTheScreenIsTheRightWayUp) {
    auto& top = engine::MakeObject("Top").Add<engine::SpriteRenderer>();
    top.sprite = &engine::Sprite::White();
    top.color = {1, 0, 0, 1};
    top.GetTransform().SetPosition({0, 4});
    top.GetTransform().SetLocalScale({8, 8, 1});
    TheCamera().clearColor = {0, 0, 1, 1};

    auto commands = std::make_shared<engine::CommandList>();
    // Only a little blur, because more would mix the colours of the whole screen, which is small.
    RenderTexture* live = ScreenMgr::SetDynamicBlurBuffer(*commands, &TheCamera(), {0, 1, 1});
    TheCamera().AddCommands(commands);
    Shot();
    std::pair<const char*, RenderTexture*> pictures[] = {{"plain", ScreenMgr::GetScreenShot(&TheCamera(), nullptr, 0, 1)},
                                                         {"blurred",
                                                          ScreenMgr::GetStaticScreenBlur(&TheCamera(), nullptr, config.staticBlurSetting, 0)},
                                                         {"blurred live", live}};
    for (auto [name, picture] : pictures) {
        Image image = picture->Read();
        Color::Bytes above = At(image, 0.5f, 0.95f), below = At(image, 0.5f, 0.05f);
        EXPECT_GT(above.r, 200) << name;
        EXPECT_LT(above.b, 60) << name;
        EXPECT_GT(below.b, 200) << name;
        engine::Graphics::GiveBack(*picture);
    }
    EXPECT_EQ(PixelAt({0, 4}), RED) << "the screen is the target again";
    EXPECT_FALSE(ScreenMgr::GetScreenShot(nullptr, nullptr, 0, 0));
}

TEST_F(PicturesTest, TheAtlasHoldsTheSpritesOwnPartOfItsTexture) {
    Texture source(Plain(200, 50, RED, BLUE));
    engine::Sprite right(&source, {.name = "right", .rect = {100, 0, 100, 50}});
    FSpriteInfo info, again;
    engine::Ref<Texture> page = DynamicAtlasMgr::TryAddToDynamicAtlas(1, 7, right, info);
    ASSERT_TRUE(page);
    EXPECT_EQ(info.outerUV, engine::Vector4(1 / 512.0f, 1 / 512.0f, 99 / 512.0f, 49 / 512.0f));
    Image image = static_cast<RenderTexture&>(*page).Read();
    EXPECT_EQ(At(image, 3 / 512.0f, 25 / 512.0f), BLUE);
    EXPECT_EQ(At(image, 97 / 512.0f, 25 / 512.0f), BLUE);
    EXPECT_EQ(At(image, 102 / 512.0f, 25 / 512.0f).a, 0);

    EXPECT_EQ(DynamicAtlasMgr::TryAddToDynamicAtlas(1, 7, right, again), page.Get());
    EXPECT_EQ(again.outerUV, info.outerUV);
    EXPECT_TRUE(DynamicAtlasMgr::RemoveFromDynamicAtlas(info));
    EXPECT_FALSE(DynamicAtlasMgr::RemoveFromDynamicAtlas(info));
    EXPECT_TRUE(page) << "one still shows it";
    DynamicAtlasMgr::RemoveFromDynamicAtlas(again);
    EXPECT_FALSE(page);

    Texture wide(Plain(300, 10, RED, RED));
    EXPECT_FALSE(DynamicAtlasMgr::TryAddToDynamicAtlas(1, 8, engine::Sprite(&wide, {.rect = {0, 0, 257, 10}}), info));
    EXPECT_TRUE(DynamicAtlasMgr::TryAddToDynamicAtlas(1, 8, engine::Sprite(&wide, {.rect = {0, 0, 256, 10}}), info));
    EXPECT_FALSE(DynamicAtlasMgr::TryAddToDynamicAtlas(1, 9, engine::Sprite(&wide, {.rect = {0, 0, 2, 10}}), info)) << "its copy would be empty";
}

}  // namespace
}  // namespace Lumora
