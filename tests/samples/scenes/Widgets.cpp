// Basics of widgets: visibility, touches, states and callbacks.
#include <fmt/core.h>

#include "Sample.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/media/Sound.h"
#include "engine/system/Probe.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/GuideMgr.h"
#include "ui/widgets/UGuide.h"
#include "ui/widgets/URayBox.h"

using namespace engine;
using namespace Lumora;
using samples::Make;
using samples::MakeInterface;

namespace {

constexpr const char *CREAM = "#FFF4DF", *GOLD = "#FFC531", *BLUE = "#4FB4FF", *CORAL = "#FF6F59", *GREEN = "#58D67C", *GREY = "#9AA6C9";

/// Returns the JSON text of a coloured rectangle. `place`: position of its middle, from the middle of its parent.
std::string Box(Vector2 place, Vector2 size, std::string_view color, std::string_view more = "", std::string_view inside = "") {
    return fmt::format(R"({{ "name": "Box", "layer": "UI", "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ "USimpleRect": {{ "color": "{}"{} }} }}, "children": [{}] }})",
                       place.x, place.y, size.x, size.y, color, more, inside);
}

void Write(Object& parent, Vector2 place, std::string_view text, int size = 30, Vector2 area = {340, 60}) {
    Make(fmt::format(R"({{ "layer": "UI", "rect": {{ "position": [{}, {}], "size": [{}, {}] }}, "components": {{ "UText": {{ "text": "{}", "color": "{}",
        "fontData": {{ "font": "text", "fontSize": {}, "alignment": "MiddleCenter", "horizontalOverflow": "Wrap", "verticalOverflow": "Overflow" }} }} }} }})",
                     place.x, place.y, area.x, area.y, text, CREAM, size), &parent);
}

/// Returns the object that a touch at this position of the canvas would hit, or null.
const Object* HitAt(Vector2 place) {
    PointerEvent pointer;
    pointer.position = place + Vector2{540, 960};
    auto hits = EventSystem::Get().RaycastAll(pointer);
    return hits.empty() ? nullptr : hits[0].object.Get();
}

/// The five kinds of visibility, and opacity, which multiplies with that of the parent. Each parent has two children. The mark on the lower one is
/// green if a touch there hits something.
SAMPLE(widgets, 0.2f) {
    Object& root = MakeInterface();
    const char* const looks[] = {R"(, "visibility": "Visible")", R"(, "visibility": "Collapsed")", R"(, "visibility": "Hidden")",
                                 R"(, "visibility": "HitTestInvisible")", R"(, "visibility": "SelfHitTestInvisible")", R"(, "renderOpacity": 0.5)"};
    const char* const names[] = {"Visible", "Collapsed", "Hidden", "HitTestInvisible", "SelfHitTestInvisible", "Opacity 0.5, twice"};
    for (int i = 0; i < 6; ++i) {
        Vector2 place{static_cast<float>(i % 2 * 500 - 250), static_cast<float>(560 - i / 2 * 560)};
        Write(root, place + Vector2(0, 230), names[i], 36, {480, 60});
        std::string children = Box({0, 80}, {300, 100}, BLUE, i == 5 ? looks[5] : "") + ", " + Box({0, -80}, {300, 100}, GOLD, R"(, "visibility": "Visible")");
        Make(Box(place, {400, 360}, CREAM, looks[i], children), &root);
        auto* below = HitAt(place + Vector2(0, -80));
        Make(Box(place + Vector2(0, -80), {40, 40}, below ? GREEN : CORAL), &root);
    }
}

/// A grid of touches over the shapes that a `URayBox` can have. The colour of each dot shows which one was hit.
SAMPLE(hits, 0.2f) {
    Object& root = MakeInterface();
    const char* const colors[] = {BLUE, GOLD, CORAL, GREEN};
    int number = 0;
    for (const EnumEntry& shape : EnumOf<EPolygunType>().Entries()) {
        Vector2 place{static_cast<float>(number % 2 * 500 - 250), static_cast<float>(360 - number / 2 * 700)};
        Write(root, place + Vector2(0, 280), shape.name, 40);
        Make(fmt::format(R"({{ "name": "{}", "layer": "UI", "rect": {{ "position": [{}, {}], "size": [420, 320] }}, "components": {{ "URayBox": {{ "visibility": "Visible",
            "polygunType": "{}", "customPoints": [[-200, -150], [-120, 150], [0, 20], [120, 150], [200, -150]] }} }} }})", number, place.x, place.y, shape.name), &root);
        ++number;
    }
    std::vector<std::string> dots;
    for (int x = -490; x <= 490; x += 20)
        for (int y = -540; y <= 540; y += 20) {
            if (std::abs(std::abs(y) - 350) > 190) continue;  // only around the shapes
            Vector2 place{static_cast<float>(x), static_cast<float>(y)};
            const Object* hit = HitAt(place);
            dots.push_back(Box(place, hit ? Vector2(12, 12) : Vector2(5, 5), hit ? colors[std::atoi(hit->Name().c_str())] : GREY));
        }
    for (const std::string& dot : dots) Make(dot, &root);
}

/// Opens a panel with three boxes, each with two states. A tap on the panel changes the state; a tap on its red button closes it.
UComponent& OpenPanel(Object& root, Vector2 place, float seconds) {
    auto box = [&](const char* color, const std::string& values, std::string_view more = "") {
        return fmt::format(R"({{ "layer": "UI", "rect": {{ "size": [140, 140] }}, "components": {{ "USimpleRect": {{ "color": "{}", "attrCtrls": [{}] }} }} {} }})", color, values, more);
    };
    auto follow = [&](const char* kind, const char* first, const char* second) {
        return fmt::format(R"({{ "classType": "{}", "controllerName": "look", "tweenData": {{ "duration": {}, "ease": "InOutCubic" }}, "paginatedBaseData": ["{}", "{}"] }})", kind,
                           seconds, first, second);
    };
    std::string first = follow("CT_Color", "0.31|0.71|1|1|", "1|0.44|0.35|1|") + ", " + follow("CT_AnchorPosition", "-200|0|0|", "200|90|0|");
    std::string second = follow("CT_Color", "1|0.77|0.19|1|", "0.35|0.84|0.49|1|") + ", " + follow("CT_Size", "140|140|", "280|80|");
    std::string third = follow("CT_Rotation", "0|0|0|", "0|0|45|") + ", " + follow("CT_AnchorPosition", "200|0|0|", "-200|-70|0|");
    Object& panel = Make(fmt::format(R"({{ "name": "Panel", "layer": "UI", "rect": {{ "position": [{}, {}], "size": [760, 420] }}, "components": {{ "UComponent": {{ "enabledOpenSound": true,
        "openSoundUrl": "ui/choose", "enabledCloseSound": true, "closeSoundUrl": "ui/button", "controllerList": [ {{ "controllerName": "look", "pages": ["calm", "lively"] }} ],
        "callbackEvents": [ {{ "invokeTime": "Show", "staticMethod": {{ "methodName": "DoQuickTweenIn", "stringData": "pop|0|" }} }},
                            {{ "invokeTime": "Hide", "staticMethod": {{ "methodName": "DoQuickTweenOut", "stringData": "fade|0|" }} }} ] }} }},
        "children": [
            {{ "name": "Card", "layer": "UI", "rect": {{ "size": [760, 420] }}, "components": {{ "UButton": {{ "callbackEvents": [ {{ "invokeTime": "Click", "staticMethod": {{
                "methodName": "ChangePageNext", "stringData": "look|", "objectData": {{ "object": "..:UComponent" }} }} }} ] }} }}, "children": [{}] }},
            {}, {}, {},
            {{ "name": "Close", "layer": "UI", "rect": {{ "position": [380, 210], "size": [84, 84] }}, "components": {{ "UButton": {{}} }}, "children": [{}] }} ] }})",
                                     place.x, place.y, Box({}, {760, 420}, CREAM, R"(, "visibility": "Visible")"), box(BLUE, first), box(GOLD, second), box(GREEN, third),
                                     Box({}, {84, 84}, CORAL, R"(, "visibility": "Visible")")), &root);
    auto* opened = panel.Get<UComponent>();
    opened->GetChildWithPath<UButton>("Close")->onClick.AddListener(
        [opened = Ref<UComponent>(opened)](UContent*, FPointerEventData&) { opened->DestroyWithAnim(0.15f, {}, EInvokeTime::Hide); });
    return *panel.Get<UComponent>();
}

AT_START = RegisterProbe("panels", [] {
    int count = 0;
    if (UWidget::RootCanvas())
        for (const UComponent* panel : UWidget::RootCanvas()->GetObject().GetAllInChildren<UComponent>()) count += panel->GetObject().Name() == "Panel";
    return std::to_string(count);
});

/// Three panels: before a change of the state, in the middle of it, and after it.
SAMPLE(pages, 0.5f) {
    Object& root = MakeInterface();
    UWidget::onPlaySound = [](const std::string& sound) { Sounds::Play(sound); };
    OpenPanel(root, {0, 600}, 0.4f);
    OpenPanel(root, {0, 0}, 1).TryChangePage("look", 1);
    OpenPanel(root, {0, -600}, 0.4f).TryChangePage("look", 1, true);
}

/// A button for each method that templates can bind to clicks. In the picture, all of them have just been pressed.
SAMPLE(events, 0.12f) {
    static AnimationClip spin;
    spin.length = 1;
    spin.tracks = {{"", "Transform", "angle", {{0, 0}, {1, 360}}, {}}};
    static AnimatorGraph graph;
    graph.start = "rest";
    graph.states = {{"rest", nullptr, 1}, {"spin", &spin, 1}};
    graph.transitions = {{.from = "rest", .to = "spin", .trigger = "init"}};

    Object& root = MakeInterface();
    struct {
        const char *method, *arguments, *target;
    } events[] = {
        {"DoQuickTweenIn", "pop|0|", ""}, {"DoQuickTweenOut", "rise|0|", ""}, {"DoActive", "0|", "Mark"},
        {"PlayParticle", "", ":ParticleSystem"}, {"Vibrate", "Success|", ""}, {"DoAnimation", "spin1|0|", ":ClipPlayer"},
        {"DoAnimationByIndex", "1|0|", ":ClipPlayer"}, {"DoAnimationQueue", "spin1|spin1|0|", ":ClipPlayer"}, {"StopAnimation", "", ":ClipPlayer"},
        {"DoSpeedAnimation", "spin1|-2|0|", ":ClipPlayer"}, {"SampleCurrentAnimation", "0.1|", ":ClipPlayer"}, {"SampleTargetAnimation", "spin1|0.125|", ":ClipPlayer"},
        {"DoAnimatior", "init|", ":Animator"}, {"ShakeRotation", "0.5|30|30|90|", ""}, {"ShakePosition", "0.5|30|30|90|", ""},
        {"ShakeScale", "0.5|0.5|30|90|", ""}, {"ChangePageByIndex", "look|1|", ":UButton"}, {"ChangePageNext", "look|", ":UButton"},
        {"PlayStartOffsetAnim", "0|0|0|", "Dots:ULayoutBox"}, {"PlayEndOffsetAnim", "0|0|0|", "Dots:ULayoutBox"}, {"PlayBaseOffsetAnim", "0|1|0|", "Dots:ULayoutBox"},
    };
    // Three dots that appear, disappear or change their size one after the other.
    const std::string dot = Box({}, {24, 24}, GOLD, R"(, "visibility": "Visible")");
    const std::string dots = fmt::format(R"(, {{ "name": "Dots", "layer": "UI", "rect": {{ "position": [0, -30], "size": [112, 24] }}, "components": {{ "ULayoutBox": {{
        "layoutTool": {{ "layoutType": "Horizontal", "colSpacing": 20 }}, "offsetTool": {{ "enabledOffset": true, "enabledScale": true, "playAutomatically": false,
            "start": {{ "enabled": true, "interval": 0.1, "duration": 0.4, "added": {{ "alpha": {{ "keys": [ {{ "time": 0, "value": -1 }}, {{ "time": 0.2 }} ] }} }} }},
            "end": {{ "enabled": true, "interval": 0.1, "duration": 0.4, "added": {{ "alpha": {{ "keys": [ {{ "time": 0 }}, {{ "time": 0.2, "value": -1 }} ] }} }} }},
            "base": {{ "enabled": true, "progress": 0, "change": {{ "duration": 0.3 }}, "curves": {{ "scaleY": {{ "keys": [ {{ "time": 0, "value": 3 }}, {{ "time": 1, "value": 1 }} ] }} }} }} }} }} }},
        "children": [{}, {}, {}] }})", dot, dot, dot);
    int number = 0;
    for (const auto& [method, arguments, target] : events) {
        Vector2 place{static_cast<float>(number % 3 * 340 - 340), static_cast<float>(810 - number / 3 * 265)};
        ++number;
        Write(root, place + Vector2(0, -115), method, 26);
        std::string object = *target ? fmt::format(R"(, "objectData": {{ "object": "{}" }})", target) : "";
        std::string mark = fmt::format(R"({{ "name": "Mark", "layer": "UI", "rect": {{ "position": [0, 40], "size": [60, 20] }}, "components": {{ "USimpleRect": {{ "color": "{}",
            "attrCtrls": [ {{ "classType": "CT_Color", "controllerName": "look", "paginatedBaseData": ["1|0.44|0.35|1|", "0.35|0.84|0.49|1|"] }} ] }} }} }})", CORAL);
        Object& made = Make(fmt::format(R"({{ "layer": "UI", "rect": {{ "position": [{}, {}], "size": [140, 140] }}, "components": {{
            "ClipPlayer": {{}}, "Animator": {{}}, "ParticleSystem": {{ "shape": "Circle", "bursts": [ {{ "count": 30 }} ], "life": [0.3, 0.6], "speed": [200, 500], "size": [10, 24], "playsAtStart": false,
                "color": "{}", "order": 1 }},
            "UButton": {{ "controllerList": [ {{ "controllerName": "look", "pages": ["calm", "lively"] }} ],
                "callbackEvents": [ {{ "invokeTime": "Click", "staticMethod": {{ "methodName": "{}", "stringData": "{}"{} }} }} ] }} }},
            "children": [{}, {}{}] }})", place.x, place.y, GOLD, method, arguments, object, Box({}, {140, 140}, BLUE, R"(, "visibility": "Visible")"), mark,
            target == std::string("Dots:ULayoutBox") ? dots : ""), &root);
        made.Get<ClipPlayer>()->AddClip("spin1", &spin);
        Animator& animator = *made.Get<Animator>();
        animator.SetEnabled(false);
        animator.graph = &graph;
        animator.SetEnabled(true);
        if (method == std::string("StopAnimation") || method == std::string("SampleCurrentAnimation")) made.Get<ClipPlayer>()->Play("spin1");
        auto* button = made.Get<UButton>();
        button->After(0.01f, [button] { button->InvokeCallback(EInvokeTime::Click, false); });
    }
}

/// A tutorial that points at a button, and lets the player press only this one. Each press shows another mode: a tap anywhere continues, a weak
/// hint, emphasis, a blurred background.
SAMPLE(guide, 1) {
    Object& root = MakeInterface();
    GuideMgr::Init(UWidget::RootCanvas(), Defines::SortingOrderTop);
    for (int i = 0; i < 12; ++i)
        Make(Box({static_cast<float>(i % 3 * 320 - 320), static_cast<float>(700 - i / 3 * 400)}, {260, 260}, i % 2 ? BLUE : GOLD), &root);
    Object& button = Make(fmt::format(R"({{ "name": "Shop", "layer": "UI", "rect": {{ "position": [0, -100], "size": [320, 128] }}, "components": {{ "UButton": {{}} }}, "children": [{},
        {{ "template": "ui/guide/guide", "components": {{ "UGuide": {{ "guideID": "shop", "popupTemplate": null }} }} }} ] }})", Box({}, {320, 128}, GREEN, R"(, "visibility": "Visible")")), &root);
    auto* guide = button.GetInChildren<UGuide>();
    static int look;
    look = 0;
    auto next = [guide] {
        GuideMgr::CloseActiveGuide();
        FGuideSetting setting = guide->Setting();
        look = (look + 1) % 5;
        setting.guideMode = look == 1 ? EGuideMode::Base : look == 2 ? EGuideMode::Weak : EGuideMode::Force;
        setting.enabledEmphasizeMode = look == 3;
        setting.enabledBackgroundBlur = look == 4;
        guide->SetSetting(setting);
        GuideMgr::OpenGuide("shop");
    };
    button.Get<UButton>()->onClick.AddListener([next](UContent*, FPointerEventData&) { next(); });
    GuideMgr::onNextGuide = [next](const std::string&) { next(); };
    GuideMgr::onSkipGuide = [](const std::string&) { GuideMgr::CloseActiveGuide(); };
    GuideMgr::OpenGuide("shop");
}

}  // namespace
