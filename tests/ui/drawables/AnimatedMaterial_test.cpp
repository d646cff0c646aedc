#include "ui/drawables/AnimatedMaterial.h"

#include "engine/canvas/CanvasRenderer.h"
#include "support/ui/UiTest.h"
#include "ui/drawables/UMatAnimator.h"
#include "ui/drawables/UMeshRenderer.h"
#include "ui/drawables/UVfxImage.h"

using namespace Lumora;
using engine::Material;
using engine::PropertyId;

namespace {

struct AnimatedMaterialTest : test::UiTest {
    AnimatedMaterialTest() {
        Config().matFloatList = {"_Glow"};
        Config().matVectorList = {"_Tint"};
        Config().Init();
    }
    /// Writes a property as a clip does.
    static void Write(UGraphic& graphic, const char* property, float value) {
        graphic.GetObject().Get<engine::MeshRenderer>()->properties.Set(PropertyId(property), value);
        graphic.OnAnimationWrote();
    }
};

TEST_F(AnimatedMaterialTest, ListedPropertiesReachTheMaterialOfTheirOwnDrawable) {
    for (const char* drawable : {R"("USimpleRect": {}, "MeshRenderer": {}, "UMatAnimator": {})", R"("UVfxImage": {}, "MeshRenderer": {})",
                                 R"("UMeshRenderer": {}, "MeshRenderer": {})"}) {
        std::string text = std::string(R"({ "rect": { "size": [10, 10] }, "components": { )") + drawable + " } }";
        UGraphic &moved = MakeWidget<UGraphic>(text), &other = MakeWidget<UGraphic>(text);
        EXPECT_FALSE(moved.GetObject().Get<engine::MeshRenderer>()->IsEnabled());
        Write(moved, "_Glow", 2);
        Write(moved, "_Tint", 3);
        Write(moved, "_Unlisted", 4);
        Write(other, "_Glow", 5);
        Step(2);
        Material* seen = moved.MaterialInRendering();
        ASSERT_TRUE(seen) << drawable;
        EXPECT_EQ(seen->GetFloat("_Glow"), 2) << drawable;
        EXPECT_EQ(seen->GetFloat("_Tint"), 3) << drawable;
        EXPECT_EQ(seen->GetFloat("_Unlisted"), 0) << drawable;
        EXPECT_EQ(other.MaterialInRendering()->GetFloat("_Glow"), 5) << drawable;
    }
}

TEST_F(AnimatedMaterialTest, WithoutARendererNothingMovesAndNothingBreaks) {
    for (const char* drawable : {R"("USimpleRect": {}, "UMatAnimator": {})", R"("UVfxImage": {})", R"("UMeshRenderer": {})"})
        MakeWidget<UGraphic>(std::string(R"({ "rect": { "size": [10, 10] }, "components": { )") + drawable + " } }");
    Step(2);
}

TEST_F(AnimatedMaterialTest, TheMeshOfTheRendererIsDrawn) {
    UMeshRenderer& drawn = MakeWidget<UMeshRenderer>(R"({ "rect": {}, "components": { "UMeshRenderer": {}, "MeshRenderer": {} } })");
    Step(2);
    EXPECT_TRUE(drawn.CanvasRenderer()->GetMesh().IsEmpty());
    drawn.MeshRenderer()->mesh.positions = {{0, 0}, {1, 0}, {0, 1}};
    drawn.MeshRenderer()->mesh.indices = {0, 1, 2};
    drawn.SetVerticesDirty();
    Step(2);
    EXPECT_EQ(drawn.CanvasRenderer()->GetMesh().positions.size(), 3u);
    EXPECT_FALSE(drawn.RaycastTarget());

    drawn.MeshRenderer()->SharedMaterial()->Set("_MainTex", &engine::Texture::Black());
    EXPECT_EQ(drawn.MainTexture(), &engine::Texture::Black()) << "its material may bring the picture";
}

}  // namespace
