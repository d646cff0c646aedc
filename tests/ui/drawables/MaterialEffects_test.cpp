// Effects that shaders draw: round corners and blur.
#include "support/engine/Fonts.h"
#include "support/ui/UiPictureTest.h"
#include "ui/drawables/UBlurEffect.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/URawImage.h"
#include "ui/drawables/URound.h"

using namespace Lumora;

namespace {

struct MaterialEffectsTest : test::UiPictureTest {
    MaterialEffectsTest() : UiPictureTest({256, 256}, {"Lumora/Round", "Lumora/Blur", "Lumora/Grayed"}) {}
};

TEST_F(MaterialEffectsTest, CornersAreRoundAndFramesHollow) {
    auto& image = MakeWidget<UImage>(R"({ "rect": { "size": [200, 100] }, "components": { "UImage": {}, "URound": { "round": [40, 0, 0, 0] } } })");
    URound& round = *image.GetObject().Get<URound>();
    auto corners = [&] {
        std::string seen;
        for (auto [x, y] : {std::pair(-96, 46), {95, 46}, {95, -46}, {-96, -46}, {0, 0}}) seen += At(x, y) == WHITE ? '1' : '0';
        return seen;
    };
    EXPECT_EQ(corners(), "01111");
    round.SetRound({0, 0, 40, -5});
    EXPECT_EQ(corners(), "11011");
    round.SetAutoRound(true);
    EXPECT_EQ(corners(), "00001");
    EXPECT_EQ(At(-99, 0), WHITE) << "half the shorter side";
    image.SetGrayed(true);
    EXPECT_EQ(At(-96, 46), BLACK) << "also in grey";
    image.SetGrayed(false);
    round.SetBorderWidth(10);
    EXPECT_EQ(At(-95, 0), WHITE);
    EXPECT_EQ(At(-85, 0), BLACK);
    EXPECT_EQ(At(0, 0), BLACK);

    round.SetBorderWidth(0);
    EXPECT_EQ(At(102, 0), BLACK);
    round.SetFallOffDistance(40);
    EXPECT_EQ(At(98, 0), WHITE) << "the soft edge lies outside";
    EXPECT_NEAR(At(110, 0).r, 128, 10);
    round.SetEnabled(false);
    EXPECT_EQ(corners(), "11111");
}

TEST_F(MaterialEffectsTest, TheCornersOfWhatIsShownAreRound) {
    auto& image = MakeWidget<URawImage>(R"({ "rect": { "size": [200, 100] }, "components": {
        "URawImage": { "forceRenderWhite": true, "uvRect": [0, 0, 0.5, 0.5] }, "URound": { "autoRound": true } } })");
    for (auto [x, y] : {std::pair(-96, 46), {95, 46}, {95, -46}, {-96, -46}}) EXPECT_EQ(At(x, y), BLACK) << x << ", " << y;
    image.SetPreserveAspect(true);  // the white texture is a square, which becomes a circle
    EXPECT_EQ(At(0, 46), WHITE);
    EXPECT_EQ(At(46, 0), WHITE);
    EXPECT_EQ(At(38, 38), BLACK);
}

TEST_F(MaterialEffectsTest, RadiiShrinkTogetherUntilTheyFit) {
    auto& round = *MakeWidget(R"({ "rect": { "size": [100, 50] }, "components": { "UImage": {}, "URound": { "round": [40, 40, 40, 40] } } })")
                       .GetObject()
                       .Get<URound>();
    VertexHelper mesh;
    mesh.AddVert({0, 0}, {}, {});
    round.ModifyMesh(mesh);
    EXPECT_EQ(mesh.GetUIVertex(0).uv2, (engine::Vector4{25, 25, 25, 25}));
}

TEST_F(MaterialEffectsTest, ABlurSpreadsLettersBeyondTheirEdges) {
    test::AddFonts();
    engine::Object& text = Make(R"({ "layer": "UI", "rect": { "size": [256, 200] }, "components": { "UText": { "text": "IN",
        "fontData": { "font": "display", "fontSize": 100, "alignment": "MiddleCenter" } } } })",
                                &Root());
    auto light = [&] {
        double sum = 0;
        const engine::Image shot = Shot();
        for (size_t i = 0; i < shot.pixels.size(); i += 4) sum += shot.pixels[i];
        return sum;
    };
    const double plain = light();
    EXPECT_GT(plain, 100'000);
    text.Add<UBlurEffect>().SetBlurSize(12);
    EXPECT_NEAR(light(), plain, plain / 50) << "no part of the blur is cut off";
}

TEST_F(MaterialEffectsTest, NothingShinesInFromBesideABlurredPicture) {
    // One texture with a sprite, half red and half green, between two blue neighbours.
    engine::Image pixels(64, 16);
    for (int x = 0; x < 64; ++x)
        for (int y = 0; y < 16; ++y) {
            engine::Color::Bytes color = x < 16 || x >= 48 ? BLUE : x < 32 ? RED : GREEN;
            std::copy_n(&color.r, 4, pixels.At(x, y));
        }
    engine::Texture texture(pixels);
    engine::Sprite sprite(&texture, {"middle", 0, {16, 0, 32, 16}});
    auto& image = MakeWidget<UImage>(R"({ "rect": { "size": [64, 32] }, "components": { "UImage": {}, "UBlurEffect": { "blurSize": 8 } } })");
    image.SetSprite(&sprite);
    EXPECT_EQ(At(-31), RED);
    EXPECT_EQ(At(30), GREEN);
    engine::Color::Bytes middle = At(0);
    EXPECT_NEAR(middle.r, 128, 20);
    EXPECT_NEAR(middle.g, 128, 20);
    image.SetSprite(nullptr);
}

}  // namespace
