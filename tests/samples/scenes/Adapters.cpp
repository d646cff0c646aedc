// Widgets that load their content from a URL, and components that adapt widgets to the device.
#include <fmt/core.h>

#include "Sample.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "engine/system/Probe.h"
#include "engine/system/Screen.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UInputField.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/UClickProtector.h"
#include "ui/widgets/UTabRect.h"

using namespace engine;
using namespace Lumora;
using samples::Make;

namespace {

Ref<UTabRect> bookShown;
Ref<UWidget> panelShown;
AT_START = RegisterProbe("tab", [] { return bookShown ? std::to_string(bookShown->SelectedIndex()) : ""; }) &&
                     RegisterProbe("height", [] { return panelShown ? fmt::format("{:.0f}", panelShown->LocalPosition().y) : ""; });

/// Three tabs. The content of a tab is loaded when the tab is selected for the first time. The control below it changes with the tab.
SAMPLE(tabs, 0.3f) {
    samples::MakeInterface();
    std::string tabs;
    const char* const names[] = {"Colour", "Words", "Toys"};
    for (int i = 0; i < 3; ++i)
        tabs += fmt::format(R"({{ "template": "ui/tab", "rect": {{ "position": [{}, 680] }}, "components": {{ "UButton": {{ "buttonControllerName": "page", "buttonPageIndex": {} }} }},
            "at": {{ "Title": {{ "components": {{ "UText": {{ "text": "{}" }} }} }} }} }}, )", i * 260 - 260, i, names[i]);
    auto& book = *Make(fmt::format(R"({{ "rect": {{ "size": [1000, 1300] }}, "components": {{ "UComponent": {{ "controllerList": [ {{ "controllerName": "page", "pages": ["color", "words", "toys"] }} ] }} }}, "children": [ {}
        {{ "name": "Pages", "rect": {{ "position": [0, 80], "size": [900, 760] }}, "components": {{ "UTabRect": {{ "tabControllerName": "page", "tabPathList": ["ui/palette", "ui/input_multi", "ui/card"] }} }} }},
        {{ "name": "Below", "rect": {{ "position": [0, -460], "size": [900, 160] }}, "components": {{ "UContainer": {{ "keepContentSize": true, "attrCtrls": [
            {{ "classType": "CT_Container_Url", "controllerName": "page", "paginatedBaseData": ["ui/slider|", "ui/toggle|", "ui/button_green|"] }} ] }} }} }} ] }})", tabs),
                       &UWidget::RootCanvas()->GetObject()).Get<UComponent>();
    bookShown = book.GetChildWithPath<UTabRect>("Pages");
    book.TryChangePage("page", 2);
}

/// Images that move as the device is tilted; here the mouse tilts it. A button that can't be pressed again for 3 seconds. A panel that moves up for
/// the on-screen keyboard while the player types into it.
SAMPLE(adapters, 0.6f) {
    samples::MakeInterface();
    Object& root = UWidget::RootCanvas()->GetObject();
    Input::GetExtras().tilt = [] {
        const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}, mouse = Input::MousePosition();
        return Vector3(mouse.x / screen.x - 0.5f, mouse.y / screen.y - 0.5f, 0);
    };
    Make(R"({ "rect": { "position": [0, 560], "size": [900, 640] }, "components": {
        "UWidget": {}, "UGyroController": { "enabledPosGyro": true, "xCurve": { "keys": [[0, 0], [1, 110]] }, "yCurve": { "keys": [[0, 0], [1, 80]] }, "offsetList": ["Sky", "Stars", "Toy"] } }, "children": [
        { "name": "Sky", "rect": { "size": [620, 620] }, "components": { "UImage": { "sprite": "ui/rays", "color": "#6C7BE0" } } },
        { "name": "Stars", "rect": { "size": [500, 400] }, "components": { "UWidget": {} }, "children": [
            { "rect": { "position": [-210, 130], "size": [90, 90] }, "components": { "UImage": { "sprite": "ui/star" } } },
            { "rect": { "position": [220, 60], "size": [130, 130] }, "components": { "UImage": { "sprite": "ui/star" } } },
            { "rect": { "position": [-180, -160], "size": [110, 110] }, "components": { "UImage": { "sprite": "ui/star" } } } ] },
        { "name": "Toy", "rect": { "size": [260, 260] }, "components": { "UImage": { "sprite": "ui/avatar", "preserveAspect": true } } } ] })", &root);

    auto& button = *Make(R"({ "template": "ui/button", "rect": { "position": [0, 90] }, "components": { "UClickProtector": { "protectionDuration": 3, "countDown": "Rest" } },
        "at": { "Face/Title": { "components": { "UText": { "text": "Once in 3 s" } } } },
        "children": [ { "name": "Rest", "template": "ui/countdown", "rect": { "position": [0, -110] }, "components": { "UCountDown": { "formatText": "{7}" } } } ] })", &root).Get<UButton>();
    button.After(0.1f, [&button] { button.GetObject().Get<UClickProtector>()->StartProtection(); });

    Object& keyboard = Make(R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 0], "pivot": [0.5, 0], "size": [0, 620] }, "components": { "UImage": { "sprite": "ui/board", "drawType": "Sliced" } },
        "children": [ { "template": "ui/text/heading", "rect": {}, "components": { "UText": { "text": "the keyboard" } } } ] })", &root);
    keyboard.SetActive(false);
    Input::GetExtras().isKeyboardVisible = [keyboard = Ref<Object>(&keyboard)] { return keyboard && keyboard->IsActive(); };
    Input::GetExtras().keyboardHeight = [] { return 620.0f * static_cast<float>(Screen::Height()) / 1920; };

    panelShown = Make(R"({ "rect": { "position": [0, -740], "size": [900, 260] }, "components": { "UWidget": {}, "UKeyboardAdapter": { "inputFields": ["Field"] } }, "children": [
        { "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UImage": { "sprite": "ui/card", "drawType": "Sliced" } } },
        { "name": "Field", "template": "ui/input" } ] })", &root).Get<UWidget>();
    auto* field = panelShown->GetChildWithPath<UInputField>("Field");
    field->onFocus.AddListener([&keyboard](UContent*) { keyboard.SetActive(true); });
    field->onEndEdit.AddListener([&keyboard](const std::string&, bool) { keyboard.SetActive(false); });
    field->After(0.1f, [field] { field->Focus(); });
}

}  // namespace
