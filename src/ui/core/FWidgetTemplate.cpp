#include "ui/core/FWidgetTemplate.h"

#include "ui/widgets/UWidget.h"

namespace Lumora {

FWidgetTemplate::FWidgetTemplate(UWidget* widget) : inside(widget) {}

UWidget* FWidgetTemplate::Source() const {
    if (inside) return inside.Get();
    engine::Object* prototype = path ? path->Prototype() : nullptr;
    return prototype ? prototype->Get<UWidget>() : nullptr;
}

void FWidgetTemplate::ListFields(engine::FieldList& list) { list.Add("path, inside", path, inside); }

void FWidgetTemplate::Decode() const {
    if (inside) inside->GetObject().SetActive(false);
}

}  // namespace Lumora
