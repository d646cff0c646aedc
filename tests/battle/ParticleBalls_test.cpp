#include "battle/ParticleBalls.h"

#include "engine/physics/Body.h"
#include "support/engine/EngineTest.h"

using namespace Vantorel;
using engine::Object, engine::Vector2;

namespace {

struct ParticleBallsTest : test::EngineTest {
    static Object& Box(Vector2 place, Vector2 size) {
        Object& box = engine::MakeObject("box");
        box.GetTransform().SetPosition(place);
        box.Add<engine::BoxCollider>().size = size;
        return box;
    }
};

}  // namespace

TEST_F(ParticleBallsTest, FlyOneAfterTheOtherReboundPushAndEndInTheirTarget) {
    Object& crate = Box({4, 0}, {1, 1});  // its left side is 3.5 units from where the balls start
    auto& body = crate.Add<engine::Body>();
    body.mass = 10;
    Object& target = Box({-3, 0}, {1, 1});
    target.Get<engine::Collider>()->isTrigger = true;

    Object& emitter = engine::MakeObject("emitter");
    auto& balls = emitter.Add<ParticleBalls>();
    balls.Triggergameobject = &target;
    balls.InitializedBallsManager();
    auto& particles = *emitter.Get<engine::ParticleSystem>();
    Run(0.5f);
    EXPECT_EQ(particles.Count(), 0) << "they wait for their start";

    balls.EmitRotation = -90;
    balls.UpdateParticleBalls();
    Run(0.5f);
    ASSERT_EQ(particles.Count(), 2);
    EXPECT_NEAR(particles.Particles()[0].velocity.x, 5, 1e-3f);
    Run(0.4f);
    EXPECT_NEAR(particles.Particles()[0].velocity.x, -5, 1e-3f);
    EXPECT_GT(body.Velocity().x, 0);
    Run(0.5f);
    EXPECT_EQ(particles.Count(), 5);
    Run(3);
    EXPECT_EQ(particles.Count(), 0) << "all have come back and into the target";
}
