// The camera's post-processing passes: how they change the picture, in which order they run, and that they release their textures.

#include "battle/combat/CameraPasses.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "support/engine/GraphicsTest.h"

using namespace Vantorel;
using engine::Color, engine::Layer;

namespace {
class CameraPasses : public test::GraphicsTest {
protected:
    CameraPasses() {
        for (SideCameraRender* side : {&SideCamera(Layer::Character, -2), &SideCamera(Layer::Effect, -1)}) {
            side->hasBloom = side->layer == Layer::Effect;
            side->OnCreated();
            side->GetObject().SetActive(false);
            (side->hasBloom ? passes_.effectCamera : passes_.characterCamera) = side;
        }
        Paint({1, 0, 0, 1}, {0, 0}, 20, Layer::Default);
        Paint({0, 0, 1, 1}, {3, 0}, 2, Layer::Character);
        Paint({0, 1, 0, 1}, {-3, 0}, 1, Layer::Effect);
    }
    SideCameraRender& SideCamera(Layer layer, float depth) {
        engine::Object& object = engine::MakeObject("Side");
        auto& camera = object.Add<engine::Camera>();
        camera.size = TheCamera().size;
        camera.depth = depth;
        object.GetTransform().SetPosition(TheCamera().GetTransform().Position());
        auto& side = object.Add<SideCameraRender>();
        side.layer = layer;
        return side;
    }
    static void Paint(Color color, engine::Vector2 place, float size, Layer layer) {
        engine::Object& object = engine::MakeObject("Patch");
        object.GetTransform().SetPosition(place);
        object.GetTransform().SetLocalScale({size, size, 1});
        object.SetLayer(layer);
        auto& patch = object.Add<engine::SpriteRenderer>();
        patch.sprite = &engine::RenderSystem::Get().WhiteSprite();
        patch.color = color;
        patch.order = layer == Layer::Default ? 0 : 1;
    }
    MainCameraRender& passes_ = TheCamera().GetObject().Add<MainCameraRender>();
};
}  // namespace

TEST_F(CameraPasses, RunInTheirOrderAndGiveEveryTextureBack) {
    using enum PostProcessEnum;
    passes_.bscParameters.brightness = 0.5f;
    passes_.tvFlashParameters.tvFlash = 1;
    auto red = [this] { return PixelAt({0, 3}); };
    EXPECT_EQ(red(), (Color::Bytes{255, 0, 0, 255}));
    passes_.postProcessList = {Grey};
    EXPECT_NEAR(red().g, 76, 2);
    passes_.postProcessList = {Grey, BSC};
    EXPECT_NEAR(red().g, 38, 2);
    passes_.postProcessList = {Grey, BSC, BSC};
    EXPECT_NEAR(red().g, 19, 2) << "twice in the list runs twice";
    passes_.postProcessList = {TVFlash, BSC};
    EXPECT_NEAR(red().b, 122, 2);

    passes_.SingleCameraRender(false);
    passes_.postProcessList = {Grey};
    EXPECT_NEAR(red().g, 76, 2);
    EXPECT_EQ(PixelAt({3, 0}).b, 255) << "the character keeps its colours";
    EXPECT_GT(PixelAt({-3, 0}).g, 200) << "effects shine";
    EXPECT_GT(PixelAt({-3.7f, 0}).g, 80) << "and over their edges";

    int kept = engine::Graphics::TemporariesInUse();
    Step(1000);
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), kept);
    passes_.SingleCameraRender(true);
    Step();
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
}

TEST_F(CameraPasses, AnyCameraCanHaveThem) {
    auto& passes = TheCamera().GetObject().Add<PostRender>();
    EXPECT_FALSE(passes.HasWork());
    passes.postProcessList = {PostProcessEnum::Grey};
    EXPECT_NEAR(PixelAt({0, 3}).g, 76, 2);
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
}

TEST_F(CameraPasses, TheViewOpensAndIsLeftAlone) {
    passes_.covParameters.speed = 1.5f;
    passes_.Add(PostProcessEnum::Cov);
    Run(0.7f);
    EXPECT_LT(PixelAt({0, 0}).r, 5);
    Run(0.4f);
    EXPECT_EQ(PixelAt({0, 0}).r, 255);
    EXPECT_LT(PixelAt({4.8f, 4.8f}).r, 60);
    Run(0.6f);
    EXPECT_EQ(PixelAt({4.8f, 4.8f}).r, 255);
    EXPECT_FALSE(passes_.HasWork());
}

TEST_F(CameraPasses, HolesCloseAndOpen) {
    using enum PostProcessEnum;
    passes_.oneLevelEndParameters = {.oleRadius = 1.2f};
    passes_.Add(OneLevelEnd);
    Run(1);
    EXPECT_EQ(passes_.oneLevelEndParameters.oleRadius, 0);
    EXPECT_LT(PixelAt({1, 1}).r, 60);
    passes_.Remove(OneLevelEnd);
    passes_.twoLevelEndParameters = {.tleRadius = 0, .speed = -1.5f};
    passes_.Add(TwoLevelEnd);
    Run(4);
    EXPECT_EQ(passes_.twoLevelEndParameters.tleRadius, 5);
    EXPECT_EQ(PixelAt({4.8f, 4.8f}).r, 255);
}

TEST_F(CameraPasses, InsideTheConsoleEverythingStaysInItsPlace) {
    passes_.switchWorldParameters = {.s_Ratio = 0.25f, .s_CircleSize = 2};  // as inside the console: the circle covers the whole view
    passes_.Add(PostProcessEnum::SwitchWorld);
    constexpr float EDGE = 4, STEP = 0.1f, BETWEEN_WIRES = 0.3f;  // the blue patch ends at `EDGE`
    EXPECT_LT(PixelAt({EDGE - STEP, BETWEEN_WIRES}).g, 70);
    EXPECT_GT(PixelAt({EDGE + STEP, BETWEEN_WIRES}).g, 70) << "balls, which are drawn over the picture, would bounce beside the bricks";
}
