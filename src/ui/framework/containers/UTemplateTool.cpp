#include "ui/framework/containers/UTemplateTool.h"

#include "ui/framework/controls/UButton.h"

namespace Lumora {

void UTemplateTool::Init() {
    items_.clear();
    for (const FWidgetTemplate& item : rawItems) {
        if (const UWidget* source = item.Source()) items_.push_back({item, source->RectSize()});
        if (item.inside) item.inside->SetActive(false);
    }
}

UButton* UTemplateTool::GetItem(int index) const { return dynamic_cast<UButton*>(items_[static_cast<size_t>(index)].source.Source()); }

}  // namespace Lumora
