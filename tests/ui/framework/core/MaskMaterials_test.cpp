#include "ui/framework/core/MaskMaterials.h"

#include "support/ui/UiTest.h"

namespace Lumora {
namespace {

class MaskMaterialsTest : public test::UiTest {
protected:
    engine::Material plain{engine::Shader::Find("Sprite")};
};

TEST_F(MaskMaterialsTest, EqualRequestsShareOneCopyUntilTheLastIsBack) {
    EXPECT_EQ(StencilMaterial::Add(&plain, 0, EStencilOp::Keep, EStencilComp::Always), &plain) << "nothing to change";
    engine::Ref<engine::Material> masked = StencilMaterial::Add(&plain, 3, EStencilOp::Keep, EStencilComp::Equal, StencilMaterial::ALL_CHANNELS, 3, 0);
    EXPECT_EQ(masked, StencilMaterial::Add(&plain, 3, EStencilOp::Keep, EStencilComp::Equal, StencilMaterial::ALL_CHANNELS, 3, 0));
    engine::Material* other = StencilMaterial::Add(&plain, 3, EStencilOp::Replace, EStencilComp::Equal, 0);
    EXPECT_NE(masked.Get(), other);
    EXPECT_EQ(masked->GetFloat("_Stencil"), 3);
    EXPECT_FALSE(masked->IsKeywordOn(StencilMaterial::ALPHA_CLIP));
    EXPECT_TRUE(other->IsKeywordOn(StencilMaterial::ALPHA_CLIP)) << "transparent places are no part of a mask";

    StencilMaterial::Remove(&plain);
    StencilMaterial::Remove(masked.Get());
    EXPECT_TRUE(masked);
    StencilMaterial::Remove(masked.Get());
    EXPECT_FALSE(masked);
}

}  // namespace
}  // namespace Lumora
