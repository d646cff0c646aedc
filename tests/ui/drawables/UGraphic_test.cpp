#include "ui/drawables/UGraphic.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "support/engine/Fonts.h"
#include "support/ui/UiPictureTest.h"
#include "ui/drawables/UBaseEffect.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/URawImage.h"

using namespace Lumora;

namespace {

/// Counts how often the mesh of the drawable on its object is built. If `breaks` is true, it damages the mesh and throws.
struct Watcher final : UBaseEffect {
    int builds = 0;
    bool breaks = false;
    void ModifyMesh(VertexHelper& mesh) override {
        ++builds;
        if (!breaks) return;
        mesh.AddVert({9000, 9000}, {}, {});
        mesh.AddTriangle(0, 1, 4);
        throw std::runtime_error("broken halfway");
    }
    FIELDS_AND(UBaseEffect)
};
REGISTER_COMPONENT(Watcher)

struct UGraphicTest : test::UiPictureTest {
    UGraphicTest() : UiPictureTest({300, 300}, {}) {}

    UGraphic& Box(const char* rect = "") {
        return MakeWidget<UGraphic>(std::string(R"({ "name": "Box", "rect": { "size": [10, 10])") + rect +
                                    R"( }, "components": { "USimpleRect": { "visibility": "Visible", "renderOpacity": 0.5 }, "Watcher": {} } })");
    }
    static Watcher& WatcherOf(UGraphic& graphic) { return *graphic.GetObject().Get<Watcher>(); }
};

TEST_F(UGraphicTest, HidingByVisibilityCostsNothing) {
    UGraphic& box = Box();
    Step();
    WatcherOf(box).builds = 0;
    box.SetVisibility(EVisibility::Hidden);
    Step();
    EXPECT_EQ(WatcherOf(box).builds, 0);
    EXPECT_EQ(box.CanvasRenderer()->Opacity(), 0);
    box.SetColor({1, 0, 0, 1});
    Step(3);
    EXPECT_EQ(WatcherOf(box).builds, 1);
    box.SetVisibility(EVisibility::Visible);
    Step(3);
    EXPECT_EQ(WatcherOf(box).builds, 1);
    EXPECT_EQ(box.CanvasRenderer()->Opacity(), 0.5f);
    EXPECT_EQ(box.CanvasRenderer()->GetMesh().colors[0], RED);
}

TEST_F(UGraphicTest, OneBrokenDrawableHarmsNoOther) {
    UGraphic &before = Box(), &broken = Box(), &after = Box();
    Step();
    engine::Mesh whole = after.CanvasRenderer()->GetMesh();
    WatcherOf(broken).breaks = true;
    for (UGraphic* box : {&before, &broken, &after}) box->SetColor({0, 1, 0, 1});
    ExpectLog("RootCanvas/Box");
    Step();
    for (UGraphic* box : {&before, &after}) {
        EXPECT_EQ(box->CanvasRenderer()->GetMesh().positions, whole.positions);
        EXPECT_EQ(box->CanvasRenderer()->GetMesh().colors[0], GREEN);
    }
    EXPECT_EQ(broken.CanvasRenderer()->GetMesh().colors[0], WHITE) << "it keeps its last shape";
}

TEST_F(UGraphicTest, WhatAnOpaquePictureCoversIsNotDrawn) {
    auto panel = [&](const char* color) -> UImage& {
        auto& image =
            MakeWidget<UImage>(R"({ "layer": "UI", "rect": { "size": [400, 400] }, "components": { "UImage": { "forceRenderWhite": true } } })");
        image.SetColorCode(color);
        image.GetObject().Add<engine::Canvas>().SortApart(engine::SortingLayer::FrontUI, 0);
        return image;
    };
    panel("#00FF00");
    UImage &badge = panel("#FFFFFF"), &cover = panel("#FF0000");
    badge.SetSprite(engine::Load<engine::Sprite>("ui/badge"));  // another texture, and so a draw of its own
    badge.SetSize({50, 50});
    engine::MakeObject("box").Add<engine::SpriteRenderer>().sprite = &engine::Sprite::White();
    auto drawsAndCorner = [&] {
        engine::Color::Bytes corner = At(-149, 148);
        return std::pair(engine::RenderSystem::Get().DrawsLastFrame(), corner);
    };
    EXPECT_EQ(drawsAndCorner(), std::pair(1, RED));
    auto commands = std::make_shared<engine::CommandList>();
    TheCamera().AddCommands(commands);
    EXPECT_EQ(drawsAndCorner(), std::pair(2, RED)) << "commands may read what the main camera draws";
    TheCamera().RemoveCommands(commands);
    engine::RenderTexture texture({300, 300}, 0);
    TheCamera().SetTarget(&texture);
    EXPECT_EQ(drawsAndCorner(), std::pair(2, RED)) << "something may show the texture";
    TheCamera().SetTarget(nullptr);

    cover.SetAnchoredPosition({55, 0});
    EXPECT_EQ(drawsAndCorner(), std::pair(3, GREEN));
    cover.SetAnchoredPosition({});
    cover.GetTransform().SetLocalAngle(45);
    EXPECT_EQ(drawsAndCorner(), std::pair(3, GREEN));
    cover.GetTransform().SetLocalAngle(0);
    cover.SetRenderOpacity(0.5f);
    EXPECT_EQ(drawsAndCorner(), std::pair(3, engine::Color::Bytes{128, 127, 0, 255}));
    cover.SetRenderOpacity(1);
    cover.SetColor({1, 0, 0, 0.5f});
    EXPECT_EQ(drawsAndCorner(), std::pair(3, engine::Color::Bytes{128, 127, 0, 255}));
    cover.SetColor({1, 0, 0, 1});
    cover.CanvasRenderer()->EnableClipping({0, -200, 200, 400});
    EXPECT_EQ(drawsAndCorner(), std::pair(3, GREEN));
    cover.CanvasRenderer()->DisableClipping();
    engine::Material own(engine::RenderSystem::Get().SpriteMaterial());
    cover.SetMaterial(&own);
    EXPECT_EQ(drawsAndCorner(), std::pair(3, RED)) << "a material of its own may let something through";
    cover.SetMaterial(nullptr);
    for (auto [sprite, draws] : {std::pair("backgrounds/night", 1), {"ui/badge", 2}}) {
        cover.SetSprite(engine::Load<engine::Sprite>(sprite));
        EXPECT_EQ(drawsAndCorner().first, draws) << sprite;
    }
    cover.SetSprite(nullptr);
    cover.SetSize({100, 100});
    UWidget::UICamera()->isOrthographic = false;
    EXPECT_EQ(drawsAndCorner(), std::pair(3, GREEN));
}

TEST_F(UGraphicTest, AThousandLabelsAreOneDraw) {
    test::AddFonts();
    engine::Texture texture(engine::Vector2Int{4, 4});
    for (int i = 0; i < 1000; ++i) {
        if (i == 500) MakeWidget<URawImage>(R"({ "rect": {}, "components": { "URawImage": { "visibility": "Collapsed" } } })").SetTexture(&texture);
        MakeWidget(R"({ "rect": {}, "components": { "UText": { "text": "1", "fontData": { "font": "text", "fontSize": 20 } } } })");
    }
    auto draws = [&] {
        Step(2);
        return engine::RenderSystem::Get().DrawsLastFrame();
    };
    EXPECT_EQ(draws(), 1);
    Root().GetInChildren<URawImage>()->SetVisibility(EVisibility::Visible);
    EXPECT_EQ(draws(), 3) << "those before it, itself, those behind it";
}

}  // namespace
