// Makes the triangles of a line that has a width: for lines, and for the trails of objects and particles.
#pragma once

#include <span>
#include <vector>

#include "engine/render/DeviceTypes.h"

namespace engine {

/// Width and colour change evenly from the start of the line to its end.
struct RibbonLook {
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    Rect uv{0, 0, 1, 1};  ///< stretched over the whole line
};

/// Appends two corners for each point, to both sides of the line's direction there, and their triangles. Bends are mitred. Neighbouring
/// points must not coincide: such a pair has no direction.
void AddRibbon(std::span<const Vector3> line, const RibbonLook& look, std::vector<Vertex>& corners, std::vector<uint16_t>& triangles);

}  // namespace engine
