#include "engine/render/LineRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Batcher.h"
#include "engine/render/Ribbon.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer)
REGISTER_COMPONENT(TrailRenderer)

void LineRenderer::Draw(Batcher& batcher, const Camera&) {
    std::vector<Vector3> line;
    for (const Vector3& point : points) {
        Vector3 place = isLocal ? GetTransform().ToWorld(point) : point;
        if (line.empty() || Distance(place, line.back()) > 1e-4f) line.push_back(place);  // two equal points have no direction
    }
    if (line.size() < 2) return;
    const Sprite& picture = sprite ? *sprite : Sprite::White();
    batcher.Use(UsedMaterial(), picture.GetTexture());
    const Rect& uv = picture.OuterUv();

    if (dotGap > 0) return DrawDots(batcher, line, uv);

    std::vector<Vertex> corners;
    std::vector<uint16_t> triangles;
    AddRibbon(line, {startWidth, endWidth, startColor, endColor, uv}, corners, triangles);
    std::ranges::copy(corners, batcher.AddMesh(corners.size(), triangles));
}

void LineRenderer::DrawDots(Batcher& batcher, const std::vector<Vector3>& line, const Rect& uv) const {
    float length = 0;
    for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1], line[i]);
    float next = std::fmod(Time::Now() * flow, dotGap), passed = 0;
    for (size_t i = 1; i < line.size(); ++i) {
        float stretch = Distance(line[i - 1], line[i]);
        for (; next < passed + stretch; next += dotGap) {
            float share = next / length, half = Lerp(startWidth, endWidth, share) / 2;
            Vector3 middle = Lerp(line[i - 1], line[i], (next - passed) / stretch);
            Color::Bytes color = Lerp(startColor, endColor, share).ToBytes();
            Vertex* corner = batcher.AddQuad();
            corner[0] = {middle + Vector3(-half, -half), color, {uv.x, uv.y}};
            corner[1] = {middle + Vector3(half, -half), color, {uv.Right(), uv.y}};
            corner[2] = {middle + Vector3(half, half), color, {uv.Right(), uv.Top()}};
            corner[3] = {middle + Vector3(-half, half), color, {uv.x, uv.Top()}};
        }
        passed += stretch;
    }
}

void TrailRenderer::Clear() { places_.clear(); }

void TrailRenderer::OnEnabled() {
    Clear();
    LineRenderer::OnEnabled();
}

void TrailRenderer::Draw(Batcher& batcher, const Camera& camera) {
    // The place where the object is drawn; if its body is smooth (`Body::isSmooth`), that isn't its true place.
    Vector3 here = GetTransform().Position();
    if (places_.empty() || Distance(places_.front().position, here) >= smallestStep) places_.push_front({here, Time::ExactNow()});
    while (!places_.empty() && places_.back().time < Time::ExactNow() - seconds) places_.pop_back();
    points.clear();
    points.push_back(here);
    for (const Place& place : places_) points.push_back(place.position);
    LineRenderer::Draw(batcher, camera);
}

}  // namespace engine
