// Restores the battle's normal time scale and view after an animation with slow motion or a close-up.
//
//     NormalView normal;                       at the start of the animation
//     normal.SlowTo(0.1f, 0.5f); ZoomTo(normal.size() - 1, 0.5f);
//     normal.Restore(0.2f, 0.5f);              at its end
//
// Such animations may overlap: the first one records the normal values, and the last one to end restores the view. Slow motion ends with the
// animation that asked for it, because another one may wait in game time, which hardly passes in slow motion. An animation that is stopped early, as
// by a restart of the battle, restores nothing.
#pragma once

#include <map>
#include <memory>

#include "engine/scene/Tween.h"

namespace Vantorel {

class NormalView {
public:
    NormalView();
    ~NormalView();
    NormalView(const NormalView&) = delete;

    float timeScale() const { return record_->timeScale; }
    float size() const { return record_->size; }
    /// Changes the battle's time scale smoothly, until `Restore`. `seconds`: duration, in real time. If several animations do so, the smallest time
    /// scale counts.
    void SlowTo(float timeScale, float seconds);
    /// Goes back smoothly to the time scale and the view size from before the animation, and to the middle of the field. If other such animations
    /// still run, the last one to end does so for the view. `timeSeconds`: duration for the time scale, in real time. `viewSeconds`: duration for the
    /// view, in game time.
    void Restore(float timeSeconds, float viewSeconds, engine::Ease ease = engine::Ease::Linear);

private:
    struct Record {
        float timeScale, size;
        std::map<const NormalView*, float> shows;  ///< the animations that still run, each with the time scale that it needs
        engine::Tween change;  ///< the last change of the time scale
    };
    static std::weak_ptr<Record> current_;
    std::shared_ptr<Record> record_;
};

/// Changes the size of the main camera's view to `size` gradually. For the unit see `CameraManager::SetSize`.
engine::Tween ZoomTo(float size, float seconds);

}  // namespace Vantorel
