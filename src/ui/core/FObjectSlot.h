// A reference that a template can hold: to an object or component of the same template, or to a sprite, material or font. `AttrCtrl` and
// `FStaticMethod` store it beside their other values, which are written as a text.
//
//     { "sprite": "ui/button_gold" }, { "material": "..." }, { "font": "display" }, { "object": "../Lid:ClipPlayer" }
#pragma once

#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/text/Font.h"

namespace Lumora {

class FObjectSlot {
public:
    FObjectSlot() = default;
    explicit FObjectSlot(engine::Handled* thing);

    /// `Get` returns what the slot refers to; null if the slot is empty or refers to something that isn't a T.
    template <class T>
    T* Get() const {
        return dynamic_cast<T*>(Thing());
    }
    engine::Handled* Thing() const;
    explicit operator bool() const { return Thing() != nullptr; }
    bool operator==(const FObjectSlot&) const = default;

    /// The slot refers to one thing, so only one of these fields is set. `object`: an object or component of the slot's own template.
    engine::Ref<engine::Handled> object;
    engine::AssetRef<engine::Sprite> sprite;
    engine::AssetRef<engine::Material> material;
    engine::AssetRef<engine::Font> font;

    FIELDS(object, sprite, material, font)
};

}  // namespace Lumora
