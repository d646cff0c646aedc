// Restores the battle's normal time scale and view after an animation with slow motion or a close-up.
//
//     NormalView normal;                       at the start of the animation
//     TimeScaleTo(0.1f, 0.5f); ZoomTo(normal.size() - 1, 0.5f);
//     normal.Restore(0.2f, 0.5f);              at its end
//
// Such animations may overlap: the first one records the normal values, and the last one to end restores them. An animation that is stopped early, as
// by a restart of the battle, restores nothing.
#pragma once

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
    /// Goes back smoothly to the time scale and the view size from before the animation, and to the middle of the field. If other such animations
    /// still run, the last one to end does so. `timeSeconds`: duration for the time scale, in real time. `viewSeconds`: duration for the view, in
    /// game time.
    void Restore(float timeSeconds, float viewSeconds, engine::Ease ease = engine::Ease::Linear);

private:
    struct Record {
        float timeScale, size;
        int shows = 0;
    };
    static std::weak_ptr<Record> current_;
    std::shared_ptr<Record> record_;
    bool isOver_ = false;
};

/// Changes the size of the main camera's view to `size` gradually. For the unit see `CameraManager::SetSize`.
engine::Tween ZoomTo(float size, float seconds);

}  // namespace Vantorel
