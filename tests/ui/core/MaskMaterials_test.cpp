#include "ui/core/MaskMaterials.h"

#include "engine/canvas/Canvas.h"
#include "support/ui/UiTest.h"
#include "ui/core/MaskUtilities.h"
#include "ui/core/MaterialLibrary.h"

namespace Lumora {
namespace {

class Mask final : public UWidget, public IStencilMask, public ISoftMask {
public:
    bool inverse = false;
    bool Inverse() const override { return inverse; }
    engine::Texture* SoftMaskBuffer() override { return nullptr; }
};
class Hole final : public UWidget, public IRoundMask {
public:
    engine::Rect bounds{-50, -50, 300, 200};
    engine::Rect ScreenBounds() const override { return bounds; }
    float Softness() const override { return 4; }
};
class Clipper final : public UWidget, public IRectMask {
public:
    void PerformClipping() override {}
};

class MaskMaterialsTest : public test::UiTest {
protected:
    engine::Material plain{engine::Shader::Find("Sprite")};
};

TEST_F(MaskMaterialsTest, EqualRequestsShareOneCopyUntilTheLastIsBack) {
    EXPECT_EQ(StencilMaterial::Add(&plain, 0, EStencilOp::Keep, EStencilComp::Always), &plain) << "nothing to change";
    engine::Ref<engine::Material> masked =
        StencilMaterial::Add(&plain, 3, EStencilOp::Keep, EStencilComp::Equal, StencilMaterial::ALL_CHANNELS, 3, 0);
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

TEST_F(MaskMaterialsTest, EveryShaderOfADrawableObeysThem) {
    using Library = MaterialLibrary;
    for (const char* name : {Library::M_SOFTMASKABLE, Library::M_GRAYED, Library::M_SILHOUETTES, Library::M_OUTLINE, Library::M_ROUND,
                             Library::M_BLUR, Library::M_STATIC_BLUR, Library::M_PALETTE})
        for (const char* keyword : {StencilMaterial::ALPHA_CLIP, SoftStencilMaterial::KEY_WORD, RoundMaskMaterial::KEY_WORD})
            EXPECT_GE(engine::Shader::Find(name)->KeywordIndex(keyword), 0) << name << " " << keyword;
}

TEST_F(MaskMaterialsTest, SoftMasksSayWhichSideShowsAtEachDepth) {
    auto& mask = engine::MakeObject("Mask", &Root()).Add<Mask>();
    engine::Material* inside = SoftStencilMaterial::Add(&plain, &mask, 3);
    EXPECT_EQ(inside->Get("_MaskInteraction"), engine::Vector4(1, 1, 1, 0));
    EXPECT_EQ(inside, SoftStencilMaterial::Add(&plain, &mask, 3));
    mask.inverse = true;
    engine::Ref<engine::Material> outside = SoftStencilMaterial::Add(&plain, &mask, 1);
    EXPECT_EQ(outside->Get("_MaskInteraction"), engine::Vector4(2, 0, 0, 0));
    EXPECT_EQ(SoftStencilMaterial::Add(&plain, &mask, 3, 0b001)->Get("_MaskInteraction"), engine::Vector4(2, 1, 2, 0)) << "each its own side";
    mask.DestroySafely();
    SoftStencilMaterial::Remove(&plain);
    EXPECT_FALSE(outside) << "it went with its mask";
    EXPECT_EQ(SoftStencilMaterial::Add(&plain, nullptr, 1), &plain);
}

TEST_F(MaskMaterialsTest, RoundMasksTellTheirCopiesWhereTheyAre) {
    auto& hole = engine::MakeObject("Hole", &Root()).Add<Hole>();
    engine::Material* material = RoundMaskMaterial::Add(&plain, &hole);
    EXPECT_EQ(material->Get("_RoundMaskInfo"), engine::Vector4(100, 50, 100, 4));
    hole.bounds.x += 10;
    RoundMaskMaterial::UpdateRoundMaskInfo(hole);
    EXPECT_EQ(material->Get("_RoundMaskInfo").x, 110);
}

TEST_F(MaskMaterialsTest, MasksCountUpToTheCanvasWithItsOwnSorting) {
    auto below = [](engine::Object& parent, const char* name) -> engine::Object& { return engine::MakeObject(name, &parent); };
    engine::Object &outer = below(Root(), "Outer"), &window = below(outer, "Window"), &hole = below(window, "Hole"), &inner = below(hole, "Inner"),
                   &leaf = below(inner, "Leaf");
    outer.Add<Mask>();
    auto& clipper = window.Add<Clipper>();
    auto& round = hole.Add<Hole>();
    auto& mask = inner.Add<Mask>();

    MaskUtilities::MaskInfo info = MaskUtilities::GetAllMaskInfo(leaf, MaskUtilities::FindRootSortOverrideCanvas(leaf));
    EXPECT_EQ(std::pair(info.stencil, info.softStencil), std::pair(2, 2));
    EXPECT_EQ(info.softMask, &mask);
    EXPECT_EQ(info.roundMask, &round);
    EXPECT_EQ(MaskUtilities::GetRectMaskForClippable(leaf), &clipper);

    inner.Add<engine::Canvas>().overridesSorting = true;
    EXPECT_EQ(MaskUtilities::GetStencilDepth(leaf, MaskUtilities::FindRootSortOverrideCanvas(leaf)), 1);
    EXPECT_EQ(MaskUtilities::GetStencilDepth(inner, MaskUtilities::FindRootSortOverrideCanvas(inner)), 0);
    EXPECT_FALSE(MaskUtilities::GetRectMaskForClippable(leaf));

    auto& nested = leaf.Add<Clipper>();
    std::vector<IRectMask*> masks;
    MaskUtilities::GetRectMasksForClip(leaf, masks);
    EXPECT_EQ(masks, std::vector<IRectMask*>{&nested});
    inner.Get<engine::Canvas>()->overridesSorting = false;
    MaskUtilities::GetRectMasksForClip(leaf, masks);
    EXPECT_EQ(masks, (std::vector<IRectMask*>{&clipper, &nested}));
}

}  // namespace
}  // namespace Lumora
