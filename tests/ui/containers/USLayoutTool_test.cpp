#include "ui/containers/USLayoutTool.h"

#include <optional>

#include "support/engine/EngineTest.h"

namespace {

using engine::Vector2;
using engine::Vector4;
using Lumora::EAxis;
using Lumora::USLayoutTool;
using Range = std::pair<int, int>;

/// A view of 500 x 100 with virtual items in a row, 10 units between them.
class SingleLineTest : public test::EngineTest {
protected:
    SingleLineTest() {
        engine::Object& view = Make(R"({"rect": {"size": [500, 100]}, "children": [{"name": "Content", "rect": {"size": [500, 100]}}]})");
        tool.isVirtual = true;
        tool.onGetVirtualSize = [this](int index, int axis, float) { return axis == tool.MainAxis() ? sizes[static_cast<size_t>(index)] : 40; };
        tool.Init(nullptr, dynamic_cast<engine::RectTransform*>(&view.GetTransform()),
                  dynamic_cast<engine::RectTransform*>(&view.FindChild("Content")->GetTransform()));
        tool.SetColSpacing(10);
        tool.SetRowSpacing(10);
    }

    void Arrange(std::vector<float> itemSizes) {
        sizes = std::move(itemSizes);
        tool.virtualNum = static_cast<int>(sizes.size());
        tool.PrepareLayout();
        tool.CalculateLayout();
        tool.SetLayout();
    }
    std::optional<Range> InView(float begin, float end) const {
        int first, last;
        if (!tool.TryGetLoopIndexFromViewRange(Along(begin, end), first, last)) return std::nullopt;
        return Range(first, last);
    }
    int Middle(float begin, float end) const {
        int index;
        EXPECT_TRUE(tool.TryGetLoopMidIndexFromViewRange(Along(begin, end), index));
        return index;
    }
    Vector4 Along(float begin, float end) const { return tool.MainAxis() == 0 ? Vector4{begin, 0, end, 100} : Vector4{0, begin, 100, end}; }

    USLayoutTool tool;
    std::vector<float> sizes;
};

TEST_F(SingleLineTest, TheLineRepeatsInBothDirections) {
    Arrange({100, 100, 100});
    EXPECT_EQ(tool.Period(), 320);
    EXPECT_EQ(tool.GetLoopCachedTrans(4).inset[0], 430);
    EXPECT_EQ(tool.GetLoopCachedTrans(-1).inset[0], -100);
    EXPECT_EQ(tool.ItemAt(-4), 2);
    EXPECT_EQ(InView(300, 500), Range(2, 4));
    EXPECT_EQ(Middle(300, 500), 3);
    EXPECT_EQ(InView(-430, -110), Range(-4, -2)) << "gaps belong to nobody";
    EXPECT_EQ(InView(102, 107), Range(1, 1)) << "in a gap, the next item";
    EXPECT_EQ(InView(3200310, 3200330), Range(30002, 30003));
}

TEST_F(SingleLineTest, AFlippedLineCountsFromTheOtherEdge) {
    tool.SetLayoutType(EAxis::Vertical);
    tool.SetFlipVertical(true);
    Arrange({100, 100, 100});
    EXPECT_EQ(InView(0, 320), Range(0, 2));
    EXPECT_EQ(InView(325, 400), Range(-1, -1)) << "further down, the indices fall";
    EXPECT_EQ(tool.GetLoopOffsetPos(0) - tool.GetLoopOffsetPos(3), 320);
    EXPECT_EQ(Middle(0, 100), 2);
}

TEST_F(SingleLineTest, TheOuterItemsCanStandInTheMiddle) {
    tool.useCenterOffset = true;
    Arrange({100, 100, 60});
    EXPECT_EQ(tool.GetCachedTrans(0).inset[0], 200);
    EXPECT_EQ(tool.PreferredSize(), (Vector2{200 + 280 + 220, 40}));
    EXPECT_EQ(tool.PreferredBaseSize(), (Vector2{280, 40}));
    Arrange({});
    EXPECT_EQ(tool.PreferredSize().x, 0);
}

TEST_F(SingleLineTest, AShortLineStandsWhereItsAlignmentSays) {
    tool.SetHorizontalAlignment(Lumora::EHorizontalAlignment::Right);
    tool.SetVerticalAlignment(Lumora::EVerticalAlignment::Middle);
    Arrange({100, 100});
    EXPECT_EQ(tool.GetCachedTrans(0).inset, (std::array<float, 2>{290, 30}));
    tool.disableMainOffset = true;
    tool.SetVerticalAlignment(Lumora::EVerticalAlignment::Fill);
    tool.SetPadding(Lumora::FMargin(7, 0, 20, 10));
    Arrange({100, 100});
    EXPECT_EQ(tool.GetCachedTrans(0).inset, (std::array<float, 2>{7, 20}));
    EXPECT_EQ(tool.GetCachedTrans(0).size, (std::array<float, 2>{100, 70}));
    EXPECT_EQ(tool.PreferredSize().y, 100);
}

TEST_F(SingleLineTest, WithoutItemsOrLengthThereIsNoLoop) {
    for (const std::vector<float>& none : {std::vector<float>{}, std::vector<float>{0.5f}, std::vector<float>{-300, 100}}) {
        Arrange(none);
        EXPECT_FALSE(tool.HasLoop());
        EXPECT_EQ(InView(0, 500), std::nullopt);
        EXPECT_EQ(tool.GetTargetLoopCenterOffsetAtIndex(3), Vector2{});
        EXPECT_EQ(tool.GetLoopCachedTrans(3), Lumora::FItemRect{});
    }
}

}  // namespace
