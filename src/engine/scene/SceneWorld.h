// All scenes and the moments of their components; the engine's frame calls the phases in order.
// Game code uses the free functions of Scene.h.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/Scene.h"

namespace engine {

class SceneWorld {
public:
    SceneWorld();
    ~SceneWorld();  ///< destroys every scene, with its moments
    static SceneWorld& Get();

    // --- Phases of the frame ---
    void ActivateReadyScene();
    void RunFirstFrames();  ///< all that are due, also those that appear meanwhile through first-frame moments
    void RunSteps();
    void RunFrames();
    void RunLateFrames();
    void FreeTheDead();  ///< destroyed moments, then memory

    // --- Notices to every active and enabled component ---
    void SendPaused(bool paused);
    void SendFocus(bool focus);
    void SendQuit();

private:
    struct Lists;
    std::unique_ptr<Lists> lists_;
};

}  // namespace engine
