#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Gesture.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Widgets.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/system/Input.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Screen.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;

namespace {

using CanvasWords = std::vector<std::string>;
CanvasWords canvasSaid;
CanvasWords SaidByCanvas() { return std::exchange(canvasSaid, {}); }

RectTransform& RectOf(Object& object) { return dynamic_cast<RectTransform&>(object.GetTransform()); }

struct Sizes : Component {
    std::function<void()> onSize, onCanvas;
    Ref<RectTransform> kept;
    void OnRectChanged() override {
        canvasSaid.push_back(GetObject().Name());
        if (onSize) onSize();
    }
    void OnCanvasChanged() override {
        canvasSaid.push_back(GetObject().Name() + " canvas");
        if (onCanvas) onCanvas();
    }
    FIELDS(kept)
};
REGISTER_COMPONENT(Sizes)

/// Takes events of the kinds in `kinds`, and records them in `canvasSaid`.
struct Ear : Component, EventTaker {
    std::vector<EventKind> kinds;
    std::function<void(EventKind)> also;
    bool uses = false;
    EventData* last = nullptr;
    bool Takes(EventKind kind) const override { return std::find(kinds.begin(), kinds.end(), kind) != kinds.end(); }
    void OnEvent(EventKind kind, EventData& event) override {
        last = &event;
        event.isUsed = uses;
        canvasSaid.push_back(GetObject().Name() + " " + NameOf(kind));
        if (also) also(kind);
    }
    FIELDS(kinds)
};
REGISTER_COMPONENT(Ear)

struct CanvasTest : test::GraphicsTest {
    CanvasTest() : GraphicsTest({200, 100}) { canvasSaid.clear(); }

    Object& canvas = Make(R"({ "name": "Canvas", "rect": {}, "components": { "Canvas": {}, "CanvasRaycaster": {} } })");
};

TEST_F(CanvasTest, AnInactiveCopyAndAMovedRectangleFollowTheirNewParent) {
    Object& panel = Make(R"({ "name": "p", "active": false, "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [-10, 0] },
        "children": [ { "name": "c", "rect": { "anchorMin": [0, 0], "anchorMax": [0.5, 1], "size": [0, 0], "position": [3, 0] } } ] })",
                         &canvas);
    RectTransform& child = RectOf(*panel.Children()[0]);
    EXPECT_EQ(child.GetRect().Size(), Vector2(95, 100)) << "readable before anything was created";
    child.GetObject().SetParent(&canvas, Place::KeepLocal);
    EXPECT_EQ(child.AnchoredPosition(), Vector3(3, 0));
    EXPECT_EQ(child.GetRect().Size(), Vector2(100, 100));
    EXPECT_EQ(child.Position(), Vector3(53, 50));
    child.GetObject().SetParent(&panel);
    EXPECT_EQ(child.Position(), Vector3(53, 50));
}

TEST_F(CanvasTest, RectanglesFollowTheirAnchors) {
    Object& child = Make(R"({ "name": "c", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 0.5], "size": [-20, 10], "position": [5, 0] },
        "components": { "Sizes": {} }, "children": [ { "name": "in", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] },
        "components": { "Sizes": {} } } ] })",
                         &canvas);
    RectTransform& rect = RectOf(child);
    EXPECT_EQ(rect.GetRect().Size(), Vector2(180, 60));
    EXPECT_EQ(child.GetTransform().Position(), Vector3(105, 25));
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"c canvas", "c", "in canvas", "in"})) << "once after the first activation";
    rect.SetWidth(50);
    EXPECT_EQ(RectOf(*child.Children()[0]).GetRect().width, 50) << "readable right after the write";
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"c", "in"})) << "parents first";
    rect.SetAnchoredPosition({9, 9});
    EXPECT_EQ(SaidByCanvas(), CanvasWords{});
    rect.SetPivot({0, 0});
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"c"}) << "what is drawn around the pivot";
    rect.SetInsetAndSize(RectEdge::Right, 10, 30);
    EXPECT_EQ(rect.WorldCorners()[2].x, 190);
    EXPECT_EQ(rect.GetRect().width, 30);
    EXPECT_TRUE(rect.ContainsScreenPoint({170, 20}, nullptr));
    EXPECT_FALSE(rect.ContainsScreenPoint({150, 20}, nullptr));
}

TEST_F(CanvasTest, WhoHearsOfANewCanvasMayChangeTheTree) {
    Object& panel = Make(R"({ "name": "p", "rect": {}, "children": [ { "name": "1", "rect": {}, "components": { "Sizes": {} } },
        { "name": "2", "rect": {}, "components": { "Sizes": {} } }, { "name": "3", "rect": {}, "components": { "Sizes": {} } } ] })");
    SaidByCanvas();
    panel.FindChild("1")->Get<Sizes>()->onCanvas = [&] {
        Destroy(panel.FindChild("1"));
        Destroy(panel.FindChild("2"));
        for (int i = 0; i < 20; ++i) MakeObject("new", &panel);
    };
    panel.SetParent(&canvas);
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"1 canvas", "3 canvas"}));
}

TEST_F(CanvasTest, TheScalerNeverGoesBelowTheReference) {
    auto* component = canvas.Get<Canvas>();
    component->reference = {1000, 1000};
    Step();
    EXPECT_FLOAT_EQ(component->ScaleFactor(), 0.1f);
    EXPECT_EQ(RectOf(canvas).GetRect().Size(), Vector2(2000, 1000));
    component->mode = CanvasMode::Camera;
    Step();
    Camera& view = TheCamera();
    EXPECT_NEAR(view.WorldToScreen(RectOf(canvas).WorldCorners()[0]).x, 0, 1e-2f);
    EXPECT_NEAR(view.WorldToScreen(RectOf(canvas).WorldCorners()[2]).y, 100, 1e-2f);
}

TEST_F(CanvasTest, OnlyWhatChangedIsBuiltAnew) {
    std::vector<CanvasImage*> images;
    for (int i = 0; i < 20; ++i)
        images.push_back(
            Make(R"({ "rect": { "size": [10, 10] }, "components": { "CanvasImage": { "color": "#FF0000" } } })", &canvas).Get<CanvasImage>());
    auto* component = canvas.Get<Canvas>();
    Step(2);
    EXPECT_EQ(component->BatchCount(), 1);
    int rebuilds = component->RebuildCount();
    Step(5);
    EXPECT_EQ(component->RebuildCount(), rebuilds);
    images[3]->SetColor({0, 1, 0, 1});
    Step(2);
    EXPECT_EQ(component->RebuildCount(), rebuilds + 1);
    EXPECT_EQ(images[3]->GetObject().Get<CanvasRenderer>()->AbsoluteDepth(), 3);
    images[0]->GetObject().SetActive(false);
    EXPECT_EQ(images[3]->GetObject().Get<CanvasRenderer>()->AbsoluteDepth(), 2);
    EXPECT_EQ(images[0]->GetObject().Get<CanvasRenderer>()->AbsoluteDepth(), -1);
    EXPECT_EQ(Shot().At(100, 50)[0], 255);
    canvas.GetOrAdd<CanvasGroup>().SetOpacity(0);
    EXPECT_EQ(Shot().At(100, 50)[0], 0);
}

constexpr const char* LIST = R"({ "name": "list", "rect": { "size": [150, 90] }, "components": { "CanvasImage": {},
    "Ear": { "kinds": ["BeginDrag", "Drag", "EndDrag"] } }, "children": [ { "name": "button", "rect": { "size": [60, 60] },
    "components": { "CanvasImage": {}, "Ear": { "kinds": ["Press", "Release", "Click"] } } } ] })";

constexpr const char* BOX = R"({ "name": "box", "rect": { "size": [40, 40] }, "components": { "CanvasImage": { "color": "#FF0000" } } })";

TEST_F(CanvasTest, WhatShowsIsKeptAndWhatWasDestroyedGivesWayToTheDefault) {
    auto& renderer = *Make(R"({ "rect": { "size": [40, 40] }, "components": { "CanvasImage": {} } })", &canvas).Get<CanvasRenderer>();
    Step();
    auto capture = std::make_unique<RenderTexture>(Vector2Int{4, 4}, 0);
    auto mask = std::make_unique<Material>(Shader::Find("Sprite"));
    mask->Set("_Flash", Color(0, 1, 0, 1));
    mask->SetKeyword("FLASH", true);
    Graphics::Clear(capture.get(), {0, 0, 1, 1});
    renderer.SetTexture(capture.get());
    EXPECT_EQ(Shot().At(100, 50)[0], 0);
    capture.reset();
    EXPECT_EQ(Shot().At(100, 50)[0], 255) << "white in its place";
    renderer.SetMaterial(mask.get());
    EXPECT_EQ(Shot().At(100, 50)[0], 0);
    mask.reset();
    EXPECT_EQ(Shot().At(100, 50)[0], 255);
    renderer.SetTexture(&Load<Sprite>("ui/badge")->GetTexture());
    DropUnusedAssets();
    EXPECT_TRUE(renderer.GetTexture()) << "in use by nobody else";
    Shot();
}

TEST_F(CanvasTest, WhatStandsOnANestedCanvasIsDrawnByTheOneAbove) {
    Object& nested = Make(R"({ "name": "nested", "rect": { "size": [200, 100] }, "components": { "Canvas": {} } })", &canvas);
    auto seen = [&](int x) { return Shot().At(x, 50)[0] == 255; };
    EXPECT_FALSE(seen(100));
    Object& box = Make(BOX, &nested);
    EXPECT_TRUE(seen(100)) << "it came";
    RectOf(box).SetAnchoredPosition({50, 0});
    EXPECT_FALSE(seen(100)) << "it moved";
    EXPECT_TRUE(seen(150));
    int draws = RenderSystem::Get().DrawsLastFrame();
    nested.Get<Canvas>()->overridesSorting = true;
    EXPECT_TRUE(seen(150));
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), draws) << "once, not once for each canvas";
    nested.SetActive(false);
    nested.Get<Canvas>()->SetEnabled(false);
    nested.SetActive(true);
    EXPECT_TRUE(seen(150)) << "its canvas went while it was away";
    box.SetActive(false);
    EXPECT_FALSE(seen(150)) << "it went";
}

TEST_F(CanvasTest, RectanglesAreKeptAndNamedLikeEverythingElse) {
    Object& first =
        Make(R"({ "components": { "Sizes": { "kept": "child" } }, "rect": {}, "children": [ { "name": "child", "rect": {} } ] })", &canvas);
    Object& copy = Copy(first, &canvas);
    EXPECT_EQ(copy.Get<Sizes>()->kept, &RectOf(*copy.FindChild("child"))) << "follows the copy";
    Destroy(copy.FindChild("child"));
    EXPECT_FALSE(copy.Get<Sizes>()->kept);
    EXPECT_TRUE(first.Get<Sizes>()->kept);
}

TEST_F(CanvasTest, NoticesFindTheWholeTreeRightAndMayDestroyIt) {
    Object& panel = Make(R"({ "name": "panel", "rect": {}, "components": { "Sizes": {} }, "children": [
        { "name": "a", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "Sizes": {} } },
        { "name": "b", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "Sizes": {} } } ] })",
                         &canvas);
    Ref<Object> a = panel.FindChild("a"), b = panel.FindChild("b");
    SaidByCanvas();
    float below = 0;
    panel.Get<Sizes>()->onSize = [&] {
        below = RectOf(*b).GetRect().width;
        Destroy(a.Get());
    };
    RectOf(panel).SetWidth(30);
    EXPECT_EQ(below, 30);
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"panel", "b"})) << "who has gone is not told";

    panel.Get<Sizes>()->onCanvas = [&] { MakeObject("new", &panel).MoveToFirst(); };
    b->Get<Sizes>()->onCanvas = [&] { Destroy(&panel); };
    canvas.Get<Canvas>()->SetEnabled(false);
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"panel canvas", "b canvas"}));
    Step();
}

TEST_F(CanvasTest, FadesAreCutWhereTheyAreDrawn) {
    Object& box = Make(BOX, &canvas);
    Step();
    box.Get<CanvasRenderer>()->SetOpacity(1.05f);  // a fade that overshoots sets such values
    EXPECT_EQ(Shot().At(100, 50)[0], 255);
    auto& group = canvas.Add<CanvasGroup>();
    group.SetOpacity(0);
    EXPECT_EQ(Shot().At(100, 50)[0], 0);
    group.SetEnabled(false);
    EXPECT_EQ(Shot().At(100, 50)[0], 255);
    group.SetEnabled(true);
    group.opacity = 0.5f;
    group.OnAnimationWrote();
    EXPECT_NEAR(Shot().At(100, 50)[0], 128, 1);
}

TEST_F(CanvasTest, RectanglesCutWhatIsDrawnSoftlyAndInOneDraw) {
    std::vector<CanvasRenderer*> renderers;
    for (int i = 0; i < 3; ++i) {
        Object& box = Make(BOX, &canvas);
        RectOf(box).SetSize({180, 80});
        renderers.push_back(box.Get<CanvasRenderer>());
    }
    Step();
    EXPECT_TRUE(renderers[0]->HasMovedSinceLastCall());
    EXPECT_FALSE(renderers[0]->HasMovedSinceLastCall());
    for (CanvasRenderer* renderer : renderers) {
        renderer->EnableClipping({-50, -30, 100, 60});  // relative to the middle of the canvas
        renderer->SetClipSoftness({20, 0});
    }
    engine::Image shot = Shot();
    EXPECT_EQ(RenderSystem::Get().DrawsLastFrame(), 1);
    EXPECT_EQ(*shot.At(100, 50), 255);
    EXPECT_EQ(*shot.At(45, 50), 0);
    EXPECT_EQ(*shot.At(100, 15), 0);
    EXPECT_EQ(*shot.At(100, 21), 255) << "hard on this axis";
    renderers[1]->GetObject().SetActive(false);
    renderers[2]->GetObject().SetActive(false);
    EXPECT_NEAR(*Shot().At(60, 50), 134, 2) << "half of the soft edge";
    int rebuilds = canvas.Get<Canvas>()->RebuildCount();
    renderers[0]->EnableClipping({-50, -30, 100, 60});
    Shot();
    EXPECT_EQ(canvas.Get<Canvas>()->RebuildCount(), rebuilds) << "nothing changed";
    renderers[0]->DisableClipping();
    EXPECT_EQ(*Shot().At(45, 50), 255);
}

TEST_F(CanvasTest, WhatIsDrawnOnTopTakesTheTouch) {
    constexpr const char* LAYER = R"({ "name": "later", "rect": {}, "components": { "Canvas": {}, "CanvasRaycaster": {} }, "children": [
        { "name": "button", "rect": { "size": [40, 40] }, "components": { "CanvasImage": { "color": "#00FF00" }, "Ear": { "kinds": ["Press"] } } } ] })";
    for (int i = 0; i < 3; ++i) Make(LIST, &canvas);
    Object& later = Make(LAYER);
    auto press = [&] {
        Touch(TouchPhase::Began, {100, 50});
        Step();
        Touch(TouchPhase::Ended, {100, 50});
        Step();
        return SaidByCanvas().front();
    };
    Step();
    later.FindChild("button")->SetName("top");
    EXPECT_EQ(press(), "top Press") << "though the other one has more pictures";
    EXPECT_EQ(Shot().At(100, 50)[0], 0);
    canvas.Get<Canvas>()->sortingLayer = SortingLayer::FrontUI;
    later.Get<Canvas>()->order = 5;
    EXPECT_EQ(Shot().At(100, 50)[0], 255) << "the layer comes before the order";
    EXPECT_EQ(press(), "button Press");

    auto& upper = MakeObject("Upper").Add<Camera>();
    upper.depth = 1;
    upper.clears = false;
    later.Get<Canvas>()->camera = &upper;
    for (Object* shown : {&canvas, &later}) shown->Get<Canvas>()->mode = CanvasMode::Camera;
    EXPECT_EQ(Shot().At(100, 50)[0], 0) << "the camera comes before the layer";
    Run(0.5f);  // otherwise this would be a double tap, which ignores what has appeared under it
    EXPECT_EQ(press(), "top Press");
}

TEST_F(CanvasTest, MasksTakeTheirMarkBackBehindWhatTheyHold) {
    // Two masks side by side, the left one with another mask inside. The inner mask and the right one each hold a picture larger than themselves.
    std::vector<std::unique_ptr<Material>> materials;
    auto material = [&](int reference, int operation, int comparison, int read, int write, int colors) {
        materials.push_back(std::make_unique<Material>(nullptr));
        Material& made = *materials.back();
        made.Set("_Stencil", reference);
        made.Set("_StencilOp", operation);
        made.Set("_StencilComp", comparison);
        made.Set("_StencilReadMask", read);
        made.Set("_StencilWriteMask", write);
        made.Set("_ColorMask", colors);
        return &made;
    };
    auto box = [&](Object& parent, float x, float size, Material* look, Material* closing) -> Object& {
        Object& made = Make(BOX, &parent);
        RectOf(made).SetAnchoredPosition({x, 0});
        RectOf(made).SetSize({size, size});
        made.Get<CanvasRenderer>()->SetMaterial(look);
        made.Get<CanvasRenderer>()->SetClosingMaterial(closing);
        return made;
    };
    Material *outer = material(1, 2, 8, 255, 255, 0), *outerEnd = material(1, 1, 8, 255, 255, 0);
    Object& left = box(canvas, -50, 60, outer, outerEnd);
    Object& inner = box(left, 20, 40, material(3, 2, 3, 1, 3, 0), material(1, 2, 3, 1, 3, 0));
    box(inner, 0, 90, material(3, 0, 3, 3, 0, 15), nullptr);
    Object& right = box(canvas, 50, 20, outer, outerEnd);
    box(right, 0, 90, material(1, 0, 3, 1, 0, 15), nullptr);
    engine::Image shot = Shot();
    std::string seen;
    for (int x : {45, 55, 75, 85, 135, 150, 165}) seen += *shot.At(x, 50) == 255 ? '1' : '0';
    EXPECT_EQ(seen, "0110010") << "both masks on the left, one on the right, nothing between";
}

TEST_F(CanvasTest, DragsWinOverClicks) {
    Make(LIST, &canvas);
    Step();
    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Ended, {100, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"button Press", "button Release", "button Click"}));

    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Moved, {101, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"button Press"}) << "below the threshold";
    Touch(TouchPhase::Moved, {110, 50});
    Step();
    Touch(TouchPhase::Ended, {110, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"list BeginDrag", "button Release", "list Drag", "list EndDrag"}));
}

TEST_F(CanvasTest, HandlersMayDestroyWhatCallsThem) {
    Object& list = Make(LIST, &canvas);
    list.FindChild("button")->Get<Ear>()->also = [&](EventKind kind) {
        if (kind == EventKind::Release) Destroy(&list);
    };
    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Ended, {100, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"button Press", "button Release"}));
}

TEST_F(CanvasTest, OneMouseHoversOnceAndOnlyWhenThereIsOne) {
    Make(R"({ "name": "all", "rect": { "size": [200, 100] }, "components": { "CanvasImage": {}, "Ear": { "kinds": ["Enter", "Exit", "Click"] } } })",
         &canvas);
    Step(2);
    EXPECT_EQ(SaidByCanvas(), CanvasWords{}) << "a phone has no mouse at 0, 0";
    Input::FeedMouse({100, 50});
    Step(2);
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"all Enter"});
    for (bool isDown : {true, false}) Input::FeedMouseButton(1, isDown);
    Step(2);
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"all Click"}) << "the other buttons click without hovering";
    Input::FeedMouse({-5, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"all Exit"});
}

struct CountingRaycaster : Raycaster {
    int asked = 0;
    void Raycast(const PointerEvent&, std::vector<RaycastHit>&) override { ++asked; }
};

TEST_F(CanvasTest, NobodyIsAskedWhileThePointerAndTheCanvasesRest) {
    Object& image = Make(R"({ "rect": {}, "components": { "CanvasImage": {} } })", &canvas);
    auto& raycaster = canvas.Add<CountingRaycaster>();
    Input::FeedMouse({100, 50});
    Touch(TouchPhase::Began, {20, 20});
    Step(3);
    raycaster.asked = 0;
    Step(5);
    EXPECT_EQ(raycaster.asked, 0);
    Touch(TouchPhase::Moved, {21, 20});
    Step();
    EXPECT_EQ(raycaster.asked, 1);
    RectOf(image).SetAnchoredPosition({3, 0});
    Step();
    EXPECT_EQ(raycaster.asked, 3) << "for the mouse and the finger";
}

TEST_F(CanvasTest, AUsedEventGoesNoFurtherAndSelectionHandsOnItsCause) {
    Object& button = Make(R"({ "name": "b", "rect": { "size": [50, 50] }, "components": { "CanvasImage": {},
        "Ear": { "kinds": ["Press", "Click", "Select"] }, "Ear#2": { "kinds": ["Press", "Click"] } } })",
                          &canvas);
    auto& first = *button.Get<Ear>();
    first.also = [&](EventKind kind) {
        if (kind == EventKind::Press) EventSystem::Get().Select(&button, first.last), first.last->isUsed = true;
    };
    Touch(TouchPhase::Began, {100, 50});
    Touch(TouchPhase::Ended, {100, 50});
    Step(2);
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"b Press", "b Select", "b Click", "b Click"})) << "used for the press alone";
    EXPECT_EQ(first.last, EventSystem::Get().FindPointer(0));
}

TEST_F(CanvasTest, KeysAndPadsMoveTheSelectionUnlessItUsesThemItself) {
    Object& field = Make(R"({ "name": "f", "components": { "Ear": { "kinds": ["UpdateSelected", "Move", "Submit", "Cancel"] } } })");
    EventSystem::Get().Select(&field);
    auto press = [&](Key key) {
        Keyboard::FeedKey(key, true);
        Step();
        Keyboard::FeedKey(key, false);
        return SaidByCanvas().back();
    };
    EXPECT_EQ(press(Key::Down), "f Move");
    EXPECT_EQ(press(Key::PadDown), "f Submit");
    EXPECT_EQ(press(Key::Escape), "f Cancel");
    field.Get<Ear>()->uses = true;
    EXPECT_EQ(press(Key::Space), "f UpdateSelected");
}

TEST_F(CanvasTest, TheTopmostTakesTheTouchAndFocusLostForgetsIt) {
    Object& list = Make(LIST, &canvas);
    TheEngine().SetFocus(true);
    Touch(TouchPhase::Began, {100, 50});
    Step();
    TheEngine().SetFocus(false);
    EXPECT_FALSE(EventSystem::Get().FindPointer(0)->isPressed);
    Step();
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"button Press"}) << "who was pressed hears of the focus by itself";

    Object& above = Make(R"({ "name": "above", "rect": { "size": [100, 90] }, "components": { "Canvas": { "overridesSorting": true, "order": 5 },
        "CanvasRaycaster": {}, "CanvasImage": {}, "Ear": { "kinds": ["Click"] } } })",
                         &canvas);
    above.MoveToFirst();
    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Ended, {100, 50});
    Step();
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"above Click"});
    Destroy(&list);
}

TEST_F(CanvasTest, ADoubleTapReachesNothingThatItHasUncoveredOrOpened) {
    auto screen = [&](const char* name, int order) -> Object& {
        Object& made = Make(R"({ "rect": { "size": [100, 90] }, "components": { "Canvas": { "overridesSorting": true }, "CanvasRaycaster": {},
            "CanvasImage": {}, "Ear": { "kinds": ["Click", "Drag"] } } })",
                            &canvas);
        made.SetName(name);
        made.Get<Canvas>()->order = order;
        return made;
    };
    auto tap = [&](Vector2 place) {
        Touch(TouchPhase::Began, place);
        Step();
        EXPECT_FALSE(Gesture::Current());
        Touch(TouchPhase::Ended, place);
        Step(3);
        return SaidByCanvas();
    };
    auto closePopup = [&](bool isHidden = false) {
        Object& popup = screen("popup", 5);
        popup.Get<Ear>()->also = [&popup, isHidden](EventKind) { isHidden ? popup.Get<CanvasImage>()->SetEnabled(false) : Destroy(&popup); };
        Run(0.3f);
        EXPECT_EQ(tap({100, 50}), CanvasWords{"popup Click"});
    };
    screen("behind", 1);
    closePopup();
    EXPECT_EQ(tap({102, 50}), CanvasWords{});
    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Moved, {100, 80});
    Step();
    Touch(TouchPhase::Ended, {100, 80});
    Step(3);
    EXPECT_EQ(SaidByCanvas(), CanvasWords{"behind Drag"});
    EXPECT_EQ(tap({130, 50}), CanvasWords{"behind Click"}) << "elsewhere";
    Object& opened = screen("opened", 5);
    EXPECT_EQ(tap({130, 50}), CanvasWords{}) << "nobody has seen it yet";
    Destroy(&opened);
    closePopup();
    EXPECT_EQ(tap({100, 50}), CanvasWords{"behind Click"}) << "the player goes on with the same button";
    Object& other = screen("other", 2);
    closePopup(true);
    EXPECT_EQ(tap({100, 50}), CanvasWords{});
    Run(0.3f);
    EXPECT_EQ(tap({100, 50}), CanvasWords{"other Click"});

    auto part = [&](const char* name) -> Object& {
        Object& made = Make(R"({ "rect": { "size": [100, 90] }, "components": { "CanvasImage": {}, "Ear": { "kinds": ["Click"] } } })", &other);
        made.SetName(name);
        return made;
    };
    Object& page = part("page");
    Object& window = part("window");
    window.Get<Ear>()->also = [&window](EventKind) { Destroy(&window); };
    EXPECT_EQ(tap({100, 50}), CanvasWords{}) << "it has just come";
    Run(0.3f);
    EXPECT_EQ(tap({100, 50}), CanvasWords{"window Click"});
    EXPECT_EQ(tap({100, 50}), CanvasWords{}) << "parts of one screen, too";

    int taps = 0;
    page.Get<Ear>()->also = [&](EventKind) {
        if (++taps == 5) part("late");
    };
    Run(0.3f);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(tap({100, 50}), CanvasWords{"page Click"});
    EXPECT_EQ(tap({100, 50}), CanvasWords{}) << "the last of many quick taps has opened it";
}

TEST_F(CanvasTest, QuickTapsThatGoOnAfterAPopupHasClosedAreStray) {
    Object& popup = Make(R"({ "rect": { "size": [100, 90] }, "components": { "CanvasImage": {}, "Ear": { "kinds": ["Click"] } } })", &canvas);
    popup.Get<Ear>()->also = [&popup](EventKind) { Destroy(&popup); };
    auto isStray = [&] {
        Touch(TouchPhase::Began, {100, 50});
        Step();
        const bool found = Gesture::Current() && Gesture::Current()->isStray;
        Touch(TouchPhase::Ended, {100, 50});
        Run(0.2f);
        return found;
    };
    EXPECT_FALSE(isStray()) << "it clicks the popup";
    for (int tap = 0; tap < 4; ++tap) EXPECT_TRUE(isStray()) << tap;
    Run(0.3f);
    EXPECT_FALSE(isStray());
}

TEST_F(CanvasTest, ShortTapsAreNotLost) {
    Touch(TouchPhase::Began, {10, 10});
    Touch(TouchPhase::Ended, {10, 10});
    Step();
    ASSERT_TRUE(Gesture::Current());
    EXPECT_EQ(Gesture::Current()->kind, GestureKind::Start);
    Step();
    ASSERT_TRUE(Gesture::Current());
    EXPECT_EQ(Gesture::Current()->kind, GestureKind::Up);
    Step();
    EXPECT_FALSE(Gesture::Current());
}

TEST_F(CanvasTest, AGestureBeginsBesideButtonsAndTellsItsRegion) {
    Make(LIST, &canvas);
    Touch(TouchPhase::Began, {100, 50});
    Step();
    EXPECT_FALSE(Gesture::Current());
    Touch(TouchPhase::Ended, {100, 50});
    Step(2);
    auto& region = MakeObject("region").Add<GestureRegion>();
    region.area = {-10, -5, 20, 1};
    int entered = 0;
    std::vector<GestureKind> left;
    region.onEnter.Add(Callback<const Gesture&>([&](const Gesture&) { ++entered; }));
    region.onExit.Add(Callback<const Gesture&>([&](const Gesture& gesture) { left.push_back(gesture.kind); }));
    Touch(TouchPhase::Began, {5, 50});
    Step();
    for (float y : {5.0f, 50.0f, 5.0f}) {
        Touch(TouchPhase::Moved, {5, y});
        Step();
    }
    Touch(TouchPhase::Ended, {5, 5});
    Step();
    EXPECT_EQ(entered, 2);
    EXPECT_EQ(left, (std::vector{GestureKind::Held, GestureKind::Up}));
}

/// Reports a hit at every point of the picture, and holds the presses, although its object takes no events.
struct Cover : Raycaster {
    void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) override {
        const Vector2Int size = Screen::Size();
        if (!Rect(0, 0, static_cast<float>(size.x), static_cast<float>(size.y)).Contains(pointer.position)) return;
        RaycastHit hit;
        hit.object = &GetObject();
        hit.raycaster = this;
        hits.push_back(hit);
    }
    bool HoldsPresses() const override { return true; }
};

TEST_F(CanvasTest, AGestureBeginsNowhereOnACanvasThatHoldsItsPresses) {
    auto press = [&](Vector2 place) {
        Touch(TouchPhase::Began, place);
        Step();
        bool isAiming = Gesture::Current() != nullptr;
        Touch(TouchPhase::Ended, place);
        Step(3);
        return isAiming;
    };
    const Vector2 places[] = {{5, 50}, {-20, 50}, {static_cast<float>(Screen::Width()), 50}};
    for (Vector2 place : places) EXPECT_TRUE(press(place));
    MakeObject("cover").Add<Cover>();
    for (Vector2 place : places) EXPECT_FALSE(press(place)) << place.x << ", also beside the picture";
}

struct Focused : Component {
    void OnAppFocus(bool hasFocus) override { canvasSaid.push_back(hasFocus ? "focus" : "no focus"); }
};

TEST_F(CanvasTest, FocusIsToldOnAChangeOnly) {
    MakeObject("f").Add<Focused>();
    Step(10);
    TheEngine().SetFocus(false);
    SaidByCanvas();  // some versions of SDL give an offscreen window the focus
    TheEngine().SetFocus(false);
    EXPECT_EQ(SaidByCanvas(), CanvasWords{});
    TheEngine().SetFocus(true);
    TheEngine().SetFocus(false);
    EXPECT_EQ(SaidByCanvas(), (CanvasWords{"focus", "no focus"}));
}

TEST_F(CanvasTest, ARectangleKeepsWhatWasWrittenBeforeIt) {
    const Transform& before = Make(R"({ "angle": 30, "scale": 2, "rect": { "size": [10, 10] } })").GetTransform();
    EXPECT_NEAR(before.LocalAngle(), 30, 0.01f);
    EXPECT_EQ(before.LocalScale(), Vector3(2, 2, 2));
    EXPECT_TRUE(dynamic_cast<const RectTransform*>(&before));
}

TEST_F(CanvasTest, AnchorsHaveWords) {
    Object& parent = Make(R"({ "rect": { "size": [200, 100] } })");
    auto boundsOf = [&](const std::string& rect) {
        const auto& made = dynamic_cast<const RectTransform&>(Make(R"({ "rect": )" + rect + " }", &parent).GetTransform());
        const Rect& own = made.GetRect();
        return Rect{made.LocalPosition().x + own.x, made.LocalPosition().y + own.y, own.width, own.height};
    };
    EXPECT_EQ(boundsOf(R"("fill")"), (Rect{-100, -50, 200, 100}));
    EXPECT_EQ(boundsOf(R"({ "size": [-20, 0], "anchor": "fill" })"), (Rect{-90, -50, 180, 100}));
    EXPECT_EQ(boundsOf(R"({ "anchor": "top", "position": [5, -10], "size": [20, 20] })"), (Rect{-5, 30, 20, 20}));
    EXPECT_EQ(boundsOf(R"({ "anchor": "bottomEdge", "size": [0, 20] })"), (Rect{-100, -60, 200, 20}));
    ExpectLog("rect: unknown anchor \"above\"");
    Make(R"({ "rect": { "anchor": "above" } })");
}

}  // namespace
