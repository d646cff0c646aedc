// Confetti: coloured paper pieces that fall through the widget's rectangle, again and again.
#pragma once

#include <vector>

#include "ui/drawables/UMaskableGraphic.h"

namespace Vantorel {

class Confetti final : public Lumora::UMaskableGraphic {
public:
    int count = 60;
    float size = 16, fallTime = 6;  ///< `size`: half the length of a paper piece, in canvas units; `fallTime`: average seconds of a fall
    std::vector<engine::Color> colors;

    engine::Texture* MainTexture() const override;
    FIELDS_AND(UMaskableGraphic, count, size, fallTime, colors)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnPopulateMesh(Lumora::VertexHelper& mesh) override;

private:
    struct Chip {
        // `x`: horizontal position, as a fraction of the width. `start`: delay before the first fall, as a fraction of a fall's duration.
        // `speed`: factor for the speed of the fall. `sway`: how far the piece swings to each side, in canvas units.
        // `spin`: how fast the piece swings, in radians per second; a piece that swings faster also turns faster.
        float x, start, speed, sway, spin;
    };
    void Fall() { SetVerticesDirty(); }

    std::vector<Chip> chips_;
    double since_ = 0;
};

}  // namespace Vantorel
