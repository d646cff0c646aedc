// Paper chips that tumble down the whole rectangle, without end.
#pragma once

#include <vector>

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Vantorel {

class Confetti final : public Lumora::UMaskableGraphic {
public:
    int count = 60;
    float size = 16, fallTime = 6;  ///< seconds from the top to the bottom
    std::vector<engine::Color> colors;

    engine::Texture* MainTexture() const override;
    FIELDS_AND(UMaskableGraphic, count, size, fallTime, colors)

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnPopulateMesh(Lumora::VertexHelper& mesh) override;

private:
    struct Chip {
        // `x`: share of the width. `start`: delay, as a share of one fall. `speed`: a factor. `sway`: units to each side. `spin`: radians per second.
        float x, start, speed, sway, spin;
    };
    void Fall() { SetVerticesDirty(); }

    std::vector<Chip> chips_;
    double since_ = 0;
};

}  // namespace Vantorel
