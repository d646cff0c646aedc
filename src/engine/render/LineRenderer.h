// `LineRenderer` draws a line through points. The width and colour of the line change from its start to its end. `TrailRenderer` draws the trail that
// a moving object leaves behind.
#pragma once

#include <deque>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;  ///< the points that the line connects; with fewer than two, nothing is drawn
    bool isLocal = false;  ///< whether the points are in the object's local space, rather than in the world
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    AssetRef<Sprite> sprite;  ///< drawn over the whole length of the line, or as each dot (`dotGap`); null: plain colours
    float dotGap = 0;  ///< if above 0, dots are drawn instead of a line, this many units apart
    float flow = 0;  ///< speed at which the dots move towards the end of the line, in units per second

    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, points, isLocal, startWidth, endWidth, startColor, endColor, sprite, dotGap, flow)

private:
    void DrawDots(Batcher& batcher, const std::vector<Vector3>& line, const Rect& uv) const;
};

class TrailRenderer final : public LineRenderer {
public:
    float seconds = 0.2f;  ///< how long each part of the trail stays visible
    float smallestStep = 0.05f;  ///< units that the object has to move until the trail gets another point

    /// Removes the trail. Call this after moving the object in one step to a distant place: otherwise the trail connects the two places.
    void Clear();

    void OnEnabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(LineRenderer, seconds, smallestStep)

private:
    struct Place {
        Vector3 position;
        double time;
    };
    std::deque<Place> places_;  ///< the points of the trail, newest first
};

}  // namespace engine
