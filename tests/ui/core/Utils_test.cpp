#include "ui/core/Utils.h"

#include <cmath>

#include "engine/render/Mesh.h"
#include "support/engine/EngineTest.h"

namespace Lumora {
namespace {

class UtilsTest : public test::EngineTest {};

TEST_F(UtilsTest, BoundsEncloseATurnedMesh) {
    engine::Object& parent = Make("{}");
    engine::Object& child = Make(R"({ "components": { "MeshRenderer": {} } })", &parent);
    child.Get<engine::MeshRenderer>()->mesh.positions = {{-1, -1}, {1, 1}};
    child.GetTransform().SetPosition({5, 0});
    child.GetTransform().SetAngle(45);
    const float half = std::sqrt(2.0f);
    const engine::Rect alone = Utils::GetMeshBounds(parent, false), both = Utils::GetMeshBounds(parent, true);
    EXPECT_NEAR(alone.x, 5 - half, 1e-4);
    EXPECT_NEAR(alone.width, 2 * half, 1e-4);
    EXPECT_NEAR(alone.height, 2 * half, 1e-4);
    EXPECT_EQ(both.x, 0) << "the place of the object itself, too";
    EXPECT_NEAR(both.Right(), 5 + half, 1e-4);
}

}  // namespace
}  // namespace Lumora
