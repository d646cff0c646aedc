#include "ui/drawables/USoftMask.h"

#include "engine/render/Graphics.h"
#include "support/ui/UiPictureTest.h"
#include "ui/drawables/USimpleRect.h"

using namespace Lumora;

namespace {

struct USoftMaskTest : test::UiPictureTest {
    USoftMaskTest() : UiPictureTest({256, 256}, {"Lumora/SoftMaskDefault", "Lumora/Hidden/SoftMask"}) {}

    /// Adds a white mask with this opacity.
    USoftMask& AddMask(engine::Object& parent, float size, float opacity) {
        auto& mask =
            *Make(R"({ "layer": "UI", "rect": {}, "components": { "USoftMask": { "forceRenderWhite": true, "desamplingRate": "x1" } } })", &parent)
                 .Get<USoftMask>();
        mask.SetSize({size, size});
        mask.SetColor({1, 1, 1, opacity});
        return mask;
    }
    /// Returns the brightness of the picture, `x` to the right of its middle.
    int At(int x) { return UiPictureTest::At(x).r; }
};

TEST_F(USoftMaskTest, OneWithinAnotherFadesByBothAndSharesItsTexture) {
    USoftMask &outer = AddMask(Root(), 200, 0.5f), &middle = AddMask(outer.GetObject(), 160, 0.5f), &inner = AddMask(middle.GetObject(), 120, 0.8f);
    auto& picture =
        *Make(R"({ "layer": "UI", "rect": { "size": [250, 250] }, "components": { "USimpleRect": { "color": [1, 1, 1, 1] } } })", &inner.GetObject())
             .Get<USimpleRect>();
    EXPECT_NEAR(At(0), 255 * 0.2f, 3);
    EXPECT_EQ(At(70), 0) << "cut by the innermost";
    EXPECT_EQ(inner.SoftMaskBuffer(), outer.SoftMaskBuffer());
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 1);

    inner.GetObject().SetParent(&outer.GetObject());
    engine::Destroy(&middle.GetObject());
    EXPECT_NEAR(At(0), 255 * 0.4f, 3);
    outer.SetSoftness(0.5f);  // twice as opaque
    EXPECT_NEAR(At(0), 255 * 0.8f, 3);
    inner.SetAnchoredPosition({100, 0});
    EXPECT_EQ(At(0), 0) << "seen in the frame in which it moved";
    picture.GetObject().SetParent(&Root());
    EXPECT_EQ(At(0), 255);
    engine::Destroy(&outer.GetObject());
    Step();
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
}

TEST_F(USoftMaskTest, AnInverseOneCutsAHoleAndTurnsAtOnce) {
    USoftMask& mask = AddMask(Root(), 100, 1);
    Make(R"({ "layer": "UI", "rect": { "size": [250, 250] }, "components": { "USimpleRect": { "color": [1, 1, 1, 1] } } })", &mask.GetObject());
    EXPECT_EQ(std::pair(At(0), At(80)), std::pair(255, 0));
    mask.SetInverse(true);
    EXPECT_EQ(std::pair(At(0), At(80)), std::pair(0, 255));
    engine::Texture* before = mask.SoftMaskBuffer();
    mask.SetDesamplingRate(DesamplingRate::x4);
    EXPECT_EQ(std::pair(At(0), At(80)), std::pair(0, 255));
    EXPECT_NE(mask.SoftMaskBuffer(), before);
}

TEST_F(USoftMaskTest, AHoleShowsNothingThatAnOuterMaskCutsOff) {
    USoftMask& soft = AddMask(Root(), 200, 1);
    engine::Object& hard = Make(
        R"({ "layer": "UI", "rect": { "size": [200, 200] }, "components": { "UMask": { "forceRenderWhite": true, "showMaskGraphic": false } } })",
        &Root());
    USoftMask& hole = AddMask(soft.GetObject(), 100, 1);
    hole.SetInverse(true);
    Make(R"({ "layer": "UI", "rect": { "size": [250, 250] }, "components": { "USimpleRect": { "color": [1, 1, 1, 1] } } })", &hole.GetObject());
    for (engine::Object* outer : {&soft.GetObject(), &hard}) {
        hole.GetObject().SetParent(outer);
        EXPECT_EQ(At(0), 0) << outer->Name();
        EXPECT_EQ(At(80), 255) << outer->Name();
        EXPECT_EQ(At(115), 0) << outer->Name();
    }
}

}  // namespace
