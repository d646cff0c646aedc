#include "ui/widgets/UWidget.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/FRelation.h"

using namespace Lumora;
using engine::Object;

namespace {

/// A component that records its events in `lines`.
class Diary : public UComponent {
public:
    static inline std::vector<std::string> lines;
    static std::vector<std::string> Take() { return std::exchange(lines, {}); }

    std::function<void()> whenShown, whenHidden;
    static inline std::function<void(Diary&)> whenMade;

protected:
    void Write(const char* what) { lines.push_back(GetObject().Name() + " " + what); }
    void OnInit() override {
        UComponent::OnInit();
        Write("init");
        if (whenMade) whenMade(*this);
    }
    void OnEnableInRuntime() override {
        UComponent::OnEnableInRuntime();
        Write("enabled");
        if (whenShown) whenShown();
    }
    void OnDisableInRuntime() override {
        UComponent::OnDisableInRuntime();
        Write("disabled");
        if (whenHidden) whenHidden();
    }
    void OnQuickShow() override {
        UComponent::OnQuickShow();
        Write("quick show");
    }
    void OnDefaultHide() override {
        UComponent::OnDefaultHide();
        Write("default hide");
    }
    void OnWidgetDestroy() override {
        UComponent::OnWidgetDestroy();
        Write("destroyed");
    }
    void TryPlayCloseSound() override { Write("close sound"); }
    void TryPlayOpenSound() override { Write("open sound"); }
};
REGISTER_COMPONENT(Diary)

using Lines = std::vector<std::string>;

class WidgetTest : public test::UiTest {
protected:
    WidgetTest() { Diary::Take(); }

    static Diary& In(Object& object, const char* path) { return *object.FindChild(path)->Get<Diary>(); }
    static int Count(const Lines& lines, const std::string& line) { return static_cast<int>(std::count(lines.begin(), lines.end(), line)); }
};

const char* const NESTED = R"({ "name": "Panel", "rect": {}, "components": { "Diary": {} }, "children": [
    { "name": "Group", "rect": {}, "children": [ { "name": "Button", "rect": {}, "active": false, "components": { "Diary": {} } } ] },
    { "name": "Title", "rect": {}, "components": { "Diary": {} } } ] })";

TEST_F(WidgetTest, ATemplateIsPlacedWholeBeforeAnythingStarts) {
    Object& panel = Make(NESTED, &Root());
    EXPECT_EQ(Diary::Take(),
              (Lines{"Panel init", "Button init", "Title init", "Panel open sound", "Panel enabled", "Title open sound", "Title enabled"}));
    Diary& button = In(panel, "Group/Button");
    EXPECT_FALSE(button.IsAwake());
    EXPECT_EQ(button.ParentWidget(), panel.Get<UWidget>());
    EXPECT_EQ(button.ParentComponent(), panel.Get<UComponent>());

    button.SetActive(true);
    EXPECT_EQ(Diary::Take(), (Lines{"Button open sound", "Button enabled"}));
}

TEST_F(WidgetTest, AChildCreatedBeforeWhatIsAboveItIsPlacedAgainButInitialisedOnce) {
    Object& group = engine::MakeObject("Group", &Root());
    auto& child = engine::MakeObject("Child", &group).Add<Diary>();
    EXPECT_EQ(child.ParentWidget(), nullptr);
    auto& above = group.Add<Diary>();
    EXPECT_EQ(child.ParentWidget(), &above);
    EXPECT_EQ(Count(Diary::Take(), "Child init"), 1);
}

TEST_F(WidgetTest, VisibilitySwitchesComponentsNeverObjects) {
    Object& panel = Make(NESTED, &Root());
    Diary &button = In(panel, "Group/Button"), &title = In(panel, "Title");
    button.SetActive(true);
    button.SetVisibility(EVisibility::Hidden);
    Step();
    panel.Get<UWidget>()->SetVisibility(EVisibility::Collapsed);
    for (const UWidget* widget : {panel.Get<UWidget>(), static_cast<UWidget*>(&button), static_cast<UWidget*>(&title)}) {
        EXPECT_FALSE(widget->IsEnabled()) << widget->LogName();
        EXPECT_TRUE(widget->GetObject().IsActive()) << widget->LogName();
    }
    panel.Get<UWidget>()->SetVisibility(EVisibility::Visible);
    EXPECT_TRUE(title.IsActiveAndEnabled());
    EXPECT_FALSE(button.IsActiveAndEnabled());
}

TEST_F(WidgetTest, DeactivatingWhatVisibilityHadHiddenDisablesNothingTwice) {
    auto& widget = MakeWidget<Diary>(R"({ "name": "A", "rect": {}, "components": { "Diary": {} } })");
    Step();
    widget.SetVisibility(EVisibility::Hidden);
    EXPECT_TRUE(widget.IsDeactiveByVisibility());
    Diary::Take();
    widget.SetActive(false);
    EXPECT_EQ(Diary::Take(), (Lines{"A quick show", "A default hide"}));
    EXPECT_FALSE(widget.IsDeactiveByVisibility());
}

TEST_F(WidgetTest, OpacityIsInheritedAndTakesTouchesAway) {
    auto& parent = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "renderOpacity": 0.5 } }, "children": [
        { "name": "Child", "rect": {}, "components": { "UWidget": { "visibility": "Visible", "renderOpacity": 0.5 } } } ] })");
    UWidget& child = *parent.GetChildWithPath("Child");
    EXPECT_EQ(child.ActualRenderOpacity(), 0.25f);
    EXPECT_TRUE(child.IsRaycastable());
    parent.SetActiveQuickly(false);
    EXPECT_FALSE(child.IsRaycastable());
    EXPECT_TRUE(child.IsActiveAndEnabled());
    parent.SetActiveQuickly(true);
    EXPECT_EQ(child.ActualRenderOpacity(), 0.25f);
    parent.SetVisibility(EVisibility::HitTestInvisible);
    EXPECT_FALSE(child.IsRaycastable());
    EXPECT_TRUE(child.IsVisible());
}

TEST_F(WidgetTest, HooksMayDestroyAndMoveAnything) {
    Object& panel = Make(NESTED, &Root());
    Diary &top = *panel.Get<Diary>(), &title = In(panel, "Title");
    Step();
    top.SetVisibility(EVisibility::Collapsed);
    top.whenShown = [&] { title.GetObject().SetParent(&Root()); };  // the child leaves its parent while the parent walks over its children
    top.SetVisibility(EVisibility::Visible);
    EXPECT_TRUE(title.IsActiveAndEnabled());
    EXPECT_EQ(title.ParentWidget(), nullptr);

    title.whenHidden = [&] { title.SetActive(false); };
    title.SetVisibility(EVisibility::Hidden);
    EXPECT_FALSE(title.GetObject().IsActiveSelf());

    top.SetVisibility(EVisibility::Collapsed);
    top.whenShown = [&] { top.DestroySafely(); };
    Diary::Take();
    top.SetVisibility(EVisibility::Visible);
    Step();
    Lines lines = Diary::Take();
    EXPECT_EQ(Count(lines, "Panel destroyed"), 1);
    EXPECT_EQ(Count(lines, "Button destroyed"), 1);
    EXPECT_LT(std::find(lines.begin(), lines.end(), "Panel destroyed"), std::find(lines.begin(), lines.end(), "Button destroyed"));

    Object& other = engine::MakeObject("Other", &Root());
    Diary::whenMade = [&](Diary& made) { made.GetObject().SetParent(&other); };
    auto& mover = MakeWidget<Diary>(R"({ "name": "Mover", "rect": {}, "components": { "Diary": {} } })");
    Diary::whenMade = nullptr;
    EXPECT_EQ(mover.GetObject().Parent(), &other);
    EXPECT_EQ(Count(Diary::Take(), "Mover init"), 1);
}

TEST_F(WidgetTest, ATimedHideKeepsItsWord) {
    Object& parent = Make(R"({ "rect": {}, "children": [ { "name": "A", "rect": {}, "components": { "Diary": {} } } ] })", &Root());
    Diary& widget = In(parent, "A");
    Step();
    engine::Time::SetScale(0);
    Diary::Take();
    widget.DeactiveWithCollpased(0.3f, EInvokeTime::Hide);
    Run(0.1f);
    EXPECT_TRUE(widget.IsActiveAndEnabled());
    parent.SetActive(false);
    EXPECT_EQ(widget.Visibility(), EVisibility::Collapsed);
    EXPECT_EQ(Count(Diary::Take(), "A close sound"), 1);

    parent.SetActive(true);
    widget.SetVisibility(EVisibility::Visible);
    Diary::Take();
    widget.DeactiveWithAnim(0.3f, EInvokeTime::Hide);
    Run(0.4f);
    EXPECT_FALSE(widget.GetObject().IsActiveSelf());
    EXPECT_EQ(Count(Diary::Take(), "A close sound"), 1);
}

TEST_F(WidgetTest, WhoIsShownWhileItHidesTellsOfIt) {
    auto& widget = MakeWidget<Diary>(R"({ "name": "A", "rect": {}, "components": { "Diary": {} } })");
    Step();
    for (int i = 0; i < 2; ++i) {  // in the first round its visibility is not `Visible` yet
        widget.DeactiveWithHidden(0.2f, EInvokeTime::Hide);
        Diary::Take();
        widget.ShowWithVisible(EInvokeTime::Show);
        EXPECT_EQ(Diary::Take(), Lines{"A open sound"});
    }
}

TEST_F(WidgetTest, APendingDestructionCanBeTakenBack) {
    auto& widget = MakeWidget<Diary>(R"({ "name": "A", "rect": {}, "components": { "Diary": { "visibility": "Visible" } } })");
    Step();
    int ends = 0;
    widget.DestroyWithAnim(0.2f, [&] { ++ends; }, EInvokeTime::Hide);
    EXPECT_FALSE(widget.IsRaycastable());
    Diary::Take();
    widget.ShowWithActive(EInvokeTime::Show);
    EXPECT_EQ(Diary::Take(), Lines{"A open sound"});
    EXPECT_TRUE(widget.IsRaycastable());
    Run(0.3f);
    EXPECT_TRUE(widget.IsActiveAndEnabled());
    EXPECT_EQ(ends, 0);

    engine::Ref<UWidget> kept = &widget;
    widget.DestroyWithAnim(0.2f, [&] { ++ends; }, EInvokeTime::Hide);
    Run(0.1f);
    widget.SetActive(false);
    EXPECT_FALSE(kept);
    EXPECT_EQ(ends, 1);
}

TEST_F(WidgetTest, ChildrenAreFoundNearestFirstAndNotInsideOtherComponents) {
    auto& top = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} }, "children": [
        { "name": "Plain", "rect": {}, "components": { "UWidget": {} }, "children": [ { "name": "X", "tag": "deep", "rect": {}, "components": { "UWidget": {} } } ] },
        { "name": "Button", "rect": {}, "components": { "UComponent": {} }, "children": [ { "name": "Label", "rect": {}, "components": { "UWidget": {} } } ] } ] })");
    EXPECT_EQ(top.GetChild("X", 1), nullptr);
    EXPECT_EQ(top.GetChild("X", 2), top.GetChildWithPath("Plain/X"));
    EXPECT_TRUE(top.GetChild("Button", 1));
    EXPECT_EQ(top.GetChild("Label", 5), nullptr);
    EXPECT_EQ(top.GetChild<UComponent>("Plain", 1), nullptr);
}

TEST_F(WidgetTest, ASizeThatChangedWhileItWasOffIsToldWhenItComes) {
    auto& parent = MakeWidget(R"({ "rect": { "size": [100, 100] }, "components": { "UWidget": {} }, "children": [
        { "name": "Child", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UWidget": {} } } ] })");
    UWidget& child = *parent.GetChildWithPath("Child");
    Step();
    std::vector<engine::Vector2> sizes;
    child.onSizeChanged.AddListener([&](UWidget* widget) { sizes.push_back(widget->RectSize()); });
    child.SetActive(false);
    parent.SetSize({200, 100});
    child.SetActive(true);
    child.SetVisibility(EVisibility::Hidden);
    parent.SetSize({300, 100});
    child.SetVisibility(EVisibility::Visible);
    EXPECT_EQ(sizes, (std::vector<engine::Vector2>{{200, 100}, {300, 100}}));

    // A widget that was inactive before its first frame also hears of its size.
    UWidget& fresh = MakeWidget(R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UWidget": {} } })",
                                &parent.GetObject());
    fresh.SetActive(false);
    fresh.onSizeChanged.AddListener([&](UWidget* widget) { sizes.push_back(widget->RectSize()); });
    parent.SetSize({400, 100});
    sizes.clear();
    fresh.SetActive(true);
    EXPECT_EQ(sizes, (std::vector<engine::Vector2>{{400, 100}}));
}

/// A layout that counts how often it places.
class Rows : public UWidget, public ILayoutWidget {
public:
    int placed = 0;
    std::function<void()> whenPlaced;
    void SetLayout() override {
        ++placed;
        if (whenPlaced) whenPlaced();
    }
    void CalculateLayout() override {}
};
REGISTER_COMPONENT(Rows)

TEST_F(WidgetTest, TheTopmostLayoutOfAnUnbrokenChainDecides) {
    auto& top = MakeWidget<Rows>(R"({ "rect": {}, "components": { "Rows": {} }, "children": [
        { "name": "Inner", "rect": {}, "components": { "Rows": {} }, "children": [ { "name": "Leaf", "rect": {}, "components": { "UWidget": {} }, "children": [
            { "name": "Other", "rect": {}, "components": { "Rows": {} } } ] } ] } ] })");
    UWidget &leaf = *top.GetChildWithPath("Inner/Leaf"), &other = *top.GetChildWithPath("Inner/Leaf/Other");
    EXPECT_EQ(leaf.RootLayoutWidget(), &top);
    EXPECT_TRUE(other.IsRootLayoutWidget());
    Step();
    auto placedBy = [&](auto&& change) {
        top.placed = 0;
        change();
        Step();
        return top.placed;
    };
    EXPECT_EQ(placedBy([&] { leaf.SetSize({10, 10}); }), 1);
    top.whenPlaced = [&, width = 50.0f]() mutable { leaf.SetSizeX(width += 1); };
    EXPECT_EQ(placedBy([&] { top.SetLayoutDirty(); }), 1);  // a layout that changes its children does not ask for another layout
    top.whenPlaced = nullptr;
    EXPECT_EQ(placedBy([&] { leaf.SetIgnoreLayout(true); }), 1);
    EXPECT_EQ(placedBy([&] { leaf.SetSize({20, 20}); }), 0);
    EXPECT_EQ(placedBy([&] { other.SetBindingLayoutWidget(&top); }), 1);
    EXPECT_EQ(placedBy([&] { other.SetSize({20, 20}); }), 1);
}

TEST_F(WidgetTest, BoundMethodsAreAtOnceWhereNothingMayGlide) {
    Config().quickTweenList = {{.id = "fade", .alphaDuration = 0.2f}};
    auto& widget = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "callbackEvents": [
        { "invokeTime": "Custom1", "staticMethod": { "methodName": "DoQuickTweenOut", "stringData": "fade|0|" } } ] } } })");
    widget.InvokeCallback(EInvokeTime::Custom2, false);
    widget.InvokeCallback(EInvokeTime::Custom1, false);
    EXPECT_EQ(widget.RenderOpacity(), 1);
    widget.disableAllTweenEffect = true;
    widget.InvokeCallback(EInvokeTime::Custom1, false);
    EXPECT_EQ(widget.RenderOpacity(), 0);
}

TEST_F(WidgetTest, AWidgetComesBackOntoTheScreen) {
    auto& widget = MakeWidget(R"({ "rect": { "size": [100, 100] }, "components": { "UWidget": { "enabledConstrainToScreen": true } } })");
    widget.SetAnchoredPosition({700, -2000});
    EXPECT_EQ(widget.AnchoredPosition(), engine::Vector3(490, -910));

    // Rotated by 90 degrees, the widget lies to the left of its pivot.
    auto& turned = MakeWidget(
        R"({ "rect": { "size": [300, 100], "pivot": [0, 0] }, "angle": 90, "components": { "UWidget": { "enabledConstrainToScreen": true } } })");
    turned.SetAnchoredPosition({-700, 900});
    EXPECT_NEAR(turned.AnchoredPosition().x, -440, 0.01f);
    EXPECT_NEAR(turned.AnchoredPosition().y, 660, 0.01f);
}

TEST_F(WidgetTest, AWidgetThatGoesFollowsNobody) {
    auto &target = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })"),
         &owner = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })");
    owner.AddRelation(&target, ERelationType::Width, false);
    target.SetSize({130, 100});
    EXPECT_EQ(owner.RectSize().x, 130);
    owner.RemoveRelation(&target, ERelationType::Height, false);
    EXPECT_TRUE(target.onSizeChanged.IsValid());
    owner.DestroySafely();
    Step();
    EXPECT_FALSE(target.onSizeChanged.IsValid());
}

TEST_F(WidgetTest, AdaptiveSizesStayWithinTheirBounds) {
    struct {
        float low, high, preferred, target;
    } cases[] = {{100, 0, 300, 310}, {100, 200, 300, 210}, {100, 200, 50, 110}};
    for (auto [low, high, preferred, target] : cases) {
        auto& widget = MakeWidget(R"({ "rect": {}, "components": { "UWidget": { "adaptiveWidth": true, "widthExtension": 10 } } })");
        widget.SetSize({preferred, 10});
        widget.SetMinWidth(low);
        widget.SetMaxWidth(high);
        EXPECT_EQ(widget.GetTargetWidth(-1), target);
        EXPECT_EQ(widget.GetTargetHeight(-1), 10);
    }
}

TEST_F(WidgetTest, ABackgroundCoversTheCanvasAndASizeIsToldOnce) {
    auto& widget = MakeWidget(R"({ "rect": { "size": [1080, 960] }, "components": { "UWidget": { "useBackgroundFilled": true } } })");
    EXPECT_EQ(widget.GetTransform().LocalScale(), engine::Vector3(2, 2, 1));
    int sizes = 0;
    widget.onSizeChanged.AddListener([&](UWidget*) { ++sizes; });
    widget.SetSize({500, 500});
    widget.SetSize({500, 500});
    EXPECT_EQ(sizes, 1);

    auto& filling = MakeWidget(R"({ "rect": "fill", "components": { "UWidget": { "useBackgroundFilled": true } } })");
    Step(2);
    EXPECT_EQ(filling.RectSize(), engine::Vector2(1080, 1920));
    EXPECT_EQ(filling.GetTransform().LocalScale(), engine::Vector3(1, 1, 1));
}

}  // namespace
