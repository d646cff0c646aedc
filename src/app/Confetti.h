// Paper chips that tumble down the whole rectangle, without end.
#pragma once

#include <vector>

#include "engine/canvas/Widgets.h"

namespace Vantorel {

class Confetti final : public engine::CanvasPicture {
public:
    int count = 60;
    float size = 16, fallTime = 6;  ///< seconds from the top to the bottom
    std::vector<engine::Color> colors;

    void OnEnabled() override;
    void OnFrame() override { Refresh(); }
    FIELDS_AND(CanvasPicture, count, size, fallTime, colors)

private:
    struct Chip {
        float x, start, speed, sway, spin;  ///< x and start: shares of the rectangle
    };
    void Build(engine::CanvasRenderer& renderer) override;
    std::vector<Chip> chips_;
    double since_ = 0;
};

}  // namespace Vantorel
