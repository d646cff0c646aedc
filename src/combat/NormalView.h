// What slow motion and close-ups lead back to: the battle's normal time scale and view size.
//
//     NormalView normal;                       a show begins
//     TimeScaleTo(0.1f, 0.5f); ZoomTo(normal.size() - 1, 0.5f);
//     normal.GiveBack(0.2f, 0.5f);             it ends
//
// Shows may overlap: the first makes the record, the last to end brings it back. One that is cut off, as by a restart, brings nothing.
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
    /// In real seconds for the time scale, and in scaled ones for the view.
    void GiveBack(float timeSeconds, float viewSeconds, engine::Ease ease = engine::Ease::Linear);

private:
    struct Record {
        float timeScale, size;
        int shows = 0;
    };
    static std::weak_ptr<Record> current_;
    std::shared_ptr<Record> record_;
    bool isOver_ = false;
};

/// The main camera's view becomes that high.
engine::Tween ZoomTo(float size, float seconds);

}  // namespace Vantorel
