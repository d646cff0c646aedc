// The base of everything that is drawn: builds its shape and its material anew when they have changed.
#pragma once

#include "engine/base/Color.h"
#include "ui/framework/widgets/URaycastableWidget.h"

namespace Lumora {

class UGraphic : public URaycastableWidget {
public:
    const engine::Color& GetColor() const { return color_; }
    void SetColor(const engine::Color& color) { color_ = color; }

    /// By the canvas service, once for all that changed since the last frame.
    virtual void Rebuild() {}

private:
    engine::Color color_;
};

}  // namespace Lumora
