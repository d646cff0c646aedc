#include "engine/render/Ribbon.h"

#include <algorithm>

namespace engine {

void AddRibbon(std::span<const Vector3> line, const RibbonLook& look, std::vector<Vertex>& corners, std::vector<uint16_t>& triangles) {
    if (line.size() < 2) return;
    float length = 0, done = 0;
    for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1], line[i]);
    for (size_t i = 0; i < line.size(); ++i) {
        if (i > 0) done += Distance(line[i - 1], line[i]);
        float share = done / length;
        Vector2 in = i > 0 ? (line[i] - line[i - 1]).XY().Normalized() : Vector2();
        Vector2 out = i + 1 < line.size() ? (line[i + 1] - line[i]).XY().Normalized() : in;
        if (i == 0) in = out;
        Vector2 along = (in + out).Normalized();
        if (IsNoDirection(along)) along = out;
        float mitre = std::min(2.0f, 1 / std::max(Dot(along, out), 0.3f));
        Vector2 side = Vector2{-along.y, along.x} * (Lerp(look.startWidth, look.endWidth, share) / 2 * mitre);
        Color::Bytes color = Lerp(look.startColor, look.endColor, share).ToBytes();
        float u = look.uv.x + look.uv.width * share;
        if (i + 1 < line.size())
            for (size_t corner : {0, 1, 3, 0, 3, 2}) triangles.push_back(static_cast<uint16_t>(corners.size() + corner));
        corners.push_back({line[i] + Vector3(side), color, {u, look.uv.Top()}});
        corners.push_back({line[i] - Vector3(side), color, {u, look.uv.y}});
    }
}

}  // namespace engine
