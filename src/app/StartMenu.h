// The menu until the home screen exists: it names the next level and starts it.
#pragma once

#include "engine/canvas/Widgets.h"

namespace Vantorel {

class StartMenu : public engine::Component {
public:
    engine::Ref<engine::Button> play;
    engine::Ref<engine::CanvasText> levelName;

    void OnFirstFrame() override;

    FIELDS(play, levelName)

private:
    void Play();
};

}  // namespace Vantorel
