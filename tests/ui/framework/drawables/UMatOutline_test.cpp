#include "ui/framework/drawables/UMatOutline.h"

#include "support/Fonts.h"
#include "support/ui/UiPictureTest.h"
#include "ui/framework/drawables/UShadow.h"
#include "ui/framework/drawables/UText.h"

using namespace Lumora;

namespace {

struct UMatOutlineTest : test::UiPictureTest {
    UMatOutlineTest() : UiPictureTest({600, 300}, {"Lumora/Outline"}) { test::AddFonts(); }

    /// How many pixels are white, and how many red.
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
        "fontData": { "font": "display", "fontSize": 150, "alignment": "MiddleCenter" } } } })", &Root());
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

TEST_F(UMatOutlineTest, OnlyTheBorderOfASlicedPictureGrows) {
    UMatOutline& outline = Make(R"({ "rect": {}, "components": { "USimpleRect": {}, "UMatOutline": { "effectExpand": 3 } } })", &Root()).GetOrAdd<UMatOutline>();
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

}  // namespace
