#include "ui/framework/containers/UTemplateTool.h"

#include "engine/base/Log.h"
#include "ui/framework/controls/UButton.h"

namespace Lumora {

void UTemplateTool::Init() {
    items_.clear();
    for (const FWidgetTemplate& item : rawItems) {
        const UWidget* source = item.Source();
        if (dynamic_cast<const UButton*>(source)) items_.push_back({item, source->RectSize()});
        else if (source) engine::LogErrorAt(source, "items are made from buttons, and this is a {}", source->Class().name);
        if (item.inside) item.inside->SetActive(false);
    }
}

UButton* UTemplateTool::GetItem(int index) const { return dynamic_cast<UButton*>(items_[static_cast<size_t>(index)].source.Source()); }

}  // namespace Lumora
