// The white that covers a change of scene. It fades on real time, survives the change, and destroys itself when it has faded in.
#pragma once

#include "engine/base/Color.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class SceneFader : public engine::Component {
public:
    static SceneFader& Make();

    /// To opaque.
    engine::Routine FadeOut(float time, engine::Color color);
    /// To clear, and gone.
    engine::Routine FadeIn(float time, engine::Color color);

    void OnCreated() override;

private:
    engine::Ref<engine::CanvasGroup> group_;
    engine::Ref<engine::CanvasImage> image_;
};

}  // namespace Vantorel
