#include "ui/drawables/UBlurEffect.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

REGISTER_COMPONENT(UBlurEffect)

UBlurEffect::UBlurEffect() : UMaterialEffect(MaterialLibrary::M_BLUR) {}

void UBlurEffect::SetBlurSize(float size) {
    if (SetProperty(blurSize_, size)) MarkDirty();
}

void UBlurEffect::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    engine::Mesh& streams = mesh.Streams();
    std::vector<engine::Vector4>& places = streams.uv0;
    const bool isText = dynamic_cast<UBaseText*>(Graphic());
    streams.uv1.assign(places.size(), {blurSize_, isText ? 1.0f : 0.0f, 0, 0});
    streams.uv2.resize(places.size());
    // The blur must not mix in what lies next to the picture in its texture, so each vertex gets the bounds within which it may read: in a
    // text those of its letter, because letters are scattered over the texture; otherwise those of the whole mesh.
    size_t corners = isText ? 4 : places.size();
    for (size_t first = 0; first < places.size(); first += corners) {
        std::span part(&places[first], std::min(corners, places.size() - first));
        auto [left, right] = std::ranges::minmax(part, {}, &engine::Vector4::x);
        auto [bottom, top] = std::ranges::minmax(part, {}, &engine::Vector4::y);
        std::fill_n(&streams.uv2[first], part.size(), engine::Vector4{left.x, bottom.y, right.x, top.y});
        if (isText && left.x < right.x && bottom.y < top.y) WidenLetter(&streams.positions[first], &places[first]);
    }
}

/// Makes room for the blur around a letter: moves the corners of its quad outwards by the radius, both in the widget and in the texture.
void UBlurEffect::WidenLetter(engine::Vector3* corners, engine::Vector4* places) const {
    const engine::Texture& texture = *Graphic()->MainTexture();
    const Vector2 reach{blurSize_ / static_cast<float>(texture.Width()), blurSize_ / static_cast<float>(texture.Height())};
    // The corners are in the order upper left, upper right, lower right, lower left.
    const engine::Vector3 right = (corners[1] - corners[0]) * (reach.x / (places[1].x - places[0].x));
    const engine::Vector3 up = (corners[0] - corners[3]) * (reach.y / (places[0].y - places[3].y));
    for (int i = 0; i < 4; ++i) {
        const float x = i == 1 || i == 2 ? 1 : -1, y = i < 2 ? 1 : -1;
        corners[i] += right * x + up * y;
        places[i].x += reach.x * x;
        places[i].y += reach.y * y;
    }
}

}  // namespace Lumora
