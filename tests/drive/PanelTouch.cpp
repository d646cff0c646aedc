#include "drive/PanelTouch.h"

#include <fmt/core.h>

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Scene.h"
#include "ui/framework/widgets/UWidget.h"
#include "ui/game/UIManager.h"

using namespace engine;

namespace {

Object* Find(const std::string& path) {
    size_t slash = path.find('/');
    const Vantorel::UIManager* panels = Vantorel::UIManager::Instance();
    const Vantorel::BasePanel* panel = panels ? panels->TryGetUIIns(path.substr(0, slash)) : nullptr;
    if (!panel) return FindObject(path);
    return slash == std::string::npos ? &panel->GetObject() : panel->GetObject().FindChild(path.substr(slash + 1));
}

}  // namespace

std::optional<Vector2> PlaceToTouch(const std::string& path, std::string& problem) {
    const Object* object = Find(path);
    const auto* rect = object && object->IsActive() ? dynamic_cast<RectTransform*>(&object->GetTransform()) : nullptr;
    if (!rect) {
        problem = fmt::format("there is no {}", path);
        return std::nullopt;
    }
    const Rect& area = rect->GetRect();
    PointerEvent pointer;
    pointer.position = Lumora::UWidget::UICamera()->WorldToScreen(rect->ToWorld(Vector2(area.x + area.width / 2, area.y + area.height / 2))).XY();
    std::vector<RaycastHit> hits = EventSystem::Get().RaycastAll(pointer);
    const Object* taker = hits.empty() ? nullptr : hits.front().object.Get();
    if (taker && taker->IsChildOf(*object)) return pointer.position;
    problem = fmt::format("{} takes the touches of {}", taker ? taker->Path() : "nothing", path);
    return std::nullopt;
}
