#include "battle/bricks/DeathShow.h"

#include "battle/GameManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/NormalView.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

namespace {

void SetSortingLayer(const DeathShow& show, engine::SortingLayer layer) {
    for (const auto& picture : show.pictures)
        if (picture) picture->sortingLayer = layer;
}

void WhiteFlash(float seconds) {
    constexpr engine::Color WHITE{1, 1, 1, 0.3f};
    EffectManager::Instance()->ScreenMaskEffect({.finalColor = WHITE.WithAlpha(0), .time = seconds, .realTime = true}, WHITE, 4000,
                                                engine::SortingLayer::TextEffect);
}

}  // namespace

engine::Routine PlayDeathShow(DeathShow show) {
    constexpr float SLOWEST = 0.02f;
    const float bang = show.isSlow ? 0.2f : 0.1f;
    auto hold = GameManager::Instance()->deathShows.Take();
    auto* effects = EffectManager::Instance();
    NormalView normal;
    if (show.isSlow) normal.SlowTo(SLOWEST, show.seconds / 5);
    ZoomTo(normal.size() - show.closer, show.seconds).SetClock(engine::TweenClock::Unscaled);
    // Moves the view towards the brick, which so stays where it is on the screen. Otherwise a boss in the first rows would leave the view.
    engine::MoveTo(CameraManager::Instance()->Move->GetTransform(), show.place * (show.closer / normal.size()), show.seconds)
        .SetClock(engine::TweenClock::Unscaled);
    SetSortingLayer(show, engine::SortingLayer::Character);
    for (const auto& picture : show.pictures)
        if (picture)
            engine::ShakePosition(picture->GetTransform(), {.duration = show.seconds, .strength = {0.1f, 0.1f, 0}, .vibrato = 40})
                .SetClock(engine::TweenClock::Unscaled);
    if (show.isSlow) effects->DarkenTo(0.5f, 0.9f * show.seconds, engine::SortingLayer::BackUI);
    co_await WaitForSecondsRealtimeWithPaused(show.seconds);

    normal.Restore(bang, 3 * bang, engine::Ease::OutElastic);
    WhiteFlash(bang);
    SetSortingLayer(show, engine::SortingLayer::Bricks);
    effects->WaveCamera(show.place, 0.5f);
    co_await WaitForSecondsRealtimeWithPaused(bang);
}

}  // namespace Vantorel
