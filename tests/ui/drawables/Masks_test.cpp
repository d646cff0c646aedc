#include <cmath>

#include "engine/animation/AnimationClip.h"
#include "engine/canvas/Canvas.h"
#include "support/ui/UiPictureTest.h"
#include "support/ui/UiTest.h"
#include "ui/drawables/UMask.h"
#include "ui/drawables/URectMask.h"
#include "ui/drawables/USimpleRect.h"

using namespace Lumora;
using engine::Rect;

namespace {

struct MasksTest : test::UiTest {
    template <class T>
    T& Add(const std::string& kind, engine::Object* parent, const std::string& rect) {
        return MakeWidget<T>(R"({ "name": ")" + kind + R"(", "rect": { )" + rect + R"( }, "components": { ")" + kind + R"(": {} } })", parent);
    }
};

Rect ClipOf(const UGraphic& graphic) {
    const auto& area = graphic.CanvasRenderer()->ClipArea();
    return area ? Rect{std::round(area->x), std::round(area->y), std::round(area->width), std::round(area->height)} : Rect();
}

TEST_F(MasksTest, RectanglesCutTogetherAndStillListsStayStill) {
    URectMask& outer = Add<URectMask>("URectMask", nullptr, R"("size": [200, 200])");
    URectMask& inner = Add<URectMask>("URectMask", &outer.GetObject(), R"("size": [100, 400], "position": [80, 0])");
    inner.SetPadding({0, 10, 0, 0});
    inner.SetSoftness({0, -5});
    std::vector<USimpleRect*> items;
    for (int i = 0; i < 3; ++i) items.push_back(&Add<USimpleRect>("USimpleRect", &inner.GetObject(), R"("size": [50, 50])"));
    items[2]->SetAnchoredPosition({0, 300});
    Step(2);
    EXPECT_EQ(ClipOf(*items[0]), (Rect{30, -100, 70, 200}));
    EXPECT_FALSE(items[0]->CanvasRenderer()->IsCulled());
    EXPECT_TRUE(items[2]->CanvasRenderer()->IsCulled());
    EXPECT_EQ(inner.Softness().y, 0);

    // An item that changes while it is scrolled out shows the change when it comes back.
    items[2]->SetColor({1, 0, 0, 1});
    Step();
    items[2]->SetAnchoredPosition({0, 0});
    Step();
    EXPECT_FALSE(items[2]->CanvasRenderer()->IsCulled());
    EXPECT_EQ(items[2]->CanvasRenderer()->GetMesh().colors.at(0).g, 0);

    Step();
    auto* canvas = Root().Get<engine::Canvas>();
    int rebuilds = canvas->RebuildCount();
    Step(5);
    EXPECT_EQ(canvas->RebuildCount(), rebuilds);

    outer.SetAnchoredPosition({1000, 0});  // the items and the inner mask move with it
    Step(2);
    EXPECT_EQ(ClipOf(*items[0]), (Rect{1030, -100, 70, 200}));
    inner.SetActive(false);
    items[0]->GetObject().SetParent(&Root());
    Step();
    EXPECT_EQ(ClipOf(*items[0]), Rect());
    EXPECT_FALSE(items[0]->CanvasRenderer()->IsCulled());
}

TEST_F(MasksTest, WhatIsDrawnApartIsCutByNoMaskAbove) {
    URectMask& list = Add<URectMask>("URectMask", nullptr, R"("size": [100, 100])");
    UMask& shape = Add<UMask>("UMask", &list.GetObject(), R"("size": [100, 100])");
    USimpleRect& tip = Add<USimpleRect>("USimpleRect", &shape.GetObject(), R"("size": [50, 50])");
    USimpleRect& word = Add<USimpleRect>("USimpleRect", &tip.GetObject(), R"("size": [50, 50])");
    USimpleRect& letter = Add<USimpleRect>("USimpleRect", &engine::MakeObject("Nested", &tip.GetObject()), R"("size": [50, 50])");
    letter.GetObject().Parent()->Add<engine::Canvas>();
    Step(2);
    EXPECT_NE(ClipOf(word), Rect());
    tip.GetObject().Add<engine::Canvas>().SortApart(engine::SortingLayer::Default, 5);
    Step(2);
    for (const USimpleRect* drawn : {&tip, &word, &letter}) {
        EXPECT_EQ(ClipOf(*drawn), Rect());
        EXPECT_EQ(drawn->MaterialInRendering(), nullptr);
    }
}

TEST_F(MasksTest, ATurnedRectangleCutsAroundItsCorners) {
    URectMask& mask = Add<URectMask>("URectMask", nullptr, R"("size": [200, 100])");
    USimpleRect& item = Add<USimpleRect>("USimpleRect", &mask.GetObject(), R"("size": [50, 50])");
    mask.GetTransform().SetLocalAngle(90);
    Step(2);
    EXPECT_EQ(ClipOf(item), (Rect{-50, -100, 100, 200}));
    EXPECT_FALSE(item.CanvasRenderer()->IsCulled());
}

TEST_F(MasksTest, EachMaskAddsABitAndTakesItBack) {
    std::vector<UMask*> masks;
    engine::Object* parent = &Root();
    for (int i = 0; i < 9; ++i) {
        masks.push_back(&Add<UMask>("UMask", parent, R"("size": [100, 100])"));
        parent = &masks.back()->GetObject();
    }
    USimpleRect &third = Add<USimpleRect>("USimpleRect", &masks[2]->GetObject(), ""), &deepest = Add<USimpleRect>("USimpleRect", parent, "");
    Step(2);
    auto number = [](const UGraphic& graphic, const char* property) { return static_cast<int>(graphic.MaterialInRendering()->GetFloat(property)); };
    EXPECT_EQ(number(third, "_Stencil"), 7);
    EXPECT_EQ(number(third, "_StencilReadMask"), 7);
    EXPECT_EQ(number(third, "_StencilWriteMask"), 0);
    EXPECT_EQ(number(deepest, "_Stencil"), 255) << "eight at most";
    EXPECT_EQ(masks[8]->CanvasRenderer()->ClosingMaterial(), nullptr);
    EXPECT_EQ(number(*masks[1], "_Stencil"), 3);
    EXPECT_EQ(number(*masks[1], "_ColorMask"), 0);
    EXPECT_EQ(static_cast<int>(masks[1]->CanvasRenderer()->ClosingMaterial()->GetFloat("_Stencil")), 1);
    masks[1]->SetShowMaskGraphic(true);
    Step();
    EXPECT_EQ(number(*masks[1], "_ColorMask"), 15);

    third.SetMaskable(false);
    Step();
    EXPECT_EQ(third.MaterialInRendering(), nullptr);
    third.SetMaskable(true);
    third.GetObject().SetParent(&masks[0]->GetObject());
    Step();
    EXPECT_EQ(number(third, "_Stencil"), 1);
    masks[0]->SetEnabled(false);
    masks[0]->SetActive(false);
    Step();
}

TEST_F(MasksTest, WhatIsCutOffTakesNoTouch) {
    URectMask& mask = Add<URectMask>("URectMask", nullptr, R"("size": [100, 100])");
    USimpleRect& item = Add<USimpleRect>("USimpleRect", &mask.GetObject(), R"("size": [300, 50])");
    Step();
    EXPECT_TRUE(item.Raycast(test::PlaceOnScreen(mask), UWidget::UICamera()));
    EXPECT_FALSE(item.Raycast(test::PlaceOnScreen(mask, {80, 0}), UWidget::UICamera()));
    mask.SetPadding({-50, 0, -50, 0});
    EXPECT_TRUE(item.Raycast(test::PlaceOnScreen(mask, {80, 0}), UWidget::UICamera()));
    mask.SetPadding({});
    mask.ignoreRaycastValid = true;
    EXPECT_TRUE(item.Raycast(test::PlaceOnScreen(mask, {80, 0}), UWidget::UICamera()));
}

struct MaskPictureTest : test::UiPictureTest {
    MaskPictureTest() : UiPictureTest({100, 100}, {"Lumora/Round", "Lumora/SoftMaskDefault"}) {}
};

TEST_F(MaskPictureTest, AMaskCutsInTheShapeThatItsShaderDraws) {
    Make(R"({ "layer": "UI", "rect": { "size": [80, 80] }, "components": { "UMask": {}, "URound": { "autoRound": true } }, "children": [
        { "layer": "UI", "rect": { "size": [80, 80] }, "components": { "USimpleRect": { "color": "#FF0000" } } } ] })",
         &Root());
    const engine::Image shot = Shot();
    EXPECT_EQ(shot.At(50, 50)[0], 255);
    EXPECT_EQ(shot.At(13, 13)[0], 0);
}

TEST_F(MaskPictureTest, AClipSoftensTheEdgeOfARoundMask) {
    engine::Object& mask = Make(R"({ "layer": "UI", "rect": { "size": [80, 80] }, "components": { "URoundMask": {} }, "children": [
        { "layer": "UI", "rect": { "size": [80, 80] }, "components": { "USimpleRect": { "color": "#FF0000" } } } ] })",
                                &Root());
    EXPECT_EQ(At(20), RED);
    engine::AnimationClip clip;
    clip.tracks = {{"", "URoundMask", "softness", {{0, 40}}, {}}};
    clip.Pose(mask, 0);
    EXPECT_NEAR(At(20).r, 128, 6);
}

TEST_F(MaskPictureTest, ARoundMaskKeepsItsSizeWhileItTurns) {
    engine::Object& mask = Make(R"({ "layer": "UI", "rect": { "size": [60, 60] }, "components": { "URoundMask": {} }, "children": [
        { "layer": "UI", "rect": { "size": [100, 100] }, "components": { "USimpleRect": { "color": "#FF0000" } } } ] })",
                                &Root());
    for (int angle : {0, 30, 45, 90}) {
        mask.GetTransform().SetLocalAngle(static_cast<float>(angle));
        EXPECT_EQ(At(27), RED) << angle;
        EXPECT_EQ(At(33), BLACK) << angle;
    }
}

}  // namespace
