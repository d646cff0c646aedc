#include "ui/drawables/UParticle.h"

#include "engine/canvas/CanvasRenderer.h"
#include "support/ui/UiTest.h"

using namespace Lumora;
using engine::Vector3;

namespace {

struct UParticleTest : test::UiTest {
    /// Makes one particle that stands still, 2 x 2 large, at the system's middle.
    UParticle& MakeParticle(const std::string& system = "") {
        return MakeWidget<UParticle>(R"({ "rect": { "size": [10, 10] }, "components": { "ParticleSystem": { "bursts": [{ "count": 1 }],
            "life": [0.5, 0.5], "speed": [0, 0], "size": [2, 2])" +
                                     system + R"( }, "UParticle": { "scale": 10 } } })");
    }
    static engine::Rect Drawn(const UParticle& particle) { return particle.CanvasRenderer()->GetMesh().Bounds(); }
    static void ExpectNear(const engine::Rect& found, const engine::Rect& expected) {
        EXPECT_NEAR(found.x, expected.x, 0.01f);
        EXPECT_NEAR(found.y, expected.y, 0.01f);
        EXPECT_NEAR(found.width, expected.width, 0.01f);
        EXPECT_NEAR(found.height, expected.height, 0.01f);
    }
};

TEST_F(UParticleTest, SparksBeginAtTheirWidget) {
    UParticle& local = MakeParticle(R"(, "isLocal": true)");
    UParticle& free = MakeParticle();
    for (UParticle* particle : {&local, &free}) {
        particle->SetAnchoredPosition({300, 200});
        particle->GetTransform().SetLocalAngle(90);
        particle->GetTransform().SetLocalScale({2, 2, 2});
        particle->CachedParticleSystem()->Play();
    }
    Step(4);
    ExpectNear(Drawn(local), {-10, -10, 20, 20});
    ExpectNear(Drawn(free), {-10, -10, 20, 20});

    // Particles that are not local stay in place when the widget moves by 40 units. In the space of the rotated widget, whose scale is 2, they move
    // by 20 units along y.
    local.SetAnchoredPosition({340, 200});
    free.SetAnchoredPosition({340, 200});
    Step(3);
    ExpectNear(Drawn(local), {-10, -10, 20, 20});
    ExpectNear(Drawn(free), {-10, 10, 20, 20});
}

TEST_F(UParticleTest, ItsMaterialGetsWhatClipsMove) {
    engine::Material material(nullptr);
    UParticle& particle = MakeParticle();
    particle.SetMaterial(&material);
    particle.animatableProperties = {{"_Glow", ShaderPropertyType::Float}};
    particle.CachedParticleSystem()->properties.Set(engine::PropertyId("_Glow"), 3.0f);
    particle.CachedParticleSystem()->properties.Set(engine::PropertyId("_Other"), 3.0f);
    particle.OnAnimationWrote();
    Step();
    EXPECT_EQ(material.GetFloat("_Glow"), 3);
    EXPECT_EQ(material.GetFloat("_Other"), 0);
    particle.SetMaterial(nullptr);
    Step();
}

TEST_F(UParticleTest, TheLastSparkGoesToo) {
    UParticle& particle = MakeParticle(R"(, "isLocal": true)");
    Step(4);
    EXPECT_EQ(particle.CanvasRenderer()->GetMesh().positions.size(), 4u);
    Run(2);
    EXPECT_TRUE(particle.CanvasRenderer()->GetMesh().IsEmpty());
}

TEST_F(UParticleTest, OldSparksDontComeBackWithTheirWidget) {
    UParticle& particle = MakeParticle(R"(, "isLocal": true, "playsAtStart": false)");
    for (int i = 0; i < 2; ++i) {  // hides the widget first in a frame that built the mesh, then in one that did not
        particle.CachedParticleSystem()->Play();
        Step(4);
        particle.SetVisibility(EVisibility::Hidden);
        Step();
        particle.SetVisibility(EVisibility::Visible);
        Step();
        EXPECT_TRUE(particle.CanvasRenderer()->GetMesh().IsEmpty());
    }
}

TEST_F(UParticleTest, HidingTakesAllAwayAndTrailsHaveAWidgetOfTheirOwn) {
    UParticle& particle = MakeParticle(R"(, "maxParticles": 100, "bursts": [{ "count": 80 }], "speed": [5, 5], "trail": { "isOn": true })");
    Step(4);
    engine::ParticleSystem& system = *particle.CachedParticleSystem();
    EXPECT_EQ(system.Count(), UParticle::PARTICLE_LIMIT);
    ASSERT_TRUE(particle.TrailParticle());
    EXPECT_FALSE(particle.TrailParticle()->CanvasRenderer()->GetMesh().IsEmpty());

    particle.SetVisibility(EVisibility::Hidden);
    EXPECT_EQ(system.Count(), 0);
    EXPECT_FALSE(system.IsPlaying());
    system.trail.isOn = false;
    particle.SetVisibility(EVisibility::Visible);
    Step(2);
    EXPECT_EQ(system.Count(), UParticle::PARTICLE_LIMIT);
    EXPECT_EQ(particle.GetObject().Children().size(), 1u);
    EXPECT_EQ(particle.TrailParticle()->Visibility(), EVisibility::Collapsed);
}

}  // namespace
