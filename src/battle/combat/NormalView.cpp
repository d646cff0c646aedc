#include "battle/combat/NormalView.h"

#include <algorithm>
#include <ranges>

#include "battle/GameManager.h"
#include "battle/combat/CameraManager.h"

namespace Vantorel {

std::weak_ptr<NormalView::Record> NormalView::current_;

NormalView::NormalView() : record_(current_.lock()) {
    if (!record_) current_ = record_ = std::make_shared<Record>(GameManager::Instance()->TimeScale(), CameraManager::Instance()->GetMainSize());
    record_->shows[this] = record_->timeScale;
}

NormalView::~NormalView() { record_->shows.erase(this); }

void NormalView::SlowTo(float timeScale, float seconds) {
    record_->shows[this] = timeScale;
    record_->change.Kill();  // an earlier change could last longer, and end at its own time scale
    record_->change = engine::TimeScaleTo(std::ranges::min(record_->shows | std::views::values), seconds);
}

void NormalView::Restore(float timeSeconds, float viewSeconds, engine::Ease ease) {
    SlowTo(record_->timeScale, timeSeconds);
    record_->shows.erase(this);
    if (!record_->shows.empty()) return;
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
