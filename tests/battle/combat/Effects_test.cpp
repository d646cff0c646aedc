// Visual effects: how long they are shown, and how they move and colour the view.

#include "battle/combat/CameraManager.h"
#include "core/ProjectSetting.h"
#include "engine/canvas/Widgets.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/RenderSystem.h"
#include "engine/system/Image.h"
#include "support/battle/BattleTest.h"
#include "support/engine/GraphicsTest.h"

using namespace Vantorel;
using engine::Vector2;

namespace {
class Effects : public test::BattleTest {};
}  // namespace

TEST_F(Effects, ABinderOfTheLastBattleTakesNothingFromThisOne) {
    auto* effect = engine::Load<engine::Template>("effects/heal");
    CameraManager::Instance()->BindEffect(effect);
    Game().InitAllInstance();
    engine::Object* shown = EffectManager::Instance()->GenerateEffect(effect, {1, 1});
    ASSERT_TRUE(shown);
    CameraManager::Instance()->UnBindEffect(effect);
    EXPECT_TRUE(shown->IsActive());
}

TEST_F(Effects, WhatGoesWithItsBearerIsForgotten) {
    engine::Object& bearer = engine::MakeObject("Bearer");
    EffectBinder flames;
    int before = EffectManager::Instance()->remainEvent.n();
    flames.Bind(engine::Load<engine::Template>("effects/burning"), bearer);
    engine::Destroy(&bearer);
    Step();
    EXPECT_FALSE(flames.Effect());
    EXPECT_EQ(EffectManager::Instance()->remainEvent.n(), before);
    flames.UnBind();
    Game().InitAllInstance();
}

TEST_F(Effects, ATremorIsSeenAndAShockLeavesNumbersReadable) {
    for (auto [strength, least, most] : {std::tuple(0.08f, 0.05f, 0.12f), {1.5f, 0.08f, 0.18f}}) {
        EffectManager::Instance()->ShakeCamera(0.3f, strength, 200, false, true);
        float farthest = 0;
        for (int frame = 0; frame < 18; ++frame, Step())
            farthest = std::max(farthest, CameraManager::Instance()->Shake->GetTransform().Position().Length());
        EXPECT_GT(farthest, least) << strength;
        EXPECT_LT(farthest, most) << strength;
    }
}

TEST_F(Effects, ATremblingViewStandsStillInAPause) {
    auto* cameras = CameraManager::Instance();
    cameras->shakeStrength = 0.05f;
    for (bool isPaused : {false, true, false}) {
        Game().SetPaused(isPaused);
        Step();
        engine::Vector3 before = cameras->Shake->GetTransform().Position();
        Step();
        EXPECT_EQ(cameras->Shake->GetTransform().Position() == before, isPaused);
    }
}

TEST_F(Effects, AShakeOfATremblingViewDoesNotShiftIt) {
    auto* cameras = CameraManager::Instance();
    cameras->shakeStrength = 0.05f;  // as during a black hole, which sets the view right at its end
    Run(0.1f);
    EffectManager::Instance()->ShakeCamera(0.3f, 1, 20, true, false);
    Run(0.1f);
    cameras->shakeStrength = 0;
    cameras->Shake->GetTransform().SetLocalPosition({});
    Run(1);
    EXPECT_EQ(cameras->Shake->GetTransform().LocalPosition(), engine::Vector3());
}

TEST_F(Effects, TheViewOpensWhetherOrNotItIsDrawn) {
    CameraManager::Instance()->OpenView();
    Run(2);
    EXPECT_TRUE(CameraManager::Instance()->Passes().covParameters.IsOpen());
}

namespace {
class DrawnBattle : public test::BattleTest {
protected:
    DrawnBattle() : BattleTest(test::InWindow(Settings(), {270, 480})) { test::KeepDriverLoaded(); }
    /// Returns how colourful the picture is around a place: the largest difference between the colour channels of one pixel, which is 0 for grey.
    static int ColourAt(const engine::Image& picture, Vector2 place) {
        engine::Vector3 middle = engine::Camera::Main()->WorldToScreen(place);
        int strongest = 0;
        for (int x = -10; x <= 10; ++x)
            for (int y = -10; y <= 10; ++y) {
                const uint8_t* pixel = picture.At(static_cast<int>(middle.x) + x, picture.height - 1 - static_cast<int>(middle.y) + y);
                auto [low, high] = std::minmax({pixel[0], pixel[1], pixel[2]});
                strongest = std::max(strongest, high - low);
            }
        return strongest;
    }
};
}  // namespace

TEST_F(DrawnBattle, TheCharacterAndEffectsKeepTheirColoursInAGreyWorld) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 4);
    EffectBinder flames;
    flames.Bind(engine::Load<engine::Template>("effects/frozen"), engine::MakeObject("Bearer"));
    CameraManager::Instance()->ThreeCameraType();
    CameraManager::Instance()->Passes().Add(PostProcessEnum::Grey);
    Step(2);
    engine::Image picture = engine::RenderSystem::Get().Screenshot();
    EXPECT_LT(ColourAt(picture, brick.Center()), 10);
    EXPECT_GT(ColourAt(picture, Character::Instance()->GetTransform().Position().XY()), 60);
    EXPECT_GT(ColourAt(picture, {0, 0}), 30) << "ice";
}

TEST_F(Effects, WhatIsShownAnewHasItsWholeTime) {
    EffectPair heal;
    heal.Effect = engine::Load<engine::Template>("effects/heal");
    auto shown = [] { return CameraManager::Instance()->Shake->GetInChildren<engine::ParticleSystem>() != nullptr; };
    CameraManager::Instance()->ShowEffect(heal, 1);
    Run(0.6f);
    CameraManager::Instance()->ShowEffect(heal, 1);
    Run(0.8f);
    EXPECT_TRUE(shown());
    Run(0.4f);
    EXPECT_FALSE(shown());
}

TEST_F(Effects, ABattleStartsWithoutWhatTheLastOneHadUnderWay) {
    auto* effects = EffectManager::Instance();
    effects->SpawnQuestion(engine::Load<engine::Template>("pieces/question"), {0, 0});
    effects->CollectAllQuestions();
    CameraManager::Instance()->ThreeCameraType();
    Run(0.1f);
    Game().InitAllInstance();
    Run(0.1f);
    EXPECT_TRUE(effects->GetObject().Children().empty()) << "a question mark that was on its way";
    EXPECT_TRUE(CameraManager::Instance()->Passes().IsSingleCamera());
}

TEST_F(Effects, BricksThatArePushedTwiceComeToRestInTheirCells) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 4);
    engine::Transform& sprite = brick.mainSprite->GetTransform();
    engine::Vector3 rest = sprite.LocalPosition();
    EffectManager::Instance()->SpringAllBricks(brick.Center() - engine::Vector2(3, 0));
    Run(0.2f);
    EXPECT_NEAR(sprite.LocalPosition().x, rest.x + 0.25f, 0.01f);
    EffectManager::Instance()->SpringAllBricks(brick.Center() - engine::Vector2(0, 1));
    Run(0.6f);
    EXPECT_LT((sprite.LocalPosition() - rest).Length(), 0.001f);
}

TEST_F(Effects, AnImageLeavesACopyOfItsSize) {
    engine::Object& canvas =
        Make(R"({ "rect": {}, "components": { "Canvas": { "mode": "Camera", "reference": [1080, 1920], "order": 3 } }, "children": [
        { "name": "Picture", "rect": { "size": [126, 126] }, "components": { "CanvasImage": { "sprite": "icons/heart" } } } ] })");
    Step();
    EffectManager::Instance()->GenerateImageEffect(*canvas.GetInChildren<engine::CanvasImage>(), {.zoom = {2, 2, 2}, .time = 0.2f});
    auto copies = engine::FindObject("Copy");
    ASSERT_TRUE(copies);
    auto* copy = copies->Get<engine::SpriteRenderer>();
    EXPECT_EQ(copy->order, 4);
    EXPECT_NEAR(copy->sprite->UnitSize().x * copy->GetTransform().Scale().x, 1, 0.02f) << "a cell of the field";
    Run(0.3f);
    EXPECT_FALSE(copies->IsActive());
}

TEST_F(Effects, OneWaveAtATime) {
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    EffectManager::Instance()->WaveCamera({0, 0}, 0.5f);
    EffectManager::Instance()->WaveCamera({0, 0}, 0.9f);
    EXPECT_EQ(passes.postProcessList.size(), 1u);
    EXPECT_FLOAT_EQ(passes.waveEffectParameters.refractionStrength, 0.5f);
    Run(0.6f);
    EXPECT_TRUE(passes.postProcessList.empty());
}

TEST_F(Effects, AZoomNeverStaysInTheView) {
    auto* cameras = CameraManager::Instance();
    float size = cameras->mainCamera->size;
    EffectManager::Instance()->ShakeCameraSize(0.4f, -1, false);
    Run(0.2f);
    EXPECT_LT(cameras->mainCamera->size, size);
    EXPECT_EQ(cameras->GetMainSize(), size) << "whoever remembers the size now gets it without the pulse";
    Run(0.4f);
    EXPECT_FLOAT_EQ(cameras->mainCamera->size, size);
}

TEST_F(Effects, LowerQualityLeavesOutWhatEmitsMost) {
    auto* bomb = engine::Load<engine::Template>("effects/bomb");
    EffectQuality& quality = ProjectSetting::Get().effectQuality;
    for (auto [chosen, systems] : {std::pair(EffectQuality::Middle, 2u), {EffectQuality::High, 3u}}) {
        quality = chosen;
        engine::Object* shown = EffectManager::Instance()->GenerateEffect(bomb, {0, 0});
        EXPECT_EQ(shown->GetAllInChildren<engine::ParticleSystem>().size(), systems);
        EffectManager::Instance()->DestroyEffect(shown);
    }
}
