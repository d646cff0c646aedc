#include "ui/containers/ULayoutTool.h"

#include <cmath>

#include "engine/base/Random.h"
#include "support/engine/EngineTest.h"

namespace {

using engine::Vector2;
using engine::Vector4;
using Lumora::EAxis;
using Lumora::EHorizontalAlignment;
using Lumora::EPagination;
using Lumora::FItemRect;
using Lumora::ULayoutTool;

/// A view with a content inside, and virtual items whose sizes the test gives.
class LayoutToolTest : public test::EngineTest {
protected:
    LayoutToolTest() {
        engine::Object& view = Make(
            R"({"rect": {"size": [100, 100]}, "children": [{"name": "Content", "rect": {"anchorMin": [0, 1], "anchorMax": [0, 1], "pivot": [0, 1], "position": [0, 0, 0]}}]})");
        view_ = dynamic_cast<engine::RectTransform*>(&view.GetTransform());
        content_ = dynamic_cast<engine::RectTransform*>(&view.FindChild("Content")->GetTransform());
        tool.SetLayoutType(EAxis::Vertical);
        tool.isVirtual = true;
        tool.onGetVirtualSize = [this](int index, int axis, float) {
            const Vector2 size = sizes[static_cast<size_t>(index)];
            return axis == 0 ? size.x : size.y;
        };
        tool.Init(nullptr, view_, content_);
    }

    void Arrange(float width, float height, std::vector<Vector2> itemSizes) {
        view_->SetSize({width, height});
        sizes = std::move(itemSizes);
        tool.virtualNum = static_cast<int>(sizes.size());
        tool.PrepareLayout();
        tool.CalculateLayout();
        content_->SetSize(tool.PreferredSize());
        tool.SetLayout();
    }

    std::vector<float> Insets(int axis) const {
        std::vector<float> insets;
        for (int i = 0; i < tool.ChildrenCount(); ++i) insets.push_back(tool.GetCachedTrans(i).inset[static_cast<size_t>(axis)]);
        return insets;
    }

    ULayoutTool tool;
    std::vector<Vector2> sizes;
    engine::RectTransform *view_, *content_;
};

using Places = std::vector<float>;

TEST_F(LayoutToolTest, ItemsFillLinesAndAShortLineCanCountAsFull) {
    tool.SetColCount(2);
    tool.SetPadding(Lumora::FMargin(0, 0, 20, 10));
    Arrange(400, 300, std::vector<Vector2>(5, {100, 50}));
    EXPECT_EQ(tool.PreferredSize(), (Vector2{200, 180}));
    EXPECT_EQ(Insets(0), (Places{0, 100, 0, 100, 0}));
    EXPECT_EQ(Insets(1), (Places{20, 20, 70, 70, 120}));

    tool.SetHorizontalAlignment(EHorizontalAlignment::Center);
    Arrange(400, 300, std::vector<Vector2>(5, {100, 50}));
    EXPECT_EQ(Insets(0), (Places{100, 200, 100, 200, 150})) << "each row by itself";
    tool.SetVirtualFill(true);
    Arrange(400, 300, std::vector<Vector2>(5, {100, 50}));
    EXPECT_EQ(Insets(0), (Places{100, 200, 100, 200, 100}));
    tool.SetVirtualFill(false);
    tool.SetGroupAlignment(false);
    Arrange(400, 300, std::vector<Vector2>(5, {100, 50}));
    EXPECT_EQ(Insets(0), (Places{100, 200, 100, 200, 100})) << "all rows like the widest";
}

TEST_F(LayoutToolTest, LinesBreakWhereTheNextItemWouldNotFit) {
    tool.SetColCount(0);
    tool.SetColSpacing(10);
    Arrange(250, 300, {{100, 50}, {100, 80}, {100, 50}, {300, 50}, {100, 50}});
    EXPECT_EQ(Insets(0), (Places{0, 110, 0, 0, 0}));
    EXPECT_EQ(Insets(1), (Places{0, 0, 80, 130, 180})) << "a line is as high as its highest item, and one too long stands alone";
    EXPECT_EQ(tool.PreferredSize().x, 250);
}

TEST_F(LayoutToolTest, FillSharesTheRoomAndSpreadingSharesTheGaps) {
    tool.SetColCount(3);
    tool.SetColSpacing(10);
    tool.SetHorizontalAlignment(EHorizontalAlignment::Fill);
    Arrange(320, 300, std::vector<Vector2>(3, {5, 50}));
    EXPECT_EQ(Insets(0), (Places{0, 110, 220}));
    EXPECT_EQ(tool.GetCachedTrans(2).size[0], 100);

    tool.SetHorizontalAlignment(EHorizontalAlignment::Left);
    tool.SetColSpacing(0);
    tool.SetEnabledCrossSpacing(true);
    Arrange(400, 300, std::vector<Vector2>(3, {100, 50}));
    EXPECT_EQ(Insets(0), (Places{0, 150, 300}));
    tool.SetEnabledCrossSidesSpacing(true);
    Arrange(400, 300, std::vector<Vector2>(3, {100, 50}));
    EXPECT_EQ(Insets(0), (Places{25, 150, 275}));
}

TEST_F(LayoutToolTest, PagesAreAsLargeAsTheView) {
    tool.SetPaginationType(EPagination::Vertical);
    tool.SetRowCount(2);
    Arrange(100, 300, std::vector<Vector2>(5, {100, 50}));
    EXPECT_EQ(tool.PageCount(), 3);
    EXPECT_EQ(tool.PreferredSize().y, 900);
    EXPECT_EQ(Insets(1), (Places{0, 50, 300, 350, 600}));

    int first, last;
    ASSERT_TRUE(tool.TryGetIndexFromPage(0, first, last));
    EXPECT_EQ(std::pair(first, last), std::pair(0, 3)) << "the next page is already there while the view moves";
    ASSERT_TRUE(tool.TryGetIndexFromPage(2, first, last));
    EXPECT_EQ(std::pair(first, last), std::pair(4, 4));
    EXPECT_FALSE(tool.TryGetIndexFromPage(3, first, last));

    tool.SetFlipVertical(true);
    Arrange(100, 300, std::vector<Vector2>(5, {100, 50}));
    ASSERT_TRUE(tool.TryGetIndexFromPage(0, first, last));
    EXPECT_EQ(std::pair(first, last), std::pair(2, 4)) << "the last items come first";
    tool.SetPaginationType(EPagination::Horizontal);  // the pages stand side by side, the lines of a page below one another
    Arrange(100, 300, std::vector<Vector2>(5, {100, 50}));
    ASSERT_TRUE(tool.TryGetIndexFromPage(0, first, last));
    EXPECT_EQ(std::pair(first, last), std::pair(0, 3));

    tool.SetPaginationType(EPagination::Vertical);
    tool.SetFlipVertical(false);
    tool.SetRowCount(0);
    Arrange(100, 100, {{100, 150}, {100, 50}, {100, 40}, {100, 30}});
    EXPECT_EQ(Insets(1), (Places{0, 100, 150, 200})) << "a line higher than the page has one of its own";
}

TEST_F(LayoutToolTest, TheViewMeetsTheSameItemsFromEitherEdge) {
    for (bool isFlipped : {false, true}) {
        tool.SetFlipVertical(isFlipped);
        Arrange(100, 200, std::vector<Vector2>(5, {100, 100}));
        int first, last;
        ASSERT_TRUE(tool.TryGetIndexFromViewRange({0, 150, 100, 350}, first, last));
        EXPECT_EQ(std::pair(first, last), std::pair(1, 3));
        EXPECT_FALSE(tool.TryGetIndexFromViewRange({0, 500, 100, 700}, first, last));
        ASSERT_TRUE(tool.TryGetMidIndexFromViewRange({0, 60, 100, 260}, first));
        EXPECT_EQ(first, isFlipped ? 3 : 1);
        EXPECT_EQ(tool.GetTargetOffsetAtIndex(1).y, isFlipped ? 300 : 100);
        EXPECT_EQ(tool.GetTargetOffsetAtIndex(5), Vector2{});
    }
}

/// Finds the tool's answers by a linear search, to compare them with the tool's own.
struct PlainWalk {
    const ULayoutTool& tool;
    float contentSize;

    int Count() const { return tool.ChildrenCount(); }
    int IndexAt(int step) const { return tool.FlipMainAxis() ? Count() - 1 - step : step; }
    float Near(int step) const {
        const FItemRect& rect = tool.GetCachedTrans(IndexAt(step));
        return tool.FlipMainAxis() ? contentSize - rect.End(1) : rect.inset[1];
    }
    float Far(int step) const { return Near(step) + tool.GetCachedTrans(IndexAt(step)).size[1]; }

    std::pair<int, int> Range(float begin, float end) const {
        if (Near(0) >= end || Far(Count() - 1) <= begin) return {-1, -1};
        int from = 0;
        while (from < Count() && Far(from) <= begin) ++from;
        if (from == Count()) return {-1, -1};
        int until = from;
        while (until + 1 < Count() && Near(until + 1) < end) ++until;
        return std::minmax(IndexAt(from), IndexAt(until));
    }
    int Top(float begin) const {
        int step = 0;
        while (step + 1 < Count() && std::abs(Near(step + 1) - begin) <= std::abs(Near(step) - begin)) ++step;
        return IndexAt(step);
    }
};

TEST_F(LayoutToolTest, SearchingByHalvesFindsWhatAWalkFinds) {
    engine::RandomGenerator random(7);
    for (int round = 0; round < 200; ++round) {
        tool.SetFlipVertical(random.Range(0, 2) == 1);
        tool.SetColCount(random.Range(1, 4));
        tool.SetRowSpacing(random.Range(0, 20));
        tool.SetPaginationType(random.Range(0, 4) == 0 ? EPagination::Vertical : EPagination::None);
        tool.SetRowCount(random.Range(0, 3));
        std::vector<Vector2> some(static_cast<size_t>(random.Range(1, 30)));
        for (Vector2& size : some) size = {50, random.Range(10.0f, 200.0f)};
        Arrange(200, 300, some);

        const PlainWalk walk{tool, tool.PreferredSize().y};
        for (float begin = -300; begin < walk.contentSize + 100; begin += 37) {
            const Vector4 view{0, begin, 200, begin + 300};
            int first, last, top;
            const bool isFound = tool.TryGetIndexFromViewRange(view, first, last);
            ASSERT_EQ(std::pair(first, last), walk.Range(begin, begin + 300)) << "round " << round << ", from " << begin;
            ASSERT_EQ(isFound, first >= 0);
            ASSERT_TRUE(tool.TryGetTopIndexFromViewRange(view, top));
            ASSERT_EQ(top, walk.Top(begin)) << "round " << round << ", from " << begin;
        }
    }
}

TEST_F(LayoutToolTest, ItemsThatAreAlikeStandWhereTheyWouldOneByOne) {
    engine::RandomGenerator random(7);
    for (int round = 0; round < 200; ++round) {
        tool.SetLayoutType(random.Range(0, 2) == 1 ? EAxis::Vertical : EAxis::Horizontal);
        tool.SetFlipVertical(random.Range(0, 2) == 1);
        tool.SetColCount(random.Range(1, 4));
        tool.SetRowCount(random.Range(1, 4));
        tool.SetRowSpacing(random.Range(0, 20));
        tool.SetColSpacing(random.Range(-5, 20));
        tool.SetHorizontalAlignment(static_cast<EHorizontalAlignment>(random.Range(0, 4)));
        tool.SetVerticalAlignment(static_cast<Lumora::EVerticalAlignment>(random.Range(0, 4)));
        tool.SetGroupAlignment(random.Range(0, 2) == 1);
        tool.SetVirtualFill(random.Range(0, 2) == 1);
        tool.SetPadding(Lumora::FMargin(random.Range(0, 9), 5, 7, random.Range(0, 9)));
        const std::vector<Vector2> alike(static_cast<size_t>(random.Range(1, 12)), {50, 70});
        Vector2 size[2];
        std::vector<FItemRect> places[2];
        for (bool isAlike : {false, true}) {
            tool.virtualSameSize = isAlike;
            Arrange(300, 260, alike);
            size[isAlike] = tool.PreferredSize();
            for (int i = 0; i < tool.ChildrenCount(); ++i) places[isAlike].push_back(tool.GetCachedTrans(i));
        }
        EXPECT_EQ(size[0], size[1]) << round;
        ASSERT_EQ(places[0].size(), places[1].size());
        for (size_t i = 0; i < alike.size(); ++i)
            for (size_t axis = 0; axis < 2; ++axis) {
                ASSERT_NEAR(places[0][i].inset[axis], places[1][i].inset[axis], 1e-3f) << round;
                ASSERT_NEAR(places[0][i].size[axis], places[1][i].size[axis], 1e-3f) << round;
            }
    }
}

}  // namespace
