#include "ui/core/VertexHelper.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace Lumora {
namespace {

using ::testing::ElementsAre;

std::array<UIVertex, 4> Square(float left) {
    return {{{.position = {left, 0}}, {.position = {left, 1}}, {.position = {left + 1, 1}}, {.position = {left + 1, 0}}}};
}

TEST(VertexHelper, AQuadIsTwoTriangles) {
    VertexHelper helper;
    helper.AddUIVertexQuad(Square(0));
    helper.AddUIVertexQuad(Square(2));
    EXPECT_THAT(helper.Streams().indices, ElementsAre(0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4));
}

TEST(VertexHelper, EffectsReadAndRewriteTheShapeAsTriangles) {
    VertexHelper helper;
    helper.AddUIVertexQuad(Square(0));
    std::vector<UIVertex> stream;
    helper.GetUIVertexStream(stream);
    ASSERT_EQ(stream.size(), 6u);
    EXPECT_EQ(stream[5].position, stream[0].position);
    for (UIVertex& vertex : stream) vertex.position.x += 5;
    helper.AddUIVertexTriangleStream(stream);
    EXPECT_EQ(helper.CurrentVertCount(), 6);
    EXPECT_EQ(helper.GetUIVertex(3).position, engine::Vector3(6, 1));
}

TEST(VertexHelper, FurtherValuesExistFromTheFirstUnusualOneOn) {
    VertexHelper helper;
    helper.AddVert({0, 0}, {1, 2, 3, 4}, {0.5f, 0.5f, 0, 0});
    EXPECT_TRUE(helper.Streams().uv1.empty());
    UIVertex special{.uv1 = {1, 2, 3, 4}, .tangent = {0, 1, 0, 1}};
    helper.AddVert(special);
    helper.AddVert({0, 0}, {}, {});
    EXPECT_EQ(helper.GetUIVertex(0).uv1, engine::Vector4());
    EXPECT_EQ(helper.GetUIVertex(0).tangent, DEFAULT_TANGENT);
    EXPECT_EQ(helper.GetUIVertex(1).tangent, special.tangent);
    EXPECT_EQ(helper.GetUIVertex(2).tangent, DEFAULT_TANGENT);
    EXPECT_EQ(helper.GetUIVertex(2).uv1, engine::Vector4());
    EXPECT_TRUE(helper.Streams().uv2.empty());
}

TEST(VertexHelper, TooManyCornersAreRefusedAndLeaveTheMeshEmpty) {
    VertexHelper helper;
    for (int i = 0; i < VertexHelper::VERTEX_LIMIT - 1; ++i) helper.AddVert({}, {}, {});
    engine::Mesh mesh;
    helper.FillMesh(mesh);
    EXPECT_EQ(mesh.positions.size(), 64999u);
    helper.AddVert({}, {}, {});
    EXPECT_THROW(helper.FillMesh(mesh), std::length_error);
    EXPECT_TRUE(mesh.positions.empty());
}

}  // namespace
}  // namespace Lumora
