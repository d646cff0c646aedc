// Covers the screen with a colour while the scene changes. Survives the change, also runs during a pause, and destroys itself after `FadeIn`.
#pragma once

#include "engine/base/Color.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class SceneFader : public engine::Component {
public:
    static SceneFader& Make();

    /// Fades from the scene to the colour within `time` seconds of real time.
    engine::Routine FadeOut(float time, engine::Color color);
    /// Fades from the colour back to the scene within `time` seconds of real time, then destroys the fader. Call it after `FadeOut`.
    engine::Routine FadeIn(float time, engine::Color color);

    void OnCreated() override;

private:
    engine::Ref<engine::CanvasGroup> group_;
    engine::Ref<engine::CanvasImage> image_;
};

}  // namespace Vantorel
