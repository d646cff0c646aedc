#include "engine/render/Backdrop.h"
#include "engine/render/Graphics.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/PicturePage.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/SpriteBreaker.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;
using Bytes = Color::Bytes;

namespace {

constexpr Bytes RED{255, 0, 0, 255}, GREEN{0, 255, 0, 255}, BLUE{0, 0, 255, 255}, BLACK{0, 0, 0, 255};

struct RenderTest : test::GraphicsTest {
    SpriteRenderer& Box(Bytes color, Vector3 place, Vector2 size = {2, 2}) {
        Object& object = MakeObject("box");
        object.GetTransform().SetLocalPosition(place);
        object.GetTransform().SetLocalScale({size.x, size.y, 1});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = &Sprite::White();
        auto part = [](uint8_t value) { return static_cast<float>(value) / 255; };
        renderer.color = {part(color.r), part(color.g), part(color.b), part(color.a)};
        return renderer;
    }
};

TEST_F(RenderTest, SortsByLayerOrderQueueDepthAndTree) {
    SpriteRenderer &red = Box(RED, {0, 0}), &green = Box(GREEN, {0, 0}), &blue = Box(BLUE, {0, 0});
    EXPECT_EQ(PixelAt({0, 0}), BLUE) << "the last in the tree";
    blue.GetObject().MoveToFirst();
    EXPECT_EQ(PixelAt({0, 0}), GREEN);
    red.GetTransform().SetPosition({0, 0, -1});
    EXPECT_EQ(PixelAt({0, 0}), RED) << "the nearest";
    green.GetMaterial().queue = 3001;
    EXPECT_EQ(PixelAt({0, 0}), GREEN);
    blue.order = 1;
    EXPECT_EQ(PixelAt({0, 0}), BLUE);
    red.sortingLayer = SortingLayer::Bricks;
    EXPECT_EQ(PixelAt({0, 0}), RED);
    red.GetObject().SetLayer(Layer::UI);
    TheCamera().cullingMask = ~(1u << static_cast<int>(Layer::UI));
    EXPECT_EQ(PixelAt({0, 0}), BLUE);
    EXPECT_EQ(PixelAt({3, 3}), BLACK);
}

TEST_F(RenderTest, NeighboursWithTheSameLookShareADraw) {
    for (int i = 0; i < 50; ++i) Box(RED, {static_cast<float>(i % 7), 0});
    Shot();
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), 1);
    SpriteRenderer& box = Box(RED, {0, 0});
    box.GetMaterial().Set("_Flash", Vector4{1, 1, 1, 1});
    box.GetMaterial().SetKeyword("FLASH", true);
    EXPECT_EQ(PixelAt({0, 0}), (Bytes{255, 255, 255, 255}));
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), 2);
    Material plain(nullptr);
    box.material = &plain;
    EXPECT_EQ(PixelAt({0, 0}), RED) << "a new material ends the private copy of the old one";
}

TEST_F(RenderTest, SlicedSpritesKeepTheirBorder) {
    Image image(4, 4);
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 4; ++x) {
            bool isEdge = x == 0 || y == 0 || x == 3 || y == 3;
            uint8_t* pixel = image.At(x, y);
            pixel[isEdge ? 0 : 1] = 255;
            pixel[3] = 255;
        }
    image.At(0, 0)[2] = 255;  // marks the upper left corner
    Texture texture(image, {.isSmooth = false});
    Sprite sprite(&texture, {"frame", 0, {0, 0, 4, 4}, {}, {0.5f, 0.5f}, {1, 1, 1, 1}, 1});
    SpriteRenderer& frame = Box({255, 255, 255, 255}, {0, 0}, {1, 1});
    frame.sprite = &sprite;
    frame.drawMode = SpriteDrawMode::Sliced;
    frame.size = {8, 8};
    EXPECT_EQ(PixelAt({-3.5f, 0}), RED);
    EXPECT_EQ(PixelAt({-2.5f, 0}), GREEN);
    EXPECT_EQ(PixelAt({0, 0}), GREEN);
    EXPECT_EQ(PixelAt({-3.5f, 3.5f}), (Bytes{255, 0, 255, 255}));
    frame.flipX = true;
    EXPECT_EQ(PixelAt({3.5f, 3.5f}), (Bytes{255, 0, 255, 255}));
    frame.drawMode = SpriteDrawMode::Simple;
    EXPECT_EQ(PixelAt({1.5f, 1.5f}), (Bytes{255, 0, 255, 255}));
    frame.sprite = nullptr;
}

TEST_F(RenderTest, APageOfTheContentIsReadWhenItIsFirstNeeded) {
    auto plain = [](int size, size_t channel) {
        Image image(size, size);
        for (size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = i % 4 == channel || i % 4 == 3 ? 255 : 0;
        return image;
    };
    const std::string file = PackPage(plain(2, 0));
    SetFileText(FileRoot::Content, "atlas.page", file);
    SpriteRenderer& box = Box({255, 255, 255, 255}, {0, 0});
    Texture page({2, 2}, "atlas.page");
    Sprite sprite(&page, {"page", 0, {0, 0, 2, 2}, {}, {0.5f, 0.5f}, {}, 1});
    EXPECT_FALSE(page.IsRead());
    box.sprite = &sprite;
    EXPECT_EQ(PixelAt({0.5f, 0.5f}), RED);
    EXPECT_TRUE(page.IsRead());

    Texture shared({2, 2}, "atlas.page");  // a page that is written to before it is read, as fonts do with their glyphs
    shared.Write({0, 0}, plain(1, 1));
    Sprite written(&shared, {"shared", 0, {0, 0, 2, 2}, {}, {0.5f, 0.5f}, {}, 1});
    box.sprite = &written;
    EXPECT_EQ(PixelAt({-1.5f, 1.5f}), GREEN);
    EXPECT_EQ(PixelAt({1.5f, -1.5f}), RED) << "what was written hides no more than its place";
    box.sprite = nullptr;

    SetFileText(FileRoot::Content, "torn.page", file.substr(0, 20));
    auto* torn = Load<Texture>("torn");
    ASSERT_TRUE(torn);
    ExpectLog("torn.page is missing or broken");
    static_cast<void>(torn->Handle());
    ForgetFileTexts();
}

TEST_F(RenderTest, APageLooksLikeThePictureThatWasPacked) {
    Image picture(3, 200);  // high enough to be packed in several strips
    for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = static_cast<uint8_t>(i * 7 + i / 256);
    SetFileText(FileRoot::Content, "tall.page", PackPage(picture));
    EXPECT_EQ(ReadPageSize("tall.page"), (Vector2Int{3, 200}));
    std::vector<uint8_t> read;
    ASSERT_TRUE(ReadPage("tall.page", [&](int bottom, int rows, const uint8_t* pixels) {
        EXPECT_EQ(read.size(), static_cast<size_t>(bottom) * 12);
        read.insert(read.end(), pixels, pixels + rows * 12);
    }));
    TurnForDevice(picture);
    EXPECT_EQ(read, picture.pixels);
    ForgetFileTexts();
}

TEST_F(RenderTest, CamerasConvertPlacesBothWays) {
    Camera& camera = TheCamera();
    EXPECT_EQ(camera.WorldToScreen({0, 0, 0}), Vector3(50, 50, 10));
    EXPECT_NEAR(Distance(camera.ScreenToWorld({60, 50, 10}), {1, 0, 0}), 0, 1e-5f);
    camera.size = 10;
    EXPECT_NEAR(camera.ScreenToWorld({60, 50, 10}).x, 2, 1e-4f) << "right after the change";
    camera.isOrthographic = false;
    Vector3 screen = camera.WorldToScreen({1, 2, 3});
    EXPECT_NEAR(Distance(camera.ScreenToWorld(screen), {1, 2, 3}), 0, 1e-3f);
    camera.GetObject().SetActive(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(RenderTest, ABackdropShowsWhatItsSpritesShow) {
    Object &room = MakeObject("room"), &arena = MakeObject("arena");
    SpriteRenderer &below = Box(RED, {0, 0}), &above = Box(GREEN, {0.5f, 0}), &moving = Box(BLUE, {0, 3});
    for (SpriteRenderer* sprite : {&below, &above, &moving}) sprite->GetObject().SetParent(&arena);
    above.order = 2;
    moving.order = 3;
    above.color.a = 0.5f;
    Image plain = Shot();
    int draws = RenderSystem::Get().DrawsLastFrame();
    auto& backdrop = arena.Add<Backdrop>();
    backdrop.lastOrder = 2;
    auto isAsBefore = [&] { return Shot().pixels == plain.pixels; };
    EXPECT_TRUE(isAsBefore());
    Shot();
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), draws) << "what moves: the picture is copied";
    MakeObject("speck").SetParent(&room);
    Shot();
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), draws) << "not painted anew for what comes and goes elsewhere";
    int most = 0;
    for (int frame = 0; frame < 60; ++frame) {
        Shot();
        most = std::max(most, RenderSystem::Get().DrawsLastFrame());
    }
    EXPECT_GT(most, draws) << "painted anew after a while, because the driver may have lost the picture";

    below.color = {0, 0, 1, 1};
    EXPECT_EQ(PixelAt({-0.8f, 0}), BLUE) << "painted anew";
    below.GetObject().GetTransform().SetPosition({-2, 0});
    EXPECT_EQ(PixelAt({-2, 0}), BLUE);
    below.GetObject().GetTransform().SetPosition({0, 0});
    below.color = {1, 0, 0, 1};
    TheCamera().GetTransform().SetPosition({30, 0, -10});
    Shot();
    TheCamera().GetTransform().SetPosition({3, 0, -10});
    EXPECT_EQ(Shot().At(12, 50)[0], 255) << "also where the camera looks now";
    TheCamera().GetTransform().SetPosition({0, 0, -10});
    Shot();
    EXPECT_TRUE(isAsBefore());
    below.GetMaterial().SetKeyword("FLASH", true);
    below.GetMaterial().Set("_Flash", Vector4{1, 1, 1, 1});
    EXPECT_EQ(PixelAt({-0.8f, 0}), (Bytes{255, 255, 255, 255})) << "its own material: all draw themselves";
    backdrop.SetEnabled(false);
    below.SetSharedMaterial(nullptr);
    EXPECT_TRUE(isAsBefore());
}

struct Invert : ImagePass {
    std::unique_ptr<Shader> shader = std::make_unique<Shader>("Invert", R"(/* { "blend": "Off", "keywords": ["RED_ONLY"] } */
#pass
void main() { color = vec4(0.0, 0.0, 0.0, 1.0); }
#pass
void main() {
    color = vec4(vec3(1.0) - texture(_MainTex, uv).rgb, 1.0);
#ifdef RED_ONLY
    color.gb = vec2(0.0);
#endif
})");
    std::unique_ptr<Material> look = std::make_unique<Material>(shader.get());
    void OnImage(RenderTexture& source, RenderTexture* destination) override { Graphics::Blit(source, destination, look.get(), 1); }
};

TEST_F(RenderTest, PassesTakeTheCamerasPicture) {
    Box(RED, {0, 2.5f});
    auto& pass = TheCamera().GetObject().Add<Invert>();
    EXPECT_EQ(PixelAt({0, 2.5f}), (Bytes{0, 255, 255, 255})) << "the right way up";
    TheCamera().GetObject().Add<Invert>();
    EXPECT_EQ(PixelAt({0, 2.5f}), RED);
    EXPECT_EQ(PixelAt({0, -2.5f}), BLACK);
    pass.look->SetKeyword("RED_ONLY", true);
    pass.look->SetKeyword("NOT_KNOWN", true);
    EXPECT_EQ(PixelAt({0, -2.5f}), (Bytes{0, 255, 255, 255}));
    Step(100, 0);
    EXPECT_EQ(Graphics::TemporariesInUse(), 0);

    ExpectLog("a temporary texture was never given back");
    Graphics::TakeTemporary({8, 8});
    Graphics::Keep(Graphics::TakeTemporary({8, 8}));
    Step(70, 0);
}

TEST_F(RenderTest, ACameraRendersOnceIntoATexture) {
    Box(GREEN, {0, 0});
    RenderTexture target({20, 20}, 0);
    TheCamera().GetObject().SetActive(false);
    TheCamera().RenderInto(target);
    EXPECT_EQ(target.Read().At(10, 10)[1], 255);
    EXPECT_EQ(target.Read().At(1, 1)[1], 0);
}

TEST_F(RenderTest, ACameraThatDoesNotClearDrawsOverTheLastOne) {
    Box(RED, {-2, 0});
    SpriteRenderer& above = Box(GREEN, {2, 0});
    above.GetObject().SetLayer(Layer::UI);
    TheCamera().cullingMask = ~(1u << static_cast<int>(Layer::UI));
    Object& eye = MakeObject("second");
    eye.GetTransform().SetPosition({0, 0, -10});
    auto& second = eye.Add<Camera>();
    second.size = TheCamera().size;
    second.depth = 1;
    second.clears = false;
    second.cullingMask = 1u << static_cast<int>(Layer::UI);
    EXPECT_EQ(PixelAt({-2, 0}), RED);
    EXPECT_EQ(PixelAt({2, 0}), GREEN);
    eye.Add<Invert>();
    EXPECT_EQ(PixelAt({-2, 0}), (Bytes{0, 255, 255, 255})) << "a pass gets both pictures";
    EXPECT_EQ(PixelAt({2, 0}), (Bytes{255, 0, 255, 255}));
}

TEST_F(RenderTest, CommandListsCopyTheScreenAfterEverything) {
    Box(RED, {0, 2.5f});
    TheCamera().GetObject().Add<Invert>();
    RenderTexture copy({50, 50}, 0), changed({50, 50}, 0);
    Material invert(&*TheCamera().GetObject().Get<Invert>()->shader);
    auto commands = std::make_shared<CommandList>();
    commands->TakeTemporary(1, {50, 50});
    commands->CopyScreen(1);
    commands->Copy(1, copy, {1, -1}, {0, 1});
    commands->Draw(1, changed, invert, 1);
    commands->Draw(7, changed, invert, 1);  // does nothing: texture 7 was never taken
    commands->GiveBack(1);
    TheCamera().AddCommands(commands);
    EXPECT_EQ(PixelAt({0, 2.5f}), (Bytes{0, 255, 255, 255}));
    auto at = [](const RenderTexture& texture, int x, int y) {
        Image image = texture.Read();
        const uint8_t* pixel = image.At(x, y);
        return Bytes{pixel[0], pixel[1], pixel[2], pixel[3]};
    };
    EXPECT_EQ(at(copy, 25, 37), (Bytes{0, 255, 255, 255})) << "upside down, with the camera's pass";
    EXPECT_EQ(at(copy, 25, 12), (Bytes{255, 255, 255, 255}));
    EXPECT_EQ(at(changed, 25, 12), RED);
    EXPECT_EQ(Graphics::TemporariesInUse(), 0);
}

TEST_F(RenderTest, ShadersPlaceCornersAndFallBack) {
    Shader shader("Part", R"(/* { "blend": "Off", "properties": { "_Place": "matrix" } } */
#vertex
vec4 Place(vec3 corner) { return _Place * vec4(corner, 1.0); }
#pass
void main() { color = texture(_MainTex, uv); })");
    Material part(&shader);
    part.Set("_Place", Matrix4::Orthographic(0, 2, 0, 1, -1, 1));  // the unit square fills the left half
    RenderTexture page({20, 20}, 0);
    Graphics::Clear(&page, {0, 0, 0, 1});
    Graphics::Blit(Texture::White(), &page, &part);
    EXPECT_EQ(page.Read().At(5, 10)[0], 255);
    EXPECT_EQ(page.Read().At(15, 10)[0], 0);

    EXPECT_NE(Shader::Find("Sprite"), nullptr);
    ExpectLog("there is no Shader \"nowhere\"");
    EXPECT_EQ(Shader::Find("nowhere"), nullptr);
    Shader broken("Broken", "/* {} */\n#pass\nvoid main() { color = nonsense; }");
    Material look(&broken);
    Box(RED, {0, 0}).SetSharedMaterial(&look);
    ExpectLog("shader Broken pass 0");
    EXPECT_EQ(PixelAt({0, 0}), RED);
    EXPECT_EQ(PixelAt({0, 0}), RED) << "one error, not one a frame";
}

TEST_F(RenderTest, MeshesHandOverWhatShadersName) {
    Shader shader("Named", R"(/* {} */
#pass
void main() { color = vec4(uv0.w, uv3.y * normal.x, -normal.z, 1.0); })");
    Material look(&shader);
    auto& drawn = MakeObject("mesh").Add<MeshRenderer>();
    drawn.material = &look;
    drawn.mesh.positions = {{-4, -4}, {4, -4}, {0, 4}};
    drawn.mesh.indices = {0, 1, 2};
    EXPECT_EQ(PixelAt({0, 0}), BLUE) << "a flat picture looks at its viewer";
    drawn.mesh.uv0.assign(3, {0, 0, 0, 1});
    drawn.mesh.uv1.assign(3, {9, 9, 9, 9});  // left out, because the shader does not name it
    drawn.mesh.uv3.assign(3, {0, 0.5f, 0, 0});
    drawn.mesh.normals.assign(3, {2, 0, 0});
    EXPECT_EQ(PixelAt({0, 0}), (Bytes{255, 255, 0, 255}));
}

TEST_F(RenderTest, BrokenSpritesFlyApart) {
    SpriteRenderer& whole = Box(RED, {0, 0}, {4, 4});
    auto& breaker = whole.GetObject().Add<SpriteBreaker>();
    breaker.columns = breaker.rows = 2;
    breaker.pieceGravity = 0;
    ASSERT_EQ(breaker.Pieces().size(), 4u);
    whole.SetEnabled(false);
    EXPECT_EQ(PixelAt({1, 1}), BLACK) << "hidden until used";
    for (const Ref<Object>& piece : breaker.Pieces()) piece->SetActive(true);
    EXPECT_EQ(PixelAt({0.2f, -0.2f}), RED);
    EXPECT_EQ(PixelAt({1.8f, 1.8f}), RED);
    breaker.Push({0, 0}, 10, 5);
    Step(10, 0.02f);
    EXPECT_EQ(PixelAt({0.2f, -0.2f}), BLACK);
    EXPECT_EQ(PixelAt({2, 2}), RED);
}

/// Draws sprites, lines, a mesh and a particle in one picture, and compares it with a kept one.
struct WholePictureTest : test::GraphicsTest {
    WholePictureTest() : GraphicsTest({240, 240}, 40) {}
};

TEST_F(WholePictureTest, LooksAsItDid) {
    TheCamera().clearColor = {0.13f, 0.18f, 0.54f, 1};
    // A tile with an edge and a bright corner. The atlas has cut off two transparent columns at its right.
    Image image(16, 16);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            bool isEdge = x < 2 || y < 2 || x > 13 || y > 13, isCorner = x < 5 && y < 5;
            Bytes color = isCorner ? Bytes{255, 226, 122, 255} : isEdge ? Bytes{59, 58, 120, 255} : Bytes{90, 160, 255, 255};
            std::copy_n(&color.r, 4, image.At(x, y));
        }
    Texture texture(image);
    Sprite tile(&texture, {"tile", 0, {0, 0, 16, 16}, {0, 0, 2, 0}, {0.5f, 0.5f}, {5, 5, 7, 5}, 20});
    auto show = [&](Vector2 place, SpriteDrawMode mode, Vector2 size) -> SpriteRenderer& {
        Object& object = MakeObject("tile");
        object.GetTransform().SetPosition(place);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = &tile;
        renderer.drawMode = mode;
        renderer.size = size;
        return renderer;
    };
    show({-2.2f, 2.2f}, SpriteDrawMode::Simple, {});
    show({-1, 2.2f}, SpriteDrawMode::Simple, {}).flipX = true;
    show({0.2f, 2.2f}, SpriteDrawMode::Simple, {}).GetTransform().SetRotation(Quaternion::AroundZ(30));
    show({1.8f, 2.2f}, SpriteDrawMode::Sliced, {1.8f, 0.8f}).color = {1, 1, 1, 0.5f};
    show({-1.5f, 0.5f}, SpriteDrawMode::Tiled, {2.4f, 2});

    auto line = [](std::vector<Vector3> points, float gap) {
        auto& renderer = MakeObject("line").Add<LineRenderer>();
        renderer.points = std::move(points);
        renderer.startWidth = 0.3f;
        renderer.endWidth = 0.1f;
        renderer.startColor = {1, 0.77f, 0.19f, 1};
        renderer.endColor = {1, 0.45f, 0.7f, 1};
        renderer.dotGap = gap;
    };
    line({{0.2f, -0.4f}, {1, 1.4f}, {1, 1.4f}, {1.8f, -0.4f}, {2.7f, 1.4f}}, 0);
    line({{-2.7f, -1}, {0, -1.6f}, {2.7f, -1}}, 0.4f);

    auto& mesh = MakeObject("mesh").Add<MeshRenderer>();
    mesh.mesh.positions = {{-2.5f, -2.7f}, {0, -2.7f}, {-1.2f, -1.8f}};
    mesh.mesh.colors = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
    mesh.mesh.indices = {0, 1, 2};

    Object& spark = MakeObject("spark");
    spark.GetTransform().SetPosition({1.5f, -2.2f});
    auto& particles = spark.Add<ParticleSystem>();
    particles.bursts = {{0, 1}};
    particles.speed = {0, 0};
    particles.size = {0.8f, 0.8f};
    particles.turn = {30, 30};
    Step(1, 0.01f);
    test::ExpectLikeKept(Shot(), "render");
}

TEST_F(RenderTest, StencilsComeFromMaterialProperties) {
    SpriteRenderer &mask = Box(RED, {0, 0}, {2, 2}), &masked = Box(GREEN, {0, 0}, {6, 6});
    mask.GetMaterial().Set("_Stencil", 1.0f);
    mask.GetMaterial().Set("_StencilOp", 2.0f);
    mask.GetMaterial().Set("_ColorMask", 0.0f);
    masked.GetMaterial().Set("_Stencil", 1.0f);
    masked.GetMaterial().Set("_StencilComp", 3.0f);
    masked.order = 1;
    EXPECT_EQ(PixelAt({0, 0}), GREEN);
    EXPECT_EQ(PixelAt({2, 0}), BLACK);
}

TEST_F(RenderTest, APropertyBlockLiesOverTheMaterialOfOneRenderer) {
    Material flashing(nullptr);
    flashing.SetKeyword("FLASH", true);
    SpriteRenderer &changed = Box(RED, {-2, 0}), &other = Box(RED, {2, 0});
    changed.material = other.material = &flashing;
    changed.properties.Set(PropertyId("_Flash"), Vector4{0, 1, 0, 1});
    EXPECT_EQ(PixelAt({-2, 0}), GREEN);
    EXPECT_EQ(PixelAt({2, 0}), RED);
    changed.properties.Clear();
    EXPECT_EQ(PixelAt({-2, 0}), RED);
}

TEST_F(RenderTest, LinesMeshesAndParticles) {
    auto& line = MakeObject("line").Add<LineRenderer>();
    line.startColor = line.endColor = {1, 0, 0, 1};
    line.startWidth = line.endWidth = 1;
    EXPECT_EQ(PixelAt({0, 0}), BLACK);
    line.points = {{-3, 0}, {0, 0}, {0, 3}};
    EXPECT_EQ(PixelAt({-2, 0}), RED);
    EXPECT_EQ(PixelAt({0, 2}), RED);
    EXPECT_EQ(PixelAt({2, 0}), BLACK);

    auto& mesh = MakeObject("mesh").Add<MeshRenderer>();
    mesh.mesh.positions = {{1, -4}, {4, -4}, {1, -1}};
    mesh.mesh.colors.assign(3, {0, 255, 0, 255});
    mesh.mesh.indices = {0, 1, 2};
    EXPECT_EQ(PixelAt({1.5f, -3.5f}), GREEN);
    EXPECT_EQ(PixelAt({3.5f, -1.5f}), BLACK);

    auto& particles = MakeObject("sparks").Add<ParticleSystem>();
    particles.bursts = {{0, 20}};
    particles.life = {0.5f, 0.5f};
    Step(2, 0.02f);
    EXPECT_EQ(particles.Count(), 20);
    Step(30, 0.02f);
    EXPECT_EQ(particles.Count(), 0);
    EXPECT_FALSE(particles.IsPlaying() && particles.Count() > 0);
}

}  // namespace
