// Effects that recolour, bend and rotate the drawable on the same object.
#include "support/ui/UiTest.h"
#include "ui/drawables/UBevel.h"
#include "ui/drawables/UGradient.h"
#include "ui/drawables/UGraphicAdjuster.h"
#include "ui/drawables/USurroundPath.h"
#include "ui/drawables/UUVRotation.h"

using namespace Lumora;
using engine::Color;

namespace {

struct EffectsTest : test::UiTest {
    /// Makes an effect on a widget of 200 x 100.
    template <class T>
    T& MakeEffect() {
        return MakeWidget(R"({ "rect": { "size": [200, 100] }, "components": { "USimpleRect": {} } })").GetObject().Add<T>();
    }
    /// Returns a quad with its corners in the order that images use: from the lower left one, clockwise.
    static VertexHelper Quad(const engine::Rect& area, Color::Bytes color = {255, 255, 255, 255}) {
        VertexHelper mesh;
        AddQuad(mesh, area, color);
        return mesh;
    }
    static void AddQuad(VertexHelper& mesh, const engine::Rect& area, Color::Bytes color) {
        mesh.AddVert({area.x, area.y, 0}, color, {0, 0, 0, 0});
        mesh.AddVert({area.x, area.Top(), 0}, color, {0, 1, 0, 0});
        mesh.AddVert({area.Right(), area.Top(), 0}, color, {1, 1, 0, 0});
        mesh.AddVert({area.Right(), area.y, 0}, color, {1, 0, 0, 0});
    }
    static void ExpectPlaces(const VertexHelper& mesh, std::initializer_list<Vector2> places) {
        int i = 0;
        for (Vector2 place : places) {
            Vector2 found = mesh.GetUIVertex(i).position.XY();
            EXPECT_NEAR(found.x, place.x, 0.01f) << "corner " << i;
            EXPECT_NEAR(found.y, place.y, 0.01f) << "corner " << i;
            ++i;
        }
    }
    static std::string Colors(const VertexHelper& mesh) {
        std::string all;
        for (int i = 0; i < mesh.CurrentVertCount(); ++i) {
            Color::Bytes c = mesh.GetUIVertex(i).color;
            all += Color{c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f}.ToText() + " ";
        }
        return all;
    }
};

TEST_F(EffectsTest, AGradientTurnsClockwiseMovesAndTintsWhatIsThere) {
    UGradient& gradient = MakeEffect<UGradient>();
    auto colors = [&](Color::Bytes own = {255, 255, 255, 255}) {
        VertexHelper mesh = Quad({-100, -50, 200, 100}, own);
        gradient.ModifyMesh(mesh);
        return Colors(mesh);
    };
    EXPECT_EQ(colors({10, 20, 30, 40}), "#0A141E28 #0A141E28 #0A141E28 #0A141E28 ");
    gradient.SetColor1({1, 0, 0, 1});
    gradient.SetColor2({0, 1, 0, 1});
    gradient.SetColor3({0, 0, 1, 1});
    gradient.SetColor4({1, 1, 0, 1});
    EXPECT_EQ(colors(), "#FF0000FF #0000FFFF #FFFF00FF #00FF00FF ");
    EXPECT_EQ(colors({255, 255, 255, 128}), "#FF000080 #0000FF80 #FFFF0080 #00FF0080 ");
    gradient.SetRotation(90);
    EXPECT_EQ(colors(), "#00FF00FF #FF0000FF #0000FFFF #FFFF00FF ");
    gradient.SetRotation(0);
    gradient.SetOffset2({0, 1});
    EXPECT_EQ(colors().substr(0, 10), "#0000FFFF ");

    // With `Split`, each letter has the whole gradient. A mesh without area keeps its colours.
    gradient.SetOffset(0);
    gradient.SetStyle(GradientStyle::Split);
    EXPECT_EQ(colors(), "#0000FFFF #FFFF00FF #00FF00FF #FF0000FF ");
    gradient.SetStyle(GradientStyle::Fit);
    VertexHelper flat = Quad({0, 0, 50, 0});
    gradient.ModifyMesh(flat);
    EXPECT_EQ(Colors(flat), "#FFFFFFFF #FFFFFFFF #FFFFFFFF #FFFFFFFF ");
}

TEST_F(EffectsTest, AGradientMapReplacesTheColoursThatItKnows) {
    Config().gradientMap = {{{1, 0, 1, 1}, {1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {0, 0, 0, 0.2f}}};
    VertexHelper mesh = Quad({0, 0, 10, 10}, {255, 0, 255, 7});
    AddQuad(mesh, {10, 0, 10, 10}, {255, 0, 200, 255});
    MakeEffect<UGradientMap>().ModifyMesh(mesh);
    EXPECT_EQ(Colors(mesh), "#FF0000FF #00FF00FF #0000FFFF #00000033 #FF00C8FF #FF00C8FF #FF00C8FF #FF00C8FF ");
}

TEST_F(EffectsTest, ABevelPullsAtEachQuadOrAtTheWhole) {
    UBevel& bevel = MakeEffect<UBevel>();
    bevel.SetBevelLUSize({10, 0});
    VertexHelper mesh = Quad({0, 0, 100, 100});
    bevel.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{0, 0}, {10, 100}, {100, 100}, {100, 0}});

    // With an overall bevel, points within the rectangle move along with its sides.
    bevel.SetBevelLUSize({});
    bevel.SetOverallBevel(true);
    bevel.SetBevelRUSize({0, 100});
    mesh = Quad({0, 0, 100, 100});
    AddQuad(mesh, {50, 50, 0, 0}, {});
    bevel.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{0, 0}, {0, 100}, {100, 200}, {100, 0}, {50, 75}});

    // Two corners may meet.
    bevel.SetBevelLUSize({50, 0});
    bevel.SetBevelRUSize({-50, 0});
    mesh = Quad({0, 0, 100, 100});
    bevel.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{0, 0}, {50, 100}, {50, 100}, {100, 0}});
    bevel.SetBevelLUSize({});
    bevel.SetBevelRUSize({0, 100});

    // A custom rectangle grows in proportion until the mesh fits, and the distances of the bevel grow with it.
    bevel.SetCustomBevelRect(true);
    mesh = Quad({-500, -200, 1000, 400});
    mesh.AddVert({500, 500, 0}, {}, {});
    bevel.ModifyMesh(mesh);
    EXPECT_NEAR(mesh.GetUIVertex(4).position.y, 700, 0.1f);
}

TEST_F(EffectsTest, LettersFollowACircleAndTurnWithIt) {
    USurroundPath& path = MakeEffect<USurroundPath>();
    path.SetRadius(100);
    VertexHelper mesh = Quad({-5, 2, 10, 20});
    float quarter = 50 * engine::PI;
    AddQuad(mesh, {quarter - 5, -10, 10, 20}, {});
    path.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{-5, 2}, {-5, 22}, {5, 22}, {5, 2}, {90, -95}, {110, -95}, {110, -105}, {90, -105}});
}

TEST_F(EffectsTest, AnAdjusterScalesAroundThePivotAndRefusesNegativeScales) {
    UGraphicAdjuster& adjuster = MakeEffect<UGraphicAdjuster>();
    adjuster.SetScale({2, 3});
    adjuster.SetScale({-1, 1});
    adjuster.SetPosAdjustment({1, 0, 0});
    VertexHelper mesh = Quad({0, 0, 10, 10});
    adjuster.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{1, 0}, {1, 30}, {21, 30}, {21, 0}});
}

TEST_F(EffectsTest, ThePictureTurnsWithinItsOutline) {
    UUVRotation& rotation = MakeEffect<UUVRotation>();
    rotation.SetRotation(90);
    VertexHelper mesh = Quad({0, 0, 10, 10});
    rotation.ModifyMesh(mesh);
    ExpectPlaces(mesh, {{0, 0}, {0, 10}, {10, 10}, {10, 0}});
    const Vector2 turned[]{{1, 0}, {0, 0}, {0, 1}, {1, 1}};
    for (int i = 0; i < 4; ++i) {
        EXPECT_NEAR(mesh.GetUIVertex(i).uv0.x, turned[i].x, 1e-5f) << i;
        EXPECT_NEAR(mesh.GetUIVertex(i).uv0.y, turned[i].y, 1e-5f) << i;
    }
}

}  // namespace
