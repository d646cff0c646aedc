#include "combat/NormalView.h"

#include <utility>

#include "battle/GameManager.h"
#include "combat/CameraManager.h"

namespace Vantorel {

std::weak_ptr<NormalView::Record> NormalView::current_;

NormalView::NormalView() : record_(current_.lock()) {
    if (!record_) current_ = record_ = std::make_shared<Record>(GameManager::Instance()->TimeScale(), CameraManager::Instance()->GetMainSize());
    ++record_->shows;
}

NormalView::~NormalView() {
    if (!isOver_) --record_->shows;
}

void NormalView::Restore(float timeSeconds, float viewSeconds, engine::Ease ease) {
    if (std::exchange(isOver_, true) || --record_->shows > 0) return;
    engine::TimeScaleTo(record_->timeScale, timeSeconds);
    engine::MoveTo(CameraManager::Instance()->Move->GetTransform(), {}, viewSeconds).SetEase(ease);
    // Keeps the normal values until they are restored: an animation that begins meanwhile needs them.
    ZoomTo(record_->size, viewSeconds).SetEase(ease).OnComplete([arrived = record_] {});
}

engine::Tween ZoomTo(float size, float seconds) {
    auto* cameras = CameraManager::Instance();
    return engine::TweenTo([cameras] { return cameras->GetMainSize(); }, [cameras](float now) { cameras->SetSize(now); }, size, seconds)
        .SetOwner(cameras);
}

}  // namespace Vantorel
