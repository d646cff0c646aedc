#include "ui/widgets/GraphicRaycasterPro.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "support/ui/UiTest.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/URayBox.h"

using namespace Lumora;
using engine::Vector2;

namespace {

class RaycastTest : public test::UiTest {
protected:
    URayBox& Box(const std::string& fields = "", const char* rect = R"("size": [100, 100])", engine::Object* parent = nullptr) {
        auto& box = MakeWidget<URayBox>(
            std::string(R"({ "rect": {)") + rect + R"(}, "components": { "URayBox": { "visibility": "Visible")" + fields + "} } }", parent);
        Step();
        return box;
    }
    /// Returns what a touch at a place of the canvas would hit, or null.
    const engine::Object* HitAt(Vector2 place) {
        engine::PointerEvent pointer;
        pointer.position = place + Vector2{540, 960};
        auto hits = engine::EventSystem::Get().RaycastAll(pointer);
        EXPECT_LE(hits.size(), 1u);
        return hits.empty() ? nullptr : hits[0].object.Get();
    }
    size_t Registered() { return RaycastMgr::GetRaycastableWidgetsForCanvas(Root().Get<engine::Canvas>()).size(); }
};

TEST_F(RaycastTest, ShapesAreHitInsideAndNotOutside) {
    struct {
        const char *shape, *rect;
        std::vector<Vector2> inside, outside;
    } cases[] = {
        {R"(, "polygunType": "Rect")", R"("size": [100, 100])", {{-49, -49}, {49, 49}}, {{51, 0}}},
        {R"(, "polygunType": "Circle")", R"("size": [200, 100])", {{49, 0}, {0, -49}}, {{51, 0}, {40, 40}}},
        // Some of the points are level with two corners of the diamond. Each of these corners may count only once.
        {R"(, "polygunType": "Diamond")", R"("size": [100, 100])", {{0, 0}, {-49, 0}, {49, 0}, {20, 20}}, {{43, 43}, {-43, 43}, {30, 30}}},
        {R"(, "polygunType": "Custom")", R"("size": [100, 100])", {{0, 0}, {0, 40}}, {{40, 40}}},
        {R"(, "polygunType": "Custom", "customPoints": [[-50, 0], [50, 0]])", R"("size": [100, 100])", {}, {{0, 0}}},
        {R"(, "polygunType": "Diamond")", R"("size": [100, 100], "pivot": [0, 0], "position": [-50, -50])", {{0, 0}}, {{43, 43}}},
    };
    for (const auto& [shape, rect, inside, outside] : cases) {
        SCOPED_TRACE(shape);
        URayBox& box = Box(shape, rect);
        for (Vector2 place : inside) EXPECT_TRUE(HitAt(place)) << place.x << ", " << place.y;
        for (Vector2 place : outside) EXPECT_FALSE(HitAt(place)) << place.x << ", " << place.y;
        box.DestroySafely();
        Step();
    }
}

TEST_F(RaycastTest, OnlyTheTopmostIsHit) {
    URayBox &below = Box(), &above = Box();
    EXPECT_EQ(HitAt({0, 0}), &above.GetObject());
    above.GetObject().MoveToFirst();
    EXPECT_EQ(HitAt({0, 0}), &below.GetObject());
    above.GetObject().MoveToLast();
    above.SetVisibility(EVisibility::SelfHitTestInvisible);  // still drawn above
    EXPECT_EQ(HitAt({0, 0}), &below.GetObject());
    above.SetVisibility(EVisibility::Visible);
    above.SetRenderOpacity(0);
    EXPECT_EQ(HitAt({0, 0}), &below.GetObject());
    below.GetTransform().SetLocalRotation(engine::Quaternion::FromEuler({0, 180, 0}));
    EXPECT_EQ(HitAt({0, 0}), nullptr);
    Root().Get<GraphicRaycasterPro>()->ignoreReversedGraphics = false;
    EXPECT_EQ(HitAt({0, 0}), &below.GetObject());
    EXPECT_TRUE(GraphicRaycasterPro::IsRaycastAnyObject(below.GetObject(), {540, 960}));
    EXPECT_FALSE(GraphicRaycasterPro::IsRaycastAnyObject(below.GetObject(), {540, 1100}));
}

TEST_F(RaycastTest, ANestedCanvasStandsWhereItIsDrawn) {
    Root().Get<engine::Canvas>()->order = 5;
    URayBox& below = Box();
    engine::Object& nested = Make(R"({ "rect": {}, "components": { "Canvas": {}, "GraphicRaycasterPro": {} } })", &Root());
    URayBox& above = Box("", R"("size": [60, 60])", &nested);
    engine::PointerEvent pointer;
    pointer.position = {540, 960};
    auto hits = engine::EventSystem::Get().RaycastAll(pointer);
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].object, &above.GetObject());
    EXPECT_EQ(hits[1].object, &below.GetObject());
}

TEST_F(RaycastTest, MasksAboveCutTouchesToo) {
    UWidget& mask = MakeWidget(R"({ "rect": { "size": [60, 60] }, "components": { "USoftMask": {} } })");
    URayBox& box = Box("", R"("size": [100, 100])", &mask.GetObject());
    EXPECT_TRUE(HitAt({20, 0}));
    EXPECT_FALSE(HitAt({40, 0}));
    box.maskable = false;
    EXPECT_TRUE(HitAt({40, 0}));
}

TEST_F(RaycastTest, AWidgetIsKnownToOneCanvasWhileItCanBeHit) {
    UWidget& parent = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "visibility": "HitTestInvisible" } } })");
    URayBox& box = Box("", "", &parent.GetObject());
    EXPECT_EQ(Registered(), 0u);
    parent.SetVisibility(EVisibility::SelfHitTestInvisible);
    EXPECT_EQ(Registered(), 1u);
    parent.SetActive(false);
    EXPECT_EQ(Registered(), 0u);
    parent.SetActive(true);
    EXPECT_EQ(Registered(), 1u);

    engine::Object& nested = Make(R"({ "rect": {}, "components": { "Canvas": { "overridesSorting": true } } })", &Root());
    box.GetObject().SetParent(&nested);
    EXPECT_EQ(Registered(), 0u);
    EXPECT_EQ(RaycastMgr::GetRaycastableWidgetsForCanvas(nested.Get<engine::Canvas>()).size(), 1u);
    engine::Destroy(&nested);
    Step();
    EXPECT_EQ(Registered(), 0u);
}

}  // namespace
