#include "ui/framework/containers/UPopupTool.h"

#include "engine/canvas/Canvas.h"
#include "support/ui/UiTest.h"
#include "ui/framework/controls/UComponent.h"

using namespace Lumora;

namespace {

class PopupToolTest : public test::UiTest {
protected:
    PopupToolTest()
        : owner_(MakeWidget(R"({ "rect": { "size": [200, 100], "position": [0, 300] }, "components": { "URayBox": { "visibility": "Visible" } } })")),
          bubble_(MakeWidget<UComponent>(R"({ "rect": { "size": [120, 60] }, "components": { "UComponent": {
              "controllerList": [ { "controllerName": "direction", "pages": ["none", "up", "down", "left", "right"] } ] } }, "children": [
              { "name": "Box", "rect": { "size": [120, 60] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })")),
          tool_(std::make_unique<UPopupTool>(owner_, setting_)) {
        bubble_.SetActive(false);
        setting_.popupTemplate = FWidgetTemplate(&bubble_);
        tool_->onPopup.AddListener([this](bool isOpen) { heard_ += isOpen ? "o" : "c"; });
        tool_->onRenderPopup.AddListener([this](UComponent*) { heard_ += "r"; });
        Step();
    }
    void Open() {
        tool_->OpenPopup();
        tool_->PopupInstance()->SetActive(true);
    }

    FPopupSetting setting_;
    UWidget& owner_;
    UComponent& bubble_;
    std::unique_ptr<UPopupTool> tool_;
    std::string heard_;
};

TEST_F(PopupToolTest, ItOpensTowardsTheMiddleOfTheScreen) {
    setting_.padding = 10;
    setting_.horizontalAlignment = EHorizontalAlignment::Center;
    Open();
    UComponent* popup = tool_->PopupInstance();
    EXPECT_EQ(heard_, "or");
    EXPECT_EQ(popup->CurrentPage("direction"), 2);
    Vector3 below = popup->Position() - owner_.Position();
    EXPECT_NEAR(below.x, 0, 0.01f);
    EXPECT_NEAR(below.y, -60, 0.01f) << "its upper edge, 10 below the owner";
    EXPECT_EQ(popup->GetObject().Get<engine::Canvas>()->order, 30000);
}

TEST_F(PopupToolTest, ATouchElsewhereClosesIt) {
    Open();
    Run(0.3f);
    Tap(*tool_->PopupInstance());
    Tap(owner_);
    EXPECT_TRUE(tool_->IsOpen());
    setting_.includeSelf = false;
    Tap(owner_);
    EXPECT_FALSE(tool_->IsOpen());
    EXPECT_TRUE(tool_->PopupInstance()) << "it fades out";
    Run(0.3f);
    EXPECT_FALSE(tool_->PopupInstance());
    EXPECT_EQ(heard_, "orc");
}

TEST_F(PopupToolTest, OpeningAgainReplacesWhatIsThere) {
    Open();
    Ref<UComponent> first = tool_->PopupInstance();
    Open();
    EXPECT_FALSE(first);
    EXPECT_EQ(heard_, "orr");
    Ref<UComponent> second = tool_->PopupInstance();
    tool_ = nullptr;
    EXPECT_FALSE(second) << "it goes with its owner";
}

}  // namespace
