#include "drive/PanelTouch.h"

#include <fmt/core.h>

#include <algorithm>
#include <string_view>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Widgets.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "ui/controls/UButton.h"
#include "ui/widgets/URaycastableWidget.h"

using namespace engine;

namespace {

/// Returns the first visible object at a path below `above`. Several can have the same path: the rows of a list have the name of their template.
const Object* FindShown(const Object& above, std::string_view path) {
    size_t slash = path.find('/');
    for (const Object* child : above.Children()) {
        const auto* widget = child->Get<Lumora::UWidget>();
        std::string_view name = path.substr(0, slash);
        if ((name != "*" && child->Name() != name) || !child->IsActive() || (widget && !widget->IsVisible())) continue;
        const Object* found = slash == std::string_view::npos ? child : FindShown(*child, path.substr(slash + 1));
        if (found) return found;
    }
    return nullptr;
}

const Object* Find(const std::string& path) {
    size_t slash = path.find('/');
    const Vantorel::UIManager* panels = Vantorel::UIManager::Instance();
    const Vantorel::BasePanel* panel = panels ? panels->TryGetUIIns(path.substr(0, slash)) : nullptr;
    if (!panel) return FindObject(path);
    return slash == std::string::npos ? &panel->GetObject() : FindShown(panel->GetObject(), std::string_view(path).substr(slash + 1));
}

Vector2 MiddleOf(const RectTransform& rect) {
    const Vector3 middle = rect.ToWorld(rect.GetRect().Center());
    auto* canvas = rect.GetObject().GetInParents<Canvas>();
    const Camera* camera = canvas ? canvas->EventCamera() : Lumora::UWidget::UICamera();
    return (camera ? camera->WorldToScreen(middle) : middle).XY();  // a canvas without a camera is an overlay, whose units are pixels
}
const Object* WhatTakes(Vector2 touch) {
    PointerEvent pointer;
    pointer.position = touch;
    std::vector<RaycastHit> hits = EventSystem::Get().RaycastAll(pointer);
    return hits.empty() ? nullptr : hits.front().object.Get();
}

/// Returns why a widget can't take a touch in its middle, even if nothing lies over it. Empty if it can.
std::string FindObstacle(const Object& widget, Vector2 middle) {
    using namespace Lumora;
    std::string obstacle = ", which has no part with the visibility Visible in its middle, such as ui/touch";
    for (const auto* area : widget.GetAllInChildren<URaycastableWidget>()) {
        if (area->Visibility() != EVisibility::Visible || !area->GetRectTransform()->ContainsScreenPoint(middle, UWidget::UICamera())) continue;
        if (area->RaycastTarget() && area->Raycast(middle, UWidget::UICamera())) return "";
        obstacle = ", which a mask cuts off";
        for (const UWidget* above = area; above; above = above->ParentWidget()) {
            if (above->Visibility() == EVisibility::HitTestInvisible) obstacle = ": " + above->GetObject().Path() + " is HitTestInvisible";
            if (above->RenderOpacity() == 0) obstacle = ": " + above->GetObject().Path() + " has the opacity 0";
        }
    }
    return obstacle;
}

}  // namespace

std::optional<Vector2> PlaceToTouch(const std::string& path, std::string& problem) {
    const Object* object = Find(path);
    const auto* rect = object && object->IsActive() ? dynamic_cast<RectTransform*>(&object->GetTransform()) : nullptr;
    if (!rect) {
        problem = fmt::format("there is no active widget {}", path);
        return std::nullopt;
    }
    Vector2 middle = MiddleOf(*rect);
    const Object* taker = WhatTakes(middle);
    if (taker && taker->IsChildOf(*object)) return middle;
    problem = fmt::format("{} takes the touches of {}{}", taker ? taker->Path() : "nothing", path, FindObstacle(*object, middle));
    return std::nullopt;
}

std::vector<ButtonPlace> ButtonsOnScreen() {
    std::vector<ButtonPlace> found;
    auto add = [&found](const Object& button) {
        Vector2 middle = MiddleOf(dynamic_cast<const RectTransform&>(button.GetTransform()));
        if (const Object* taker = WhatTakes(middle); taker && taker->IsChildOf(button)) found.push_back({button.Path(), middle});
    };
    const Vantorel::UIManager* panels = Vantorel::UIManager::Instance();
    if (panels && panels->canvas)
        for (const Lumora::UButton* button : panels->canvas->GetObject().GetAllInChildren<Lumora::UButton>())
            if (button->IsVisible()) add(button->GetObject());
    if (const Object* card = FindObject("PublisherCard"))
        for (const Button* button : card->GetAllInChildren<Button>()) add(button->GetObject());
    return found;
}

std::vector<std::string> ButtonsToTouch() {
    const Vantorel::UIManager* panels = Vantorel::UIManager::Instance();
    const Vantorel::BasePanel* panel = panels ? panels->TryGetUIIns(panels->GetCurrentPanel()) : nullptr;
    std::vector<std::string> names;
    if (!panel) return names;
    size_t above = panel->GetObject().Path().size();
    for (const Lumora::UButton* button : panel->GetObject().GetAllInChildren<Lumora::UButton>()) {
        std::string name = panel->panelID + button->GetObject().Path().substr(above), problem;
        if (button->IsVisible() && PlaceToTouch(name, problem)) names.push_back(name);
    }
    return names;
}

bool IsOnTab() {
    const auto& tabs = Vantorel::GUIConst::tabPanels();
    const Vantorel::UIManager* panels = Vantorel::UIManager::Instance();
    std::string top = panels ? panels->GetCurrentPanel() : "";
    const auto& inner = Vantorel::GUIConst::skinTabPanels();
    return std::ranges::find(tabs, top) != tabs.end() || std::ranges::find(inner, top) != inner.end();
}

std::string WayOut() {
    for (const std::string& button : ButtonsToTouch())
        for (const char* word : {"Close", "Back", "FullScreen"})
            if (button.find(word, button.rfind('/')) != std::string::npos) return button;
    return "";
}
