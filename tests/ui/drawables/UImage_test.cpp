#include "ui/drawables/UImage.h"

#include <cmath>
#include <set>

#include "support/ui/UiTest.h"
#include "ui/core/ULoader.h"
#include "ui/drawables/URawImage.h"

using namespace Lumora;
using engine::Rect;
using engine::Sprite;

namespace {

/// A loader that keeps the latest request until the test calls `answer`, and records what is unloaded.
struct HandLoader final : ULoader {
    void Load(const std::type_info&, const std::string&, const std::string& url, OnComplete<engine::Asset> onComplete) override {
        pending = url;
        answer = std::move(onComplete);
    }
    void CancelLoading(const std::string&) override { pending.clear(), answer = nullptr; }
    void UnloadAsset(const std::string&, const std::string& url) override { unloaded.push_back(url); }
    std::string pending;
    OnComplete<engine::Asset> answer;
    std::vector<std::string> unloaded;
};

struct UImageTest : test::UiTest {
    UImageTest() { ULoader::SetLoader(loader); }
    ~UImageTest() override { ULoader::SetLoader(nullptr); }

    UImage& Image(const std::string& fields, const std::string& size = "[100, 100]") {
        return MakeWidget<UImage>(R"({ "rect": { "size": )" + size + R"( }, "components": { "UImage": { )" + fields + " } } }");
    }
    /// Returns whether the image's mesh covers the point `place`, relative to the pivot in the middle.
    static bool Covers(const UImage& image, Vector2 place) {
        const engine::Mesh& mesh = image.CanvasRenderer()->GetMesh();
        for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
            int sides = 0;
            for (size_t corner = 0; corner < 3; ++corner) {
                Vector2 from = mesh.positions[mesh.indices[i + corner]].XY(), to = mesh.positions[mesh.indices[i + (corner + 1) % 3]].XY();
                sides += (to.x - from.x) * (place.y - from.y) - (to.y - from.y) * (place.x - from.x) < 0 ? -1 : 1;
            }
            if (std::abs(sides) == 3) return true;
        }
        return false;
    }
    static Rect Bounds(const UImage& image) { return image.CanvasRenderer()->GetMesh().Bounds(); }

    engine::Texture texture{engine::Vector2Int{100, 100}};
    Sprite framed{&texture, {"framed", 0, {0, 0, 60, 60}, {}, {0.5f, 0.5f}, {10, 10, 30, 10}}};
    Sprite plain{&texture, {"plain", 0, {0, 0, 30, 30}}};
    std::shared_ptr<HandLoader> loader = std::make_shared<HandLoader>();
};

TEST_F(UImageTest, FilledPicturesGrowFromTheirOrigin) {
    UImage& image = Image(R"("drawType": "Filled")");
    image.SetSprite(&plain);
    struct Case {
        EFillMethod method;
        int origin;
        float amount;
        bool clockwise;
        std::string quarters;  ///< which quarters show: lower left, upper left, upper right, lower right
    };
    for (const Case& now : {Case{EFillMethod::Horizontal, EOriginHorizontal::Left, 0.5f, true, "1100"},
                            {EFillMethod::Horizontal, EOriginHorizontal::Right, 0.5f, true, "0011"},
                            {EFillMethod::Vertical, EOriginVertical::Top, 0.5f, true, "0110"},
                            {EFillMethod::Radial180, EOrigin180::Bottom, 0.5f, true, "1100"},
                            {EFillMethod::Radial180, EOrigin180::Bottom, 0.5f, false, "0011"},
                            {EFillMethod::Radial360, EOrigin360::Bottom, 0.25f, true, "1000"},
                            {EFillMethod::Radial360, EOrigin360::Bottom, 0.25f, false, "0001"},
                            {EFillMethod::Radial360, EOrigin360::Top, 0.75f, true, "1011"},
                            {EFillMethod::Radial360, EOrigin360::Bottom, 0, true, "0000"},
                            {EFillMethod::Radial360, EOrigin360::Bottom, 1, true, "1111"}}) {
        image.SetFillMethod(now.method);
        image.SetFillOrigin(now.origin);
        image.SetFillAmount(now.amount);
        image.SetFillClockwise(now.clockwise);
        Step();
        std::string seen;
        for (Vector2 place : {Vector2{-24, -25}, Vector2{-24, 25}, Vector2{24, 25}, Vector2{24, -25}}) seen += Covers(image, place) ? '1' : '0';
        EXPECT_EQ(seen, now.quarters) << engine::NameOf(now.method) << " " << now.origin << " " << now.amount << " " << now.clockwise;
    }
    image.SetFillMethod(EFillMethod::Radial90);
    image.SetFillClockwise(true);
    image.SetFillAmount(0.5f);
    Step();
    EXPECT_TRUE(Covers(image, {-30, 30}));
    EXPECT_FALSE(Covers(image, {30, -30}));
    image.SetFillClockwise(false);
    Step();
    EXPECT_FALSE(Covers(image, {-30, 30}));
    EXPECT_TRUE(Covers(image, {30, -30}));
    image.SetFillClockwise(true);
    image.SetFillMethod(EFillMethod::Radial360);
    image.SetFillDiagonal(true);
    image.SetFillAmount(0.24f);
    Step();
    EXPECT_TRUE(Covers(image, {5, -40}));
    EXPECT_FALSE(Covers(image, {-45, 0}));
    EXPECT_FALSE(Covers(image, {45, 0}));
}

TEST_F(UImageTest, CirclesAndFramesAreCutFromAnyPicture) {
    struct Case {
        const char* fields;
        std::string places;  ///< whether the picture covers the middle, 20 and 45 to the right of it, and 45, 45
    };
    for (const Case& now : {Case{R"("drawType": "Circle")", "1110"},
                            {R"("drawType": "Circle", "circleInnerSize": 0.5)", "0010"},
                            {R"("drawType": "Circle", "circleInnerSize": 1)", "0000"},
                            {R"("drawType": "Circle", "circleSize": 0.5)", "1100"},
                            {R"("drawType": "CircleFrame")", "0010"},
                            {R"("drawType": "CircleFrame", "frameThickness": 0)", "0000"},
                            {R"("drawType": "RectFrame")", "0011"},
                            {R"("drawType": "Circle", "circleSegments": 0)", "0000"}}) {
        UImage& image = Image(now.fields, "[200, 100]");
        if (std::string_view(now.fields).find("RectFrame") != std::string_view::npos) image.SetSize({100, 100});
        image.SetSprite(&plain);
        Step();
        std::string seen;
        for (Vector2 place : {Vector2{0.3f, 0.1f}, {20, 1}, {45, 1}, {45, 44}}) seen += Covers(image, place) ? '1' : '0';
        EXPECT_EQ(seen, now.places) << now.fields;
    }
}

TEST_F(UImageTest, AnOutlineSparesTheEmptyCorners) {
    Sprite roof(&texture, {.name = "roof", .rect = {0, 0, 40, 20}, .padding = {0, 0, 0, 20}, .outline = {{0, 0}, {0.5f, 0.5f}, {1, 0}}});
    UImage& image = Image(R"("useSpriteMesh": true)");
    image.SetSprite(&roof);
    Step();
    const engine::Mesh& mesh = image.CanvasRenderer()->GetMesh();
    EXPECT_EQ(mesh.positions.size(), 3u);
    EXPECT_EQ(Bounds(image), (Rect{-50, -50, 100, 50}));
    EXPECT_NEAR(mesh.uv0[1].x, 0.2f, 1e-5f);
    EXPECT_NEAR(mesh.uv0[1].y, 0.2f, 1e-5f);
    image.SetSprite(&plain);
    Step();
    EXPECT_EQ(mesh.positions.size(), 4u) << "it has none";
    image.SetFlipType(ETransType::Horizontal);
    Step();
    EXPECT_LT(mesh.uv0[0].x, mesh.uv0[2].x) << "only other pictures are flipped";
    image.SetSprite(nullptr);
}

TEST_F(UImageTest, WholeTexturesComeByAddressToo) {
    auto& image = MakeWidget<URawImage>(R"({ "rect": { "size": [200, 100] }, "components": { "URawImage": { "uvRect": [0, 0, 0.5, 1] } } })");
    Step();
    EXPECT_TRUE(image.CanvasRenderer()->GetMesh().IsEmpty());
    image.SetUrl("a");
    image.SetUrl("b");
    EXPECT_EQ(loader->pending, "b");
    loader->answer(true, &texture);
    image.SetPreserveAspect(true);
    Step();
    EXPECT_EQ(image.Url(), "b");
    EXPECT_EQ(image.CanvasRenderer()->GetMesh().Bounds(), (Rect{-50, -50, 100, 100}));
    EXPECT_EQ(image.GetPreferredWidth(-1), 50);
    engine::Destroy(&image.GetObject());
    Step();
    EXPECT_EQ(loader->unloaded, std::vector<std::string>{"b"});
}

TEST_F(UImageTest, BordersKeepTheirSizeAndGoWithThePicture) {
    UImage& image = Image(R"("drawType": "Sliced")");
    image.SetSprite(&framed);
    Step();
    auto columns = [&] {
        std::set<int> found;
        for (const Vector3& place : image.CanvasRenderer()->GetMesh().positions) found.insert(static_cast<int>(std::lround(place.x)));
        return found;
    };
    EXPECT_EQ(columns(), (std::set{-50, -40, 20, 50}));
    image.SetFlipType(ETransType::Horizontal);
    Step();
    EXPECT_EQ(columns(), (std::set{-50, -20, 40, 50}));
    image.SetFlipType(ETransType::None);
    image.SetSizeX(20);
    Step();
    EXPECT_EQ(columns(), (std::set{-10, -5, 10})) << "no room for the inner part";
    image.SetSizeX(100);
    image.SetFillCenter(false);
    image.SetMirrorType(ETransType::Horizontal);
    Step();
    EXPECT_EQ(image.CanvasRenderer()->GetMesh().positions.size(), 64u);
    EXPECT_EQ(columns(), (std::set{-50, -20, -10, 0, 10, 20, 50}));
    image.SetSizeX(40);
    Step();
    EXPECT_EQ(columns(), (std::set{-20, -5, 0, 5, 20})) << "borders that are too wide for a half shrink";
}

TEST_F(UImageTest, TilesRepeatAndGrowWhenThereAreTooMany) {
    UImage& image = Image(R"("drawType": "Tiled")", "[100, 30]");
    image.SetSprite(&plain);
    Step();
    const engine::Mesh& mesh = image.CanvasRenderer()->GetMesh();
    EXPECT_EQ(mesh.positions.size(), 16u);
    EXPECT_NEAR(mesh.uv0[14].x, 0.1f, 1e-4f) << "a third of the last one";
    ExpectLog("Too many sprite tiles");
    image.SetSize({600000, 30});
    Step();
    EXPECT_GT(mesh.positions.size(), 50000u);
    EXPECT_LT(mesh.positions.size(), 65000u);
    EXPECT_NEAR(Bounds(image).width, 600000, 1);
    image.SetSize({0, 30});
    Step();
    EXPECT_TRUE(mesh.IsEmpty());
}

TEST_F(UImageTest, ThePictureKeepsItsProportionsAtThePivot) {
    UImage& image = Image(R"("preserveAspect": true)", "[100, 50]");
    image.SetSprite(&plain);
    Step();
    EXPECT_EQ(Bounds(image), (Rect{-25, -25, 50, 50}));
    image.SetNativeSize();
    EXPECT_EQ(image.RectSize(), Vector2(30, 30));
    image.SetSprite(nullptr);
    Step();
    EXPECT_TRUE(image.CanvasRenderer()->GetMesh().IsEmpty());
    image.SetForceRenderWhite(true);
    Step();
    EXPECT_FALSE(image.CanvasRenderer()->GetMesh().IsEmpty());
}

TEST_F(UImageTest, TheNewestAddressWinsAndTheOldPictureIsGivenBackOnce) {
    UImage& image = Image("");
    int shown = 0;
    image.SetUrlWithCallback("first", [&] { ++shown; });
    std::exchange(loader->answer, nullptr)(true, &plain);
    EXPECT_EQ(image.GetSprite(), &plain);
    image.SetUrl("a");
    image.SetUrl("b");
    EXPECT_EQ(image.Url(), "first") << "until the new one has come";
    EXPECT_EQ(loader->pending, "b");
    std::exchange(loader->answer, nullptr)(true, &framed);
    EXPECT_EQ(image.GetSprite(), &framed);
    EXPECT_EQ(loader->unloaded, std::vector<std::string>{"first"});
    image.SetUrlWithCallback("b", [&] { ++shown; });
    EXPECT_EQ(shown, 2);
    image.DestroySafely();
    Step();
    EXPECT_EQ(loader->unloaded.back(), "b");
}

}  // namespace
