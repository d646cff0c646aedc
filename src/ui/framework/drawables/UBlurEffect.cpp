#include "ui/framework/drawables/UBlurEffect.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"
#include "ui/framework/core/MaterialLibrary.h"
#include "ui/framework/core/SetPropertyUtility.h"
#include "ui/framework/drawables/UBaseText.h"

namespace Lumora {

REGISTER_COMPONENT(UBlurEffect)

UBlurEffect::UBlurEffect() : UMaterialEffect(MaterialLibrary::M_BLUR) {}

void UBlurEffect::SetBlurSize(float size) {
    if (SetProperty(blurSize_, size)) MarkDirty();
}

void UBlurEffect::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    engine::Mesh& streams = mesh.Streams();
    const std::vector<engine::Vector4>& places = streams.uv0;
    streams.uv1.assign(places.size(), {blurSize_, 0, 0, 0});
    streams.uv2.resize(places.size());
    // The blur must not mix in what lies next to the picture in its texture, so each vertex gets the bounds within which it may read: in a
    // text those of its letter, because letters are scattered over the texture; otherwise those of the whole mesh.
    size_t corners = dynamic_cast<UBaseText*>(Graphic()) ? 4 : places.size();
    for (size_t first = 0; first < places.size(); first += corners) {
        std::span part(&places[first], std::min(corners, places.size() - first));
        auto [left, right] = std::ranges::minmax(part, {}, &engine::Vector4::x);
        auto [bottom, top] = std::ranges::minmax(part, {}, &engine::Vector4::y);
        std::fill_n(&streams.uv2[first], part.size(), engine::Vector4{left.x, bottom.y, right.x, top.y});
    }
}

}  // namespace Lumora
