// Confetti: coloured paper pieces that fall through the widget's rectangle, again and again.
#pragma once

#include <vector>

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Vantorel {

class Confetti final : public Lumora::UMaskableGraphic {
public:
    int count = 60;
    float size = 16, fallTime = 6;  ///< half a paper piece's length, in canvas units; seconds of a fall from top to bottom
    std::vector<engine::Color> colors;

    engine::Texture* MainTexture() const override;
    FIELDS_AND(UMaskableGraphic, count, size, fallTime, colors)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnPopulateMesh(Lumora::VertexHelper& mesh) override;

private:
    struct Chip {
        // `x`: place across the width, 0 to 1. `start`: delay of the first fall, in falls. `speed`: factor for the speed of the fall.
        // `sway`: canvas units that the piece swings to each side. `spin`: radians per second.
        float x, start, speed, sway, spin;
    };
    void Fall() { SetVerticesDirty(); }

    std::vector<Chip> chips_;
    double since_ = 0;
};

}  // namespace Vantorel
