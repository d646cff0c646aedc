#include "ui/drawables/UKerning.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/TextLines.h"

namespace Lumora {

REGISTER_COMPONENT(UKerning)

void UKerning::SetTracking(float tracking) {
    tracking_ = tracking;
    MarkDirty();
}

void UKerning::ModifyMesh(VertexHelper& mesh) {
    auto* text = dynamic_cast<UText*>(Graphic());
    if (!IsActiveAndEnabled() || !text) return;
    const int size = text->ShownFontSize();
    float step = size > 0 ? tracking_ * static_cast<float>(size) * 0.001f : tracking_;
    for (std::span<UText::FLetter> line : LinesOf(*text)) {
        // The anchor decides which letter stays: the first, the middle or the last.
        const std::vector<float> places = PlacesOf(*text, line);
        float still = places.back() * AnchorShare(*text);
        for (size_t i = 0; i < line.size(); ++i) {
            float way = step * (places[i] - still);
            text->MoveLetter(mesh, line[i], text->EnabledVertical() ? Vector2(0, -way) : Vector2(way, 0));
        }
    }
}

}  // namespace Lumora
