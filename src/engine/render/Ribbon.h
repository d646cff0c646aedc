// Makes the triangles of thick lines, for `LineRenderer` and for the trails of particles.
#pragma once

#include <span>
#include <vector>

#include "engine/render/DeviceTypes.h"

namespace engine {

/// How a line looks. Width and colour change linearly from its start to its end.
struct RibbonLook {
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    Rect uv{0, 0, 1, 1};  ///< the part of the texture that is stretched over the whole line
};

/// Appends the triangles of a line that has a width: two corners for each point, one on either side. Bends are mitred. Neighbouring points must
/// not coincide, since the line would have no direction there.
void AddRibbon(std::span<const Vector3> line, const RibbonLook& look, std::vector<Vertex>& corners, std::vector<uint16_t>& triangles);

}  // namespace engine
