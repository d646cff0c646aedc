#include "ui/drawables/USurroundPath.h"

#include <cmath>

#include "engine/scene/ClassRegistry.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/UText.h"

namespace Lumora {

REGISTER_COMPONENT(USurroundPath)

void USurroundPath::SetRadius(int radius) {
    if (SetProperty(radius_, radius)) MarkDirty();
}
void USurroundPath::SetSpace(float factor) {
    if (SetProperty(space_, factor)) MarkDirty();
}

void USurroundPath::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled() || radius_ == 0) return;
    auto radius = static_cast<float>(radius_);
    // The circle runs through the middle of the line. Letters keep their distance from it, so that small and tall ones still stand on one line.
    std::vector<float> lines;  // for each letter, the middle of its line on the y axis; empty if the drawable isn't a text
    if (auto* text = dynamic_cast<UText*>(Graphic()))
        for (const UText::FLetter& letter : text->Letters())
            if (letter.quad >= 0) lines.push_back(letter.box.Center().y);
    std::vector<engine::Vector3>& places = mesh.Streams().positions;
    for (size_t first = 0; first + 3 < places.size(); first += 4) {
        engine::Vector3 middle = (places[first] + places[first + 2]) * 0.5f;
        if (!lines.empty()) middle.y = lines[first / 4 % lines.size()];  // shadows may have added copies of all letters
        float angle = space_ * middle.x / radius, sine = std::sin(angle), cosine = std::cos(angle);  // clockwise from the top
        for (size_t i = first; i < first + 4; ++i) {
            engine::Vector3 way = places[i] - middle;
            places[i] = {radius * sine + way.x * cosine + way.y * sine, middle.y + radius * (cosine - 1) - way.x * sine + way.y * cosine, way.z};
        }
    }
}

}  // namespace Lumora
