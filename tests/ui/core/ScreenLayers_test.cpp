#include "engine/canvas/Canvas.h"
#include "support/ui/UiTest.h"
#include "ui/core/PoolMgr.h"
#include "ui/core/ScreenMgr.h"
#include "ui/drawables/URawImage.h"
#include "ui/widgets/EventListeners.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/URayBox.h"

namespace Lumora {
namespace {

class ScreenLayersTest : public test::UiTest {
protected:
    ScreenLayersTest() : button(&MakeWidget(R"({ "rect": { "size": [200, 200] }, "components": { "URayBox": { "visibility": "Visible" } } })")) {
        ClickEventListener::Get(button->GetObject()).onClick = [this](FPointerEventData&) { ++taps; };
    }
    int TapsThatCount() {
        taps = 0;
        Tap(*button);
        return taps;
    }
    UWidget* button;
    int taps = 0;
};

TEST_F(ScreenLayersTest, ABorrowedBlockTakesAllTouchesUntilItIsGivenBack) {
    EXPECT_EQ(TapsThatCount(), 1);
    ScreenMgr::AddRaycastBlock(&Root());
    EXPECT_EQ(TapsThatCount(), 0);
    engine::Ref<URayBox> block = &ScreenMgr::RaycastBlock();
    ScreenMgr::RemoveRaycastBlock();
    EXPECT_EQ(TapsThatCount(), 1);
    ScreenMgr::AddRaycastBlock(&Root(), 0);
    EXPECT_EQ(TapsThatCount(), 1) << "it lies below";
    ScreenMgr::AddRaycastBlockBySortingOrder(&Root(), 100);
    EXPECT_EQ(TapsThatCount(), 0);
    EXPECT_EQ(&ScreenMgr::RaycastBlock(), block.Get()) << "always the same one";
    PoolMgr::Clear();
    EXPECT_FALSE(block);
    EXPECT_EQ(TapsThatCount(), 1);
}

TEST_F(ScreenLayersTest, ASortedBlockCoversAPanelWithItsOwnSortingLayer) {
    engine::Object& panel = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })").GetObject();
    panel.Add<engine::Canvas>().SortApart(engine::SortingLayer::FrontUI, 5);
    panel.Add<GraphicRaycasterPro>();
    button->GetObject().SetParent(&panel);
    ScreenMgr::AddRaycastBlockBySortingOrder(&panel, 4);
    EXPECT_EQ(TapsThatCount(), 1);
    ScreenMgr::AddRaycastBlockBySortingOrder(&panel, 6);
    EXPECT_EQ(TapsThatCount(), 0);
}

TEST_F(ScreenLayersTest, ABackgroundIsHiddenForAWhileAndComesBackAsItWas) {
    ScreenMgr::AddPopupBG({0, 0, 0, 0.5f}, nullptr, EVisibility::Visible, &Root());
    EXPECT_EQ(ScreenMgr::PopupBG().RectSize(), Vector2(1080, 1920));
    EXPECT_EQ(TapsThatCount(), 0);
    ScreenMgr::SetBGVisibility(EVisibility::Hidden);
    EXPECT_EQ(TapsThatCount(), 1);
    ScreenMgr::RevertBGVisibility();
    EXPECT_EQ(TapsThatCount(), 0);
    ScreenMgr::RemovePopupBG();
    EXPECT_EQ(TapsThatCount(), 1);
}

}  // namespace
}  // namespace Lumora
