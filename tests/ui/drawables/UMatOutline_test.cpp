#include "ui/drawables/UMatOutline.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "support/engine/Fonts.h"
#include "support/ui/UiPictureTest.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UShadow.h"
#include "ui/drawables/UText.h"

using namespace Lumora;

namespace {

struct UMatOutlineTest : test::UiPictureTest {
    UMatOutlineTest() : UiPictureTest({600, 300}, {"Lumora/Outline"}) { test::AddFonts(); }

    /// Returns how many pixels are white, and how many are red.
    std::pair<int, int> Count() {
        engine::Image shot = Shot();
        int white = 0, red = 0;
        for (size_t i = 0; i < shot.pixels.size(); i += 4) {
            white += shot.pixels[i] > 250 && shot.pixels[i + 1] > 250;
            red += shot.pixels[i] > 200 && shot.pixels[i + 1] < 60;
        }
        return {white, red};
    }
};

TEST_F(UMatOutlineTest, EdgesLieUnderAllLetters) {
    engine::Object& text = Make(R"({ "layer": "UI", "rect": { "size": [600, 200] }, "components": { "UText": { "text": "MMM",
        "fontData": { "font": "display", "fontSize": 150, "alignment": "MiddleCenter" } } } })",
                                &Root());
    auto [plain, none] = Count();
    EXPECT_GT(plain, 5000);
    EXPECT_EQ(none, 0);
    auto& outline = text.Add<UMatOutline>();
    outline.SetOutlineType(EOutlineType::Text);
    outline.SetEffectColor({1, 0, 0, 1});
    outline.SetEffectWidth(15);
    outline.SetEffectExpand(17);
    auto [white, red] = Count();
    EXPECT_NEAR(white, plain, plain / 100);
    EXPECT_GT(red, plain / 3);

    auto& shadow = text.Add<UShadow>();
    shadow.SetEffectColor({0, 0, 1, 1});
    shadow.SetEffectDistance({200, 0});
    EXPECT_EQ(Count(), std::pair(white, red)) << "a shadow has no edge of its own";
    shadow.SetEnabled(false);

    outline.SetEnabled(false);
    EXPECT_EQ(Count(), std::pair(plain, 0));
}

TEST_F(UMatOutlineTest, SlantedAndRotatedLettersKeepTheirShape) {
    for (auto [style, effect] : {std::pair("Italic", ""), {"Normal", R"("USurroundPath": { "radius": 150 }, )"}}) {
        engine::Object& text = Make(fmt::format(R"({{ "layer": "UI", "rect": {{ "size": [600, 200] }}, "components": {{ "UText": {{ "text": "Illicit",
            "fontData": {{ "font": "display", "fontSize": 120, "fontStyle": "{}", "alignment": "MiddleCenter" }} }}, {}
            "UMatOutline": {{ "outlineType": "Text", "effectWidth": 8, "effectExpand": 10 }} }} }})",
                                                style, effect),
                                    &Root());
        const int outlined = Count().first;
        text.Get<UMatOutline>()->SetEnabled(false);
        const int plain = Count().first;
        EXPECT_GT(plain, 2000);
        EXPECT_NEAR(outlined, plain, plain / 50) << style;
        engine::Destroy(&text);
        Step();
    }
}

TEST_F(UMatOutlineTest, OnlyTheBorderOfASlicedPictureGrows) {
    UMatOutline& outline =
        Make(R"({ "rect": {}, "components": { "USimpleRect": {}, "UMatOutline": { "effectExpand": 3 } } })", &Root()).GetOrAdd<UMatOutline>();
    VertexHelper mesh;
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) {
            float x = static_cast<float>(column) * 10, y = static_cast<float>(row) * 10;
            int first = mesh.CurrentVertCount();
            for (engine::Vector2 corner : {engine::Vector2(x, y), {x, y + 10}, {x + 10, y + 10}, {x + 10, y}})
                mesh.AddVert(corner, {}, {corner.x / 30, corner.y / 30, 0, 0});
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
    outline.ModifyMesh(mesh);
    for (int i = 0; i < mesh.CurrentVertCount(); ++i) {
        UIVertex corner = mesh.GetUIVertex(i);
        for (float place : {corner.position.x, corner.position.y}) EXPECT_TRUE(place == -3 || place == 10 || place == 20 || place == 33) << place;
        EXPECT_NEAR(corner.uv0.x, corner.position.x / 30, 1e-5f);  // the picture stays where it was
        EXPECT_NEAR(corner.uv0.y, corner.position.y / 30, 1e-5f);
    }
}

TEST_F(UMatOutlineTest, AMirroredPictureGrowsOnBothSides) {
    engine::Texture texture(engine::Image(32, 32));
    engine::Sprite sprite(&texture, {.name = "frame", .rect = {0, 0, 32, 32}, .border = {8, 8, 8, 8}});
    UImage& image = MakeWidget<UImage>(R"({ "layer": "UI", "rect": { "size": [100, 100] }, "components": {
        "UImage": { "drawType": "Sliced", "mirrorType": "Horizontal" }, "UMatOutline": { "effectExpand": 3 } } })");
    image.SetSprite(&sprite);
    Step();
    const engine::Rect drawn = image.CanvasRenderer()->GetMesh().Bounds();
    EXPECT_EQ(drawn, (engine::Rect{-53, -53, 106, 106}));
    image.SetSprite(nullptr);
}

TEST_F(UMatOutlineTest, AWideEdgeIsRound) {
    Make(
        R"({ "layer": "UI", "rect": { "size": [600, 200] }, "components": { "UText": { "text": ".", "fontData": { "font": "display", "fontSize": 330, "alignment": "MiddleCenter",
        "alignByGeometry": true } }, "UMatOutline": { "outlineType": "Text", "effectColor": "#FF0000", "effectWidth": 40, "effectExpand": 42 } } })",
        &Root());
    const engine::Image shot = Shot();
    auto isRed = [&](float x, float y) { return shot.At(static_cast<int>(x), static_cast<int>(y))[0] > 127; };
    float least = 1000, greatest = 0;
    for (int degrees = 0; degrees < 360; degrees += 3) {
        const float angle = static_cast<float>(degrees) * engine::DEGREES_TO_RADIANS;
        float reach = 0;
        while (isRed(300 + std::cos(angle) * reach, 150 + std::sin(angle) * reach)) reach += 0.25f;
        least = std::min(least, reach);
        greatest = std::max(greatest, reach);
    }
    EXPECT_GT(least, 40);
    EXPECT_LE(greatest - least, 3);
}

TEST_F(UMatOutlineTest, AGreyPictureKeepsItsEdgeAndShowsNoNeighbour) {
    engine::Image page(64, 64);  // a green picture among blue ones
    for (int y = 0; y < 64; ++y)
        for (int x = 0; x < 64; ++x) {
            const bool isOwn = x >= 24 && x < 40 && y >= 24 && y < 40;
            const uint8_t pixel[]{0, static_cast<uint8_t>(isOwn ? 255 : 0), static_cast<uint8_t>(isOwn ? 0 : 255), 255};
            std::copy_n(pixel, 4, page.At(x, y));
        }
    engine::Texture texture(page);
    engine::Sprite sprite(&texture, {"own", 0, {24, 24, 16, 16}});
    auto& outlined = Make(R"({ "layer": "UI", "rect": { "size": [100, 100] }, "components": { "UImage": {},
        "UMatOutline": { "effectColor": "#FF0000", "effectWidth": 20, "effectExpand": 22 } } })",
                          &Root());
    auto& image = *outlined.Get<UImage>();
    image.SetSprite(&sprite);
    image.SetGrayed(true);
    EXPECT_EQ(At(60), RED);
    const engine::Color::Bytes middle = At(0);
    EXPECT_GT(middle.r, 80);
    EXPECT_NEAR(middle.r, middle.g, 20);
    image.SetGrayed(false);
    EXPECT_EQ(At(0), GREEN);
    image.SetSprite(nullptr);
}

}  // namespace
