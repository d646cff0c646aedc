// Shows the frame rate on top of every scene. For developers: the command-line option `--fps` turns it on.
#pragma once

#include "engine/canvas/Widgets.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class FPSControl final : public engine::Component {
public:
    static void Show();

    engine::Ref<engine::CanvasText> fpsText;
    float updateTimeT = 0.5f;  ///< seconds between two updates of the displayed frame rate

    void OnCreated() override;
    void OnFrame() override;
    FIELDS(fpsText, updateTimeT)

private:
    int framesCount_ = 0;
    float accumTime_ = 0;
};

}  // namespace Vantorel
