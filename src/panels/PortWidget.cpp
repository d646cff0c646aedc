#include "panels/PortWidget.h"

#include <vector>

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
std::vector<engine::Ref<PortWidget>> widgets;
AT_START = engine::RegisterReset([] { widgets.clear(); });
}  // namespace

void PortWidget::OnCreated() {
    std::erase(widgets, nullptr);
    widgets.push_back(this);
}

PortWidget* PortWidget::Find(std::string_view id) {
    for (const engine::Ref<PortWidget>& widget : widgets)
        if (widget && widget->id_ == id) return widget.Get();
    return nullptr;
}

}  // namespace Vantorel
