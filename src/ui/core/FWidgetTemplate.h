// A reference to a widget that is never shown itself, only copies of it. In a template file it is the path of another template, or a widget of the
// same template:
//
//     "tooltip": "ui/tooltip"
//     "itemTemplate": { "inside": "../Cell" }
//
// Such a reference also deactivates the widget "Cell", as if its own template said "active": false. `Utils::InstantiateWidget` makes active copies.
#pragma once

#include "engine/scene/Template.h"

namespace Lumora {

class UWidget;

class FWidgetTemplate {
public:
    FWidgetTemplate() = default;
    FWidgetTemplate(UWidget* widget);
    explicit FWidgetTemplate(engine::AssetRef<engine::Template> path) : path(std::move(path)) {}

    /// Returns the widget to copy, or null if there is none. Don't show the widget itself: make a copy with `Utils::InstantiateWidget`.
    UWidget* Source() const;
    explicit operator bool() const { return Source() != nullptr; }
    bool operator==(const FWidgetTemplate&) const = default;

    engine::AssetRef<engine::Template> path;
    engine::Ref<UWidget> inside;

    static constexpr bool IS_WRAPPER = true;
    void ListFields(engine::FieldList& list);
    /// Deactivates `inside`. Called when the reference has been read from a template file or copied, before the objects around it become active.
    void Decode() const;
};

}  // namespace Lumora
