#include "ui/core/ScreenMgr.h"

#include "engine/canvas/Canvas.h"
#include "engine/system/App.h"
#include "engine/system/Screen.h"
#include "support/ui/UiTest.h"

namespace Lumora {
namespace {

using engine::Screen;

class ScreenMgrTest : public test::UiTest {
protected:
    static void ExpectAnchors(const ScreenMgr::Anchors& anchors, Vector2 min, Vector2 max) {
        EXPECT_NEAR(anchors.min.x, min.x, 1e-4);
        EXPECT_NEAR(anchors.min.y, min.y, 1e-4);
        EXPECT_NEAR(anchors.max.x, max.x, 1e-4);
        EXPECT_NEAR(anchors.max.y, max.y, 1e-4);
    }
};

TEST_F(ScreenMgrTest, AScreenSettlesBeforeItIsTold) {
    int changes = 0, settled = 0;
    ScreenMgr::onResolutionChanged.Add([&] { ++changes; });
    ScreenMgr::onResolutionChangedNextFrame.Add([&] { ++settled; });
    for (int height : {1930, 1940, 1950}) {
        Screen::SetSize({1080, height});
        Step();
        EXPECT_EQ(settled, 0);
    }
    Step(3);
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(settled, 1);
}

// The configuration has a safe area for this device. It counts instead of the one that the device reports.
TEST_F(ScreenMgrTest, TheSafeAreaFollowsTheDesign) {
    Screen::SetSize({1080, 2340});
    engine::App::SetDevice("Notched", "");
    Config().customSafeAreaList = {{"Notched", {1080, 2340}, {0, 60, 1080, 2160}}};
    ScreenMgr::Init();
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(true, true, true, true), {0, 0.0256f}, {1, 0.9487f});
    Screen::SetFlipped(true);
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(true, true, true, true), {0, 0.0513f}, {1, 0.9744f});
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(false, true, true, true), {0, 0}, {1, 0.9744f});
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(false, false, false, false), {0, 0}, {1, 1});

    // The configured area was measured in portrait orientation. In landscape the safe area that the device reports counts.
    Screen::SetFlipped(false);
    Screen::SetSize({2340, 1080});
    Screen::SetSafeArea(engine::Rect{117, 0, 2223, 1080});
    UWidget::RootCanvas()->Fit();
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(true, true, true, true), {0.05f, 0}, {1, 1});
    ExpectAnchors(ScreenMgr::GetSafeAreaAnchor(true, true, false, true), {0, 0}, {1, 1});
}

TEST_F(ScreenMgrTest, WidgetsFollowTheSafeAreaOnceItHasSettled) {
    UWidget& bar = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "useSafeArea": true, "enabledBottomSafeArea": false } } })");
    EXPECT_EQ(bar.RectSize(), Vector2(1080, 1920));
    Screen::SetSafeArea(engine::Rect{0, 96, 1080, 1728});
    Step();
    EXPECT_EQ(bar.RectSize().y, 1920);
    Step();
    EXPECT_FLOAT_EQ(bar.RectSize().y, 1824) << "its lower edge reaches the border";
    bar.DestroySafely();
    Screen::SetSafeArea(std::nullopt);
    Step(2);
}

TEST_F(ScreenMgrTest, ABackgroundCoversTheCanvas) {
    UWidget& background = MakeWidget(R"({ "rect": { "size": [1080, 1080] }, "components": { "UWidget": { "useBackgroundFilled": true } } })");
    EXPECT_FLOAT_EQ(background.GetTransform().LocalScale().x, 1920 / 1080.0f);
    Screen::SetSize({1080, 2160});
    Step(2);
    EXPECT_FLOAT_EQ(background.GetTransform().LocalScale().x, 2);
}

TEST_F(ScreenMgrTest, PicturesAreSmallerByPowersOfTwo) {
    struct Case {
        engine::Vector2Int screen;
        int rate;
        engine::Vector2Int size;
    } cases[] = {{{1080, 2340}, 2, {237, 512}}, {{100, 50}, 0, {100, 64}}, {{1081, 2340}, 0, {1081, 2340}}, {{80, 70}, 9, {1, 1}}};
    for (const Case& c : cases) {
        Screen::SetSize(c.screen);
        EXPECT_EQ(ScreenMgr::GetDesamplingSize(c.rate), c.size) << c.screen.x << " x " << c.screen.y;
    }
    ScreenMgr::onCustomRenderScale = [] { return 0.5f; };
    Screen::SetSize({1081, 2340});
    EXPECT_EQ(ScreenMgr::GetDesamplingSize(0), engine::Vector2Int(540, 1170));
}

}  // namespace
}  // namespace Lumora
