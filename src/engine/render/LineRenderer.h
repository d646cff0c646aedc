// A line through points, with a width and a colour that goes from its start to its end; and the trail that an object leaves.
#pragma once

#include <deque>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;  ///< none: nothing is drawn
    bool isLocal = false;         ///< points in the object's own space
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    AssetRef<Sprite> sprite;  ///< stretched over the whole line; none: plain
    float dotGap = 0;  ///< above 0: not a line but dots, so far apart ...
    float flow = 0;    ///< ... that wander so far in a second

    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, points, isLocal, startWidth, endWidth, startColor, endColor, sprite, dotGap, flow)

private:
    void DrawDots(Batcher& batcher, const std::vector<Vector3>& line, const Rect& uv) const;
};

class TrailRenderer final : public LineRenderer {
public:
    float seconds = 0.2f;           ///< how long a place stays
    float smallestStep = 0.05f;  ///< places closer together are left out

    /// Forgets the past: after an object was put somewhere else.
    void Clear();

    void OnEnabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(LineRenderer, seconds, smallestStep)

private:
    struct Place {
        Vector3 position;
        double time;
    };
    std::deque<Place> places_;  ///< newest first
};

}  // namespace engine
