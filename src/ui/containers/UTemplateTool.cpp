#include "ui/containers/UTemplateTool.h"

#include <string>

#include "ui/controls/UButton.h"

namespace Lumora {

void UTemplateTool::Init() {
    items_.clear();
    for (const FWidgetTemplate& item : rawItems)
        if (const auto* source = dynamic_cast<const UButton*>(item.Source())) items_.push_back({item, source->RectSize()});
}

void UTemplateTool::FindMistakes(const ICheckedWidget::Report& report) const {
    for (size_t i = 0; i < rawItems.size(); ++i)
        if (!dynamic_cast<const UButton*>(rawItems[i].Source()))
            report("templateTool.rawItems[" + std::to_string(i) + "]", "expected a template with a UButton at its root");
}

UButton* UTemplateTool::GetItem(int index) const { return dynamic_cast<UButton*>(items_[static_cast<size_t>(index)].source.Source()); }

}  // namespace Lumora
