#include "ui/widgets/UGuide.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"
#include "ui/core/ScreenMgr.h"
#include "ui/drawables/URawImage.h"
#include "ui/widgets/GuideMgr.h"

using namespace Lumora;

namespace {

class GuideTest : public test::UiTest {
protected:
    GuideTest() {
        GuideMgr::Init(UWidget::RootCanvas(), 32000);
        auto note = [this](std::string what) { return [this, what](const std::string& id) { lines_.push_back(what + " " + id); }; };
        GuideMgr::onNextGuide = note("next");
        GuideMgr::onSkipGuide = note("skip");
        GuideMgr::onOpenGuide = note("open");
        GuideMgr::onCloseGuide = note("close");
        GuideMgr::onIncorrectCloseGuide = note("lost");
        screen_ =
            &MakeWidget(R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UWidget": {} }, "children": [
            { "name": "Button", "rect": { "size": [200, 100], "position": [0, 300] }, "components": { "UButton": {} }, "children": [
                { "name": "Face", "rect": { "size": [200, 100] }, "components": { "USimpleRect": { "visibility": "Visible" } } },
                { "name": "Guide", "rect": { "size": [200, 100] }, "components": { "UGuide": { "guideID": "shop", "autoSynchronizeData": false } } } ] } ] })");
        button_ = screen_->GetChildWithPath<UButton>("Button");
        guide_ = screen_->GetChildWithPath<UGuide>("Button/Guide");
        button_->onClick.AddListener([this](UContent*, FPointerEventData&) { lines_.emplace_back("clicked"); });
        Step();
    }
    ~GuideTest() override { EndEngine(); }  // closes the open guide while `lines_` still exists, because that adds a line
    void SetMode(EGuideMode mode) {
        FGuideSetting setting = guide_->Setting();
        setting.guideMode = mode;
        guide_->SetSetting(setting);
    }
    std::vector<std::string> Take() { return std::exchange(lines_, {}); }

    std::vector<std::string> lines_;
    UWidget* screen_;
    UButton* button_;
    UGuide* guide_;
};
using Lines = std::vector<std::string>;

TEST_F(GuideTest, TheHoleOpensAtTheEnd) {
    SetMode(EGuideMode::Force);
    GuideMgr::OpenGuide("shop");
    EXPECT_EQ(Take(), Lines{"open shop"});
    Run(0.25f);
    EXPECT_EQ(GuideMgr::Background().Position(), ScreenMgr::CanvasCenter()) << "no edge of the screen stays bright on the way";
    Tap(*button_);
    EXPECT_EQ(Take(), Lines{});
    Run(0.4f);
    Tap(*button_, {300, 0});  // beside the hole
    EXPECT_EQ(Take(), Lines{});
    Tap(*button_);
    EXPECT_EQ(Take(), Lines{"clicked"});
    GuideMgr::CloseActiveGuide();
    EXPECT_EQ(Take(), Lines{"close shop"});
    Tap(*button_);
    EXPECT_EQ(Take(), Lines{"clicked"});
}

TEST_F(GuideTest, InTheBaseModeEveryTapGoesOnAfterTheLock) {
    FGuideSetting setting = guide_->Setting();
    setting.guideLockDuration = 1;
    guide_->SetSetting(setting);
    engine::Time::SetScale(1);
    GuideMgr::OpenGuide("shop");
    Run(0.8f);
    Take();
    Tap(*button_);
    EXPECT_EQ(Take(), Lines{});
    Run(0.3f);
    Tap(*button_);
    Tap(*button_, {0, -500});
    EXPECT_EQ(Take(), (Lines{"next shop", "next shop"}));
}

TEST_F(GuideTest, AWeakGuideIsInNobodysWay) {
    SetMode(EGuideMode::Weak);
    GuideMgr::OpenGuide("shop");
    Run(1);
    Take();
    EXPECT_EQ(GuideMgr::Background().ActualRenderOpacity(), 0);
    Tap(*button_);
    EXPECT_EQ(Take(), Lines{"clicked"});
}

TEST_F(GuideTest, AGuideComesAndGoesWithItsScreen) {
    screen_->SetActive(false);
    GuideMgr::OpenGuide("shop");
    EXPECT_EQ(Take(), Lines{});
    screen_->SetActive(true);
    EXPECT_EQ(Take(), Lines{"open shop"});
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "shop");
    screen_->SetVisibility(EVisibility::Hidden);
    EXPECT_EQ(Take(), Lines{"close shop"});
    screen_->SetVisibility(EVisibility::Visible);
    EXPECT_EQ(Take(), Lines{"open shop"});
    GuideMgr::OpenGuide("other");
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "shop");
    screen_->DestroySafely();
    Step();
    EXPECT_EQ(Take(), Lines{"close shop"});
    EXPECT_EQ(UGuide::ActiveGuide(), nullptr);

    // After a change of the scene, the widget may be there before the new canvas of the guides.
    GuideMgr::OpenGuide("shop");
    engine::DestroyNow(&GuideMgr::GuideCanvas()->GetObject());
    MakeWidget(R"({ "rect": {}, "components": { "UGuide": { "guideID": "shop" } } })");
    EXPECT_EQ(UGuide::ActiveGuide(), nullptr);
    GuideMgr::Init(UWidget::RootCanvas(), 32000);
    EXPECT_TRUE(UGuide::ActiveGuide());
}

TEST_F(GuideTest, ItsDarknessFadesOut) {
    for (bool isEmphasis : {false, true}) {
        FGuideSetting setting = guide_->Setting();
        setting.enabledEmphasizeMode = isEmphasis;
        guide_->SetSetting(setting);
        GuideMgr::OpenGuide("shop");
        Run(1);
        GuideMgr::CloseActiveGuide();
        Run(0.05f);
        EXPECT_GT(GuideMgr::UnMaskedBackground().ActualRenderOpacity(), 0.8f) << "a popup needs time to darken the screen";
        Tap(*button_);
        EXPECT_EQ(Take().back(), "clicked");
        Run(0.3f);
        EXPECT_EQ(GuideMgr::UnMaskedBackground().ActualRenderOpacity(), 0);
    }
}

TEST_F(GuideTest, NothingGetsDarkWhenItClosesRightAfterOpening) {
    GuideMgr::OpenGuide("shop");
    Step(2);
    GuideMgr::CloseActiveGuide();
    Step();
    EXPECT_LT(GuideMgr::UnMaskedBackground().ActualRenderOpacity(), 0.1f);
}

TEST_F(GuideTest, WrongTapsLeaveAtMostTenMarks) {
    auto& mark = MakeWidget(R"({ "name": "Mark", "rect": {}, "active": false, "components": { "UWidget": {} } })");
    FGuideSetting setting = guide_->Setting();
    setting.guideMode = EGuideMode::Force;
    setting.errorGuideVfxTemplate = FWidgetTemplate(&mark);
    guide_->SetSetting(setting);
    GuideMgr::OpenGuide("shop");
    Run(1);
    for (int i = 0; i < 12; ++i) Tap(*button_, {0, -500});
    auto marks = [] {
        const auto& children = GuideMgr::GuideCanvas()->GetObject().Children();
        return std::count_if(children.begin(), children.end(),
                             [](const engine::Object* child) { return child->Name() == "Mark" && child->IsActive(); });
    };
    EXPECT_EQ(marks(), 10);
    GuideMgr::CloseActiveGuide();
    EXPECT_EQ(marks(), 0);
}

TEST_F(GuideTest, AChangedSettingReachesTheOpenGuide) {
    GuideMgr::OpenGuide("shop");
    Run(1);
    GuideMgr::Set(&FGuideSetting::guideMode, EGuideMode::Force);
    EXPECT_EQ(guide_->Setting().guideMode, EGuideMode::Force);
    Take();
    Tap(*button_, {0, -500});
    EXPECT_EQ(Take(), Lines{});
}

TEST_F(GuideTest, TheNextOneMayOpenAsOneCloses) {
    MakeWidget(R"({ "rect": {}, "components": { "UGuide": { "guideID": "bag", "autoSynchronizeData": false } } })");
    GuideMgr::onCloseGuide = [](const std::string& id) {
        if (id == "shop") GuideMgr::OpenGuide("bag");
    };
    GuideMgr::OpenGuide("shop");
    Run(1);
    GuideMgr::CloseActiveGuide();
    Take();
    Tap(*button_, {0, -500});
    EXPECT_EQ(Take(), Lines{"next bag"});
}

}  // namespace
