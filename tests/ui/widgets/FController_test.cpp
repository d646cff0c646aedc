#include "ui/widgets/FController.h"

#include <cmath>

#include "engine/base/Text.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/AttrCtrl.h"
#include "ui/widgets/EventListeners.h"
#include "ui/widgets/FStaticMethod.h"

using namespace Lumora;
using engine::Vector2;
using engine::Vector3;

namespace {

class PagesTest : public test::UiTest {
protected:
    /// Makes a component with a controller "c" of four pages, and returns its child, which follows that controller.
    UWidget& Follower(const std::string& fields, const std::string& childClass = "UWidget") {
        component_ = &MakeWidget<UComponent>(
            R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "c", "pages": ["a", "b", "c", "d"] } ] } },
            "children": [ { "name": "Child", "rect": {}, "components": { ")" +
            childClass + R"(": {)" + fields + "} } } ] }");
        Step();
        return *component_->GetChildWithPath("Child");
    }
    bool Turn(int page, bool isInstant = false) { return component_->TryChangePage("c", page, isInstant); }

    UComponent* component_ = nullptr;
};

TEST_F(PagesTest, AChangeReachesNestedComponentsButNotWhatIsInsideThem) {
    auto hides = std::string(R"("activeCtrl": { "controllerName": "c", "selectPages": [0] })");
    auto& panel = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "c", "pages": ["a", "b"] } ] } }, "children": [
        { "name": "Group", "rect": {}, "components": { "UWidget": {} }, "children": [
            { "name": "Button", "rect": {}, "components": { "UComponent": {)" +
        hides + R"(} }, "children": [
                { "name": "Label", "rect": {}, "components": { "UWidget": {)" +
        hides + "} } } ] } ] } ] }");
    EXPECT_TRUE(panel.TryChangePage("c", "b"));
    engine::Object& button = *panel.GetObject().FindChild("Group/Button");
    EXPECT_FALSE(button.IsActiveSelf());
    EXPECT_TRUE(button.FindChild("Label")->IsActiveSelf());
}

TEST_F(PagesTest, TheOpenPageChosenAgainTellsOnlyWhoAsked) {
    UWidget& child = Follower(R"("attrCtrls": [ { "classType": "CT_Opacity", "controllerName": "c", "paginatedBaseData": ["1|", "0.5|"] } ])");
    std::vector<int> told;
    component_->onTryChangePage.AddListener([&](const std::string&, int page) { told.push_back(page); });
    EXPECT_TRUE(Turn(1, true));
    child.SetRenderOpacity(0.7f);
    EXPECT_TRUE(Turn(1, true));
    EXPECT_EQ(child.RenderOpacity(), 0.7f);
    EXPECT_EQ(told, (std::vector<int>{1, 1}));
    EXPECT_FALSE(Turn(4));
    EXPECT_FALSE(component_->TryChangePage("c", "e"));
    EXPECT_FALSE(component_->TryChangePage("other", 0));
    EXPECT_EQ(component_->GetController("c")->LastPage().pageIndex, 0);
    EXPECT_EQ(component_->GetController("c")->savedIndex, 1);
}

TEST_F(PagesTest, TheLastPageToldIsTheOneThatIsOpen) {
    auto& child = dynamic_cast<UButton&>(Follower(R"("buttonType": "Radio", "buttonControllerName": "c", "buttonPageIndex": 1)", "UButton"));
    std::vector<int> told;
    component_->onTryChangePage.AddListener([&](const std::string&, int page) { told.push_back(page); });
    child.onSelectChanged.AddListener([this](UButton*, bool isSelected) {
        if (isSelected) Turn(2);  // page 1 is locked
    });
    EXPECT_TRUE(Turn(1));
    EXPECT_EQ(component_->CurrentPage("c"), 2);
    EXPECT_EQ(told, std::vector<int>{2});
}

struct PageEvents {
    static inline std::string told;
    static void Tell(UWidget&, const std::string& what, bool isInstant) { told += what + (isInstant ? "!" : ""); }
};
BINDABLE_METHOD(PageEvents, Tell)

TEST_F(PagesTest, ActEventsRunThereAndBack) {
    Config().customEventClassNameList = {"PageEvents"};
    auto& panel = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "c", "pages": ["a", "b", "c"], "actEvents": [
        { "condFrom": [0], "condTo": [1], "method": { "methodName": "Tell", "stringData": "there|" }, "enabledReverseMethod": true,
          "reverseMethod": { "methodName": "Tell", "stringData": "back|" } },
        { "condTo": [2], "method": { "methodName": "Tell", "stringData": "third|" } },
        { "condFrom": [2], "method": { "methodName": "Tell", "stringData": "on|" } } ] } ] } } })");
    auto turn = [&](int page, bool isInstant = false) {
        PageEvents::told.clear();
        panel.TryChangePage("c", page, isInstant);
        return PageEvents::told;
    };
    EXPECT_EQ(turn(1), "there");
    EXPECT_EQ(turn(1), "");
    EXPECT_EQ(turn(2), "third");
    EXPECT_EQ(turn(0), "on") << "no pages named: any";
    EXPECT_EQ(turn(1, true), "there!");
    panel.disableAllTweenEffect = true;
    EXPECT_EQ(turn(0), "back!");
}

TEST_F(PagesTest, AnAutoBindingControllerFollowsTheOneAbove) {
    auto controller = [](const char* pages, const char* more) {
        return std::string(R"("UComponent": { "controllerList": [ { "controllerName": "c", "pages": )") + pages + more + " } ] }";
    };
    auto& panel = MakeWidget<UComponent>(R"({ "rect": {}, "components": { )" + controller(R"(["a", "b", "c", "d"])", R"(, "savedIndex": 1)") + R"( },
        "children": [ { "name": "Child", "rect": {}, "components": { )" +
                                         controller(R"(["x", "y"])", R"(, "autoBinding": true)") + " } } ] }");
    auto* child = panel.GetChildWithPath<UComponent>("Child");
    EXPECT_EQ(child->GetController("c")->CurrentPage().pageIndex, 1);
    EXPECT_FALSE(child->TryChangePage("c", 0));
    EXPECT_FALSE(child->TryChangePage("c", "x"));
    panel.TryChangePage("c", 0);
    EXPECT_EQ(child->GetController("c")->CurrentPage().pageIndex, 0);
    panel.TryChangePage("c", 3);
    EXPECT_EQ(child->GetController("c")->CurrentPage().pageIndex, 0);
}

TEST_F(PagesTest, WellKnownControllersOpenAtTheirOwnPage) {
    auto first = [this](const char* fields) {
        auto& made =
            MakeWidget<UComponent>(std::string(R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ {)") + fields + "} ] } } }");
        return made.GetControllers()[0]->CurrentPage().pageIndex;
    };
    EXPECT_EQ(first(R"("controllerName": "localization", "pages": ["chinese", "english"])"), 1);
    EXPECT_EQ(first(R"("controllerName": "localization", "pages": ["french", "german"], "defaultPageIndex": 1)"), 0);
    EXPECT_EQ(first(R"("controllerName": "x", "pages": ["a", "b", "c"], "defaultPageIndex": 1)"), 1);
    EXPECT_EQ(first(R"("controllerName": "localization", "pages": ["chinese", "english", "c"], "savedIndex": 2)"), 2);
}

TEST_F(PagesTest, APageWithoutAValueLeavesTheWidgetAlone) {
    AttrCtrl attribute(EAttrCtrlType::CT_Opacity);
    attribute.paginatedBaseData = {"1|", "", "0|"};
    attribute.paginatedObjectData.resize(4);
    EXPECT_TRUE(attribute.HasValue(0));
    EXPECT_FALSE(attribute.HasValue(1));  // an empty text means no value, even beside a slot for an asset
    EXPECT_TRUE(attribute.HasValue(3));
    EXPECT_FALSE(attribute.HasValue(4));
}

TEST_F(PagesTest, APageCountsMoreThanTheStyleOfAText) {
    FTextStyle style;
    style.id = "label";
    style.dataList = {{.language = "english", .fontSize = 36, .color = {0, 1, 0, 1}}};
    Config().textStyleList = {style};
    UWidget& child =
        Follower(R"("styleName": "label", "attrCtrls": [ { "classType": "CT_FontSize", "controllerName": "c", "paginatedBaseData": ["50|"] },
        { "classType": "CT_Color", "controllerName": "c", "paginatedBaseData": ["1|0|0|1|"] } ])",
                 "UText");
    auto& text = dynamic_cast<UText&>(child);
    for (const char* when : {"when it appears", "with a new text"}) {
        EXPECT_EQ(text.FontSize(), 50) << when;
        EXPECT_EQ(text.GetColor(), (engine::Color{1, 0, 0, 1})) << when;
        text.SetTextParams({});
    }
}

TEST_F(PagesTest, AWidgetReturnsToItsPageAfterAPressAndAnAnimation) {
    Config().quickTweenList = {
        {.id = "in", .alphaDuration = 0.1f, .localPos = {0, -50}, .localPosDuration = 0.1f, .localScale = {0, 0, 1}, .localScaleDuration = 0.1f}};
    UWidget& child = Follower(R"("pressScaleValue": 0.9, "pressAlphaValue": 0.8, "attrCtrls": [
        { "classType": "CT_AnchorPosition", "controllerName": "c", "paginatedBaseData": ["10|0|0|", "20|0|0|"] },
        { "classType": "CT_Scale", "controllerName": "c", "tweenData": { "duration": 0 }, "paginatedBaseData": ["1.1|1.1|1|", "1.2|1.2|1|"] },
        { "classType": "CT_Opacity", "controllerName": "c", "tweenData": { "duration": 0 }, "paginatedBaseData": ["0.1|", "0.2|"] } ],
        "callbackEvents": [ { "invokeTime": "Show", "staticMethod": { "methodName": "DoQuickTweenIn", "stringData": "in|0|" } } ])",
                              "UButton");
    const auto& clicks = ClickEventListener::Get(child.GetObject());
    const auto expectPage = [&](float page, const char* when) {
        Run(0.5f);
        EXPECT_FLOAT_EQ(child.AnchoredPosition().x, page * 10) << when;
        EXPECT_FLOAT_EQ(child.GetTransform().LocalScale().x, 1 + page / 10) << when;
        EXPECT_FLOAT_EQ(child.RenderOpacity(), page / 10) << when;
    };
    expectPage(1, "after it has appeared");
    FPointerEventData finger;
    clicks.onPress(finger);
    Run(0.5f);
    clicks.onRelease(finger);
    Turn(1);
    expectPage(2, "after a tap that has changed the page");
    clicks.onPress(finger);
    clicks.onRelease(finger);
    expectPage(2, "after another tap");
    child.SetActive(false);
    child.SetActive(true);
    expectPage(2, "after it has appeared again");
    child.SetActive(false);
    child.SetActive(true);
    Turn(0);
    expectPage(1, "after a page that has changed while it appeared");
}

TEST_F(PagesTest, AControlThatIsSwitchedOffWhileAPageShowsItAppearsAllTheSame) {
    auto& button = dynamic_cast<UButton&>(Follower(R"("pressScaleValue": 0.9, "pressAlphaValue": 0.8, "attrCtrls": [
        { "classType": "CT_Scale", "controllerName": "c", "tweenData": { "duration": 0.1 }, "paginatedBaseData": ["0|0|0|", "1|1|1|"] },
        { "classType": "CT_Opacity", "controllerName": "c", "tweenData": { "duration": 0.1 }, "paginatedBaseData": ["0|", "1|"] } ])",
                                                   "UButton"));
    Turn(1);
    button.SetInteractable(false);
    Run(0.2f);
    EXPECT_EQ(button.GetTransform().LocalScale().x, 1);
    EXPECT_EQ(button.RenderOpacity(), 1);
}

TEST_F(PagesTest, ACopyObeysThePageOfItsNewPlace) {
    UWidget& source = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "activeCtrl": { "controllerName": "c", "selectPages": [1] } } } })");
    Follower("");
    const engine::Object& copy = Utils::InstantiateWidget(&source, &component_->GetObject())->GetObject();
    EXPECT_FALSE(copy.IsActive());
    Turn(1);
    EXPECT_TRUE(copy.IsActive());
}

TEST_F(PagesTest, AnEmptySlotShowsNoPicture) {
    UWidget& child = Follower(
        R"("sprite": "ui/star", "attrCtrls": [ { "classType": "CT_Sprite", "controllerName": "c", "paginatedObjectData": [ {}, {}, { "sprite": "ui/pill" } ] } ])",
        "UImage");
    auto& image = dynamic_cast<UImage&>(child);
    EXPECT_EQ(image.GetSprite(), nullptr);
    Turn(2);
    ASSERT_TRUE(image.GetSprite());
    EXPECT_EQ(image.GetSprite()->Path(), "ui/pill");
    Turn(3);  // this page has no slot
    EXPECT_TRUE(image.GetSprite());
    Turn(1);
    EXPECT_EQ(image.GetSprite(), nullptr);
}

TEST_F(PagesTest, ANewPageEndsWhatTheLastOneMoved) {
    UWidget& child = Follower(R"("attrCtrls": [ { "classType": "CT_Opacity", "controllerName": "c", "paginatedBaseData": ["1|", "0.5|"] } ])");
    Turn(1);
    Run(0.1f);
    Turn(0, true);
    Run(0.3f);
    EXPECT_EQ(child.RenderOpacity(), 1);
}

TEST_F(PagesTest, HidingWaitsAndShowingDoesNot) {
    UWidget& child = Follower(R"("visibility": "Visible", "attrCtrls": [ { "classType": "CT_Visibility", "controllerName": "c",
        "tweenData": { "delay": 0.3 }, "paginatedBaseData": ["1|", "4|"] } ])");
    Turn(1);
    Run(0.2f);
    EXPECT_EQ(child.Visibility(), EVisibility::Visible);
    Turn(0);
    Run(0.3f);
    EXPECT_EQ(child.Visibility(), EVisibility::Visible);
    Turn(1);
    Run(0.35f);
    EXPECT_EQ(child.Visibility(), EVisibility::Hidden);
    Turn(0);
    EXPECT_EQ(child.Visibility(), EVisibility::Visible);
}

TEST_F(PagesTest, AnActiveStateWaitsUnlessItIsInstantOrTakenBack) {
    UWidget& child = Follower(R"("activeCtrl": { "controllerName": "c", "selectPages": [0, 2], "delay": 0.3 })");
    auto isActive = [&] { return child.GetObject().IsActiveSelf(); };
    EXPECT_FALSE(Follower(R"("activeCtrl": { "controllerName": "c", "selectPages": [3] })").GetObject().IsActiveSelf());
    component_ = child.ParentComponent();
    Turn(1);
    Run(0.2f);
    EXPECT_TRUE(isActive());
    Turn(2);
    Run(0.3f);
    EXPECT_TRUE(isActive());
    Turn(1);
    Run(0.35f);
    EXPECT_FALSE(isActive());
    Turn(0);
    EXPECT_TRUE(isActive());
    Turn(3, true);
    EXPECT_FALSE(isActive());
}

/// Returns whether two texts have the same numbers, which "|" separates. They may differ by rounding.
bool IsSame(const std::string& a, const std::string& b) {
    auto left = engine::Split(a, '|'), right = engine::Split(b, '|');
    auto isNear = [](const std::string& x, const std::string& y) {
        return std::abs(engine::ParseReal(x).value_or(0) - engine::ParseReal(y).value_or(0)) < 0.001;
    };
    return std::equal(left.begin(), left.end(), right.begin(), right.end(), isNear);
}

/// The values that were recorded for a page are applied when the page is shown, immediately or with a transition.
TEST_F(PagesTest, PlacesAndSizesAreRecordedAndGlideBack) {
    struct {
        EAttrCtrlType type;
        std::function<void(UWidget&)> change;
        const char* text;
    } kinds[] = {
        {EAttrCtrlType::CT_Opacity, [](UWidget& w) { w.SetRenderOpacity(0.5f); }, "0.5|"},
        {EAttrCtrlType::CT_Position, [](UWidget& w) { w.SetLocalPos({30, 40, 0}); }, "30|40|0|"},
        {EAttrCtrlType::CT_Rotation, [](UWidget& w) { w.GetTransform().SetLocalAngle(90); }, "0|0|90|"},
        {EAttrCtrlType::CT_Scale, [](UWidget& w) { w.GetTransform().SetLocalScale({2, 3, 1}); }, "2|3|1|"},
        {EAttrCtrlType::CT_AnchorPosition, [](UWidget& w) { w.SetAnchoredPosition({7, 8}); }, "7|8|0|"},
        {EAttrCtrlType::CT_Size, [](UWidget& w) { w.SetSize({20, 60}); }, "20|60|"},
        {EAttrCtrlType::CT_Anchor, [](UWidget& w) { w.GetRectTransform()->SetAnchors({0, 0}, {1, 0.5f}); }, "1|0.5|0|0|"},
        {EAttrCtrlType::CT_Pivot, [](UWidget& w) { w.GetRectTransform()->SetPivot({0, 1}); }, "0|1|"},
        {EAttrCtrlType::CT_Rect, [](UWidget& w) { w.GetRectTransform()->SetSizeDelta({5, 6}); }, "0|0|5|6|0.5|0.5|0.5|0.5|0.5|0.5|"},
        {EAttrCtrlType::CT_AdaptiveSize, [](UWidget& w) { w.SetMaxHeight(9); }, "0|0|0|9|0|0|"},
    };
    for (const auto& kind : kinds) {
        SCOPED_TRACE(engine::NameOf(kind.type));
        AttrCtrl attribute(kind.type);
        auto& plain = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })");
        attribute.Record(plain, 0);
        kind.change(plain);
        attribute.Record(plain, 1);
        EXPECT_PRED2(IsSame, attribute.paginatedBaseData[1], kind.text);

        attribute.controllerName.controllerName = "c";
        const FPage before(0), after(1);
        EXPECT_TRUE(attribute.TryInvoke(plain, "c", before, true));
        AttrCtrl seen(kind.type);
        seen.Record(plain, 0);
        EXPECT_PRED2(IsSame, seen.paginatedBaseData[0], attribute.paginatedBaseData[0]);

        attribute.TryInvoke(plain, "c", after, false);
        Run(0.1f);
        seen.Record(plain, 1);
        bool glides = kind.type != EAttrCtrlType::CT_AdaptiveSize;
        EXPECT_EQ(IsSame(seen.paginatedBaseData[1], kind.text), !glides);
        Run(0.2f);
        seen.Record(plain, 1);
        EXPECT_PRED2(IsSame, seen.paginatedBaseData[1], kind.text);
    }
}

TEST_F(PagesTest, APageHoldsTheWholeShapeOfAPicture) {
    const char* const ring = "5|1|0|0|0.7|1|1|0.5|0.9|12|20|";
    AttrCtrl attribute(EAttrCtrlType::CT_DrawType);
    attribute.controllerName.controllerName = "c";
    attribute.paginatedBaseData = {ring};
    auto& image = MakeWidget<UImage>(R"({ "rect": {}, "components": { "UImage": {} } })");
    attribute.TryInvoke(image, "c", FPage(0), true);
    EXPECT_EQ(image.FillOrigin(), 1) << "it is written after the method, which resets it";
    EXPECT_EQ(image.FrameThickness(), 20);
    AttrCtrl seen(EAttrCtrlType::CT_DrawType);
    seen.Record(image, 0);
    EXPECT_PRED2(IsSame, seen.paginatedBaseData[0], ring);
}

TEST_F(PagesTest, APartStandsOnItsPagesWhateverCameBetween) {
    for (const char* useAnim : {"false", "true"}) {
        SCOPED_TRACE(useAnim);
        UWidget& child =
            Follower(std::string(R"("activeCtrl": { "controllerName": "c", "selectPages": [0], "delay": 0.2, "useAnim": )") + useAnim + " }");
        Turn(1);
        EXPECT_TRUE(child.GetObject().IsActiveSelf());
        component_->SetActive(false);
        component_->SetActive(true);
        EXPECT_FALSE(child.GetObject().IsActiveSelf()) << "its panel was switched off while it waited";
        Turn(0, true);
        Turn(1);
        Turn(0, true);
        Run(0.3f);
        EXPECT_TRUE(child.GetObject().IsActiveSelf()) << "turned back at once";
    }
}

TEST_F(PagesTest, APartThatIsBackAtOnceCanBeSeen) {
    Config().quickTweenList = {{.id = "fade", .alphaDuration = 0.2f}};
    UWidget& child = Follower(R"("activeCtrl": { "controllerName": "c", "selectPages": [0], "delay": 0.2, "useAnim": true }, "callbackEvents": [
        { "invokeTime": "Show", "staticMethod": { "methodName": "DoQuickTweenIn", "stringData": "fade|0|" } },
        { "invokeTime": "Hide", "staticMethod": { "methodName": "DoQuickTweenOut", "stringData": "fade|0|" } } ])");
    Run(0.3f);
    Turn(1);
    Run(0.1f);
    Turn(0, true);
    EXPECT_EQ(child.RenderOpacity(), 1);
    Run(0.3f);
    EXPECT_EQ(child.RenderOpacity(), 1);
}

TEST_F(PagesTest, AControllerMayBeTakenAwayWhileItTurns) {
    Follower("");
    std::weak_ptr<FController> controller = component_->GetControllers()[0];
    bool isThere = false;
    component_->GetChildWithPath("Child")->SetActive(true);
    component_->onTryChangePage.AddListener([&](const std::string& name, int) {
        component_->RemoveController(*component_->GetController("c"));
        isThere = !controller.expired();
        EXPECT_EQ(name, "c");
    });
    EXPECT_TRUE(Turn(1));
    EXPECT_TRUE(isThere) << "until the turn is over";
    EXPECT_TRUE(controller.expired());
}

}  // namespace
