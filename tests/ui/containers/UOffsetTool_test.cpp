#include "ui/containers/UOffsetTool.h"

#include "support/ui/UiTest.h"
#include "ui/containers/USLayoutTool.h"

namespace {

using engine::Curve;
using Lumora::UOffsetTool;
using Lumora::UWidget;

/// A container of 100 x 300, and in it a column of ten items of 100 x 100.
class OffsetToolTest : public test::UiTest {
protected:
    OffsetToolTest()
        : host(&MakeWidget(R"({"rect": {"size": [100, 300]}, "components": {"UWidget": {}}, "children": [
            {"name": "Content", "rect": {"anchorMin": [0, 1], "anchorMax": [0, 1], "pivot": [0, 1], "position": [0, 0, 0], "size": [100, 1000]}}]})")) {
        view_ = host->GetRectTransform();
        content_ = dynamic_cast<engine::RectTransform*>(&host->GetObject().FindChild("Content")->GetTransform());
        for (int i = 0; i < 10; ++i)
            items.emplace_back(&MakeWidget(R"({"rect": {"size": [100, 100]}, "components": {"UWidget": {}}})", &content_->GetObject()));
        layout.SetLayoutType(Lumora::EAxis::Vertical);
        layout.Init(host.Get(), view_, content_);
        tool.enabledOffset = true;
        tool.Init(host.Get(), {host.Get(), [this] { Refresh(); }});
        Arrange();
    }
    ~OffsetToolTest() override { tool.End(); }

    void Arrange() {
        layout.PrepareLayout();
        layout.CalculateLayout();
        layout.SetLayout();
    }
    void Refresh() {
        ++refreshes;
        tool.DoGeneralOffset(items, 0, *content_, *view_, layout);
    }
    float Opacity(size_t item) const { return items[item]->RenderOpacity(); }
    /// Returns how far the middle of an item lies below the view's upper edge.
    float Place(size_t item) const { return view_->GetRect().height / 2 - view_->ToLocal(items[item]->Position()).y; }

    engine::Ref<UWidget> host;
    std::vector<engine::Ref<UWidget>> items;
    Lumora::USLayoutTool layout;
    UOffsetTool tool;
    int refreshes = 0;
    engine::RectTransform *view_, *content_;
};

TEST_F(OffsetToolTest, ItemsArriveOneAfterTheOtherAndAllOfThemAtTheEnd) {
    tool.start.enabled = true;
    tool.start.added.alpha = Curve::Linear(0, -1, 0.1f, 0);
    tool.Enable();
    EXPECT_EQ(Opacity(0), 0);
    Run(0.15f);
    EXPECT_EQ(Opacity(0), 1);
    EXPECT_GT(Opacity(1), 0);
    EXPECT_LT(Opacity(1), 1);
    EXPECT_EQ(Opacity(2), 0) << "not begun yet";
    Run(0.2f);
    for (size_t i = 0; i < items.size(); ++i) EXPECT_EQ(Opacity(i), 1) << i;

    tool.enabledOffset = false;
    refreshes = 0;
    tool.Enable();
    Run(0.2f);
    EXPECT_EQ(refreshes, 0);
}

TEST_F(OffsetToolTest, LeavingFirstFinishesArriving) {
    tool.start.enabled = tool.end.enabled = true;
    tool.start.added.posX = tool.end.added.posX = Curve::Linear(0, 0, 0.2f, 50);
    tool.PlayStartAnim(0);
    Run(0.1f);
    tool.PlayEndAnim(0);
    EXPECT_EQ(tool.start.progress, 1);
    EXPECT_FALSE(tool.start.isActive);
    EXPECT_EQ(tool.end.progress, 0);
    EXPECT_TRUE(tool.end.isActive);
    host->SetActive(false);
    EXPECT_EQ(tool.end.progress, 1) << "a closed container does not stay half-way";
}

TEST_F(OffsetToolTest, WhoHasLeftStaysAway) {
    tool.end.enabled = true;
    tool.end.added.alpha = Curve::Linear(0, 0, 0.1f, -1);
    tool.PlayEndAnim(0);
    Run(0.15f);
    EXPECT_EQ(Opacity(0), 0);
    EXPECT_EQ(Opacity(2), 1) << "not begun yet";
    Run(0.2f);
    for (size_t i = 0; i < items.size(); ++i) EXPECT_EQ(Opacity(i), 0) << i;
    Refresh();
    EXPECT_EQ(Opacity(0), 1);
}

TEST_F(OffsetToolTest, LooksFollowThePlaceInTheView) {
    tool.enabledAlpha = true;
    tool.curves.alpha = Curve::Linear(0, 0, 1, 1);
    content_->SetAnchoredPosition({0, 100, 0});
    Refresh();
    EXPECT_EQ(Opacity(0), 0);
    EXPECT_NEAR(Opacity(2), 0.5f, 0.001f);
    EXPECT_EQ(Opacity(5), 1);

    tool.base.enabled = true;  // the default curves of `base` leave items as they are
    tool.base.progress = 0;
    tool.PlayBaseAnim(1.5f, 0, true);
    EXPECT_EQ(tool.base.progress, 1);
    EXPECT_EQ(Opacity(0), 1);
}

TEST_F(OffsetToolTest, APresetLeavesOutWhatItDoesNotUse) {
    tool.enabledAlpha = true;
    tool.curves.alpha = Curve::Linear(0, 0, 1, 1);
    UOffsetTool preset;
    preset.enabledOffset = preset.enabledScale = preset.start.enabled = true;
    preset.curves.scaleX = Curve::Linear(0, 3, 1, 3);
    preset.start.duration = 7;
    tool.CopyData(preset, true);
    EXPECT_TRUE(tool.enabledAlpha);
    EXPECT_EQ(tool.curves.alpha.Evaluate(0), 0);
    EXPECT_EQ(tool.curves.scaleX.Evaluate(0), 3);
    EXPECT_EQ(tool.start.duration, 7);
    tool.CopyData(preset, false);
    EXPECT_FALSE(tool.enabledAlpha);
    EXPECT_EQ(tool.curves.alpha.Evaluate(0), 1);
}

TEST_F(OffsetToolTest, ItemsPileUpAtTheEdges) {
    tool.stacked = {.enabledStartStacked = true, .startStackedPadding = 30, .enabledEndStacked = true, .endStackedPadding = 40};
    for (bool isFlipped : {false, true}) {
        layout.SetFlipVertical(isFlipped);
        Arrange();
        content_->SetAnchoredPosition({0, 250, 0});
        Refresh();
        const auto placeOf = [&](size_t step) { return Place(isFlipped ? 9 - step : step); };
        EXPECT_NEAR(placeOf(0), 30, 0.01f);
        EXPECT_NEAR(placeOf(2), 30, 0.01f);
        EXPECT_NEAR(placeOf(3), 100, 0.01f);
        EXPECT_NEAR(placeOf(5), 260, 0.01f);
        EXPECT_NEAR(placeOf(9), 260, 0.01f);
    }
}

TEST_F(OffsetToolTest, WhoComesBackLooksAsItsPlaceSays) {
    tool.enabledScale = tool.enabledAlpha = true;
    tool.curves.scaleX = tool.curves.scaleY = Curve::Linear(0, 0.6f, 1, 0.6f);
    tool.curves.alpha = Curve::Linear(0, 0.4f, 1, 0.4f);
    Refresh();
    UWidget& item = *items[1];
    item.SetActiveFastest(false);
    item.SetActiveQuickly(false);
    item.SetActiveFastest(true);
    item.SetActiveQuickly(true);
    EXPECT_NEAR(item.GetTransform().LocalScale().x, 0.6f, 1e-5f);
    EXPECT_NEAR(item.RenderOpacity(), 0.4f, 1e-5f);
}

}  // namespace
