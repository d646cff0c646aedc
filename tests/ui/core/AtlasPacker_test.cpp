#include "ui/core/AtlasPacker.h"

#include <gtest/gtest.h>

namespace Lumora {
namespace {

struct AtlasPackerTest : ::testing::Test {
    /// Inserts a picture and returns its place, padding included. The rectangle is empty if there is no room.
    engine::Rect Insert(float width, float height) {
        engine::Rect rect;
        if (!packer.Insert(++last, {width, height}, rect)) return {};
        return {rect.x - 1, rect.y - 1, rect.width + 2, rect.height + 2};
    }
    AtlasPacker packer{{512, 512}};
    int last = 0;
};

TEST_F(AtlasPackerTest, FillsShelves) {
    EXPECT_EQ(Insert(100, 50), engine::Rect(0, 0, 100, 50));
    EXPECT_EQ(Insert(200, 30), engine::Rect(100, 0, 200, 30));
    EXPECT_EQ(Insert(100, 60), engine::Rect(0, 50, 100, 60));
    EXPECT_EQ(Insert(200, 20), engine::Rect(100, 30, 200, 20)) << "on top of the lower one";
    EXPECT_EQ(Insert(250, 10), engine::Rect(100, 50, 250, 10)) << "the first shelf has 212 left";
}

TEST_F(AtlasPackerTest, AFreedPlaceIsReusedOrDivided) {
    Insert(100, 50);
    Insert(412, 50);
    EXPECT_TRUE(packer.Remove(1));
    EXPECT_FALSE(packer.Remove(1));
    EXPECT_EQ(Insert(100, 50), engine::Rect(0, 0, 100, 50));
    EXPECT_TRUE(packer.Remove(3));
    EXPECT_EQ(Insert(40, 20), engine::Rect(0, 0, 40, 20));
    EXPECT_EQ(Insert(60, 50), engine::Rect(0, 50, 60, 50)) << "what was divided stays so";
}

TEST_F(AtlasPackerTest, APictureStaysForAsLongAsSomebodyShowsIt) {
    engine::Rect first, again;
    ASSERT_TRUE(packer.Insert(7, {512, 512}, first));
    ASSERT_TRUE(packer.Find(7, again));
    EXPECT_EQ(first, engine::Rect(1, 1, 510, 510));
    EXPECT_EQ(again, first);
    packer.Remove(7);
    EXPECT_EQ(Insert(10, 10), engine::Rect()) << "one user is left";
    packer.Remove(7);
    EXPECT_TRUE(packer.IsEmpty());
    EXPECT_EQ(Insert(10, 10), engine::Rect(0, 0, 10, 10));
}

// Packers move in memory when their atlas gets another texture.
TEST_F(AtlasPackerTest, APictureThatFillsTheTextureIsFreedAfterAMove) {
    Insert(512, 512);
    AtlasPacker moved = std::move(packer);
    moved.Remove(1);
    packer = std::move(moved);
    EXPECT_EQ(Insert(512, 512), engine::Rect(0, 0, 512, 512));
}

}  // namespace
}  // namespace Lumora
