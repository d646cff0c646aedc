#include "panels/FlyIcon.h"

#include "engine/base/Random.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Tween.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(FlyIcon)

using engine::Ease;
using engine::Vector2;

void FlyIcon::Init(Vector2 des, engine::AssetRef<engine::Sprite> sprite, bool checkUnlock) {
    icon->SetSprite(sprite.Get());
    Start(Fly(des, checkUnlock));
}

engine::Routine FlyIcon::Fly(Vector2 des, bool checkUnlock) {
    auto* rect = dynamic_cast<engine::RectTransform*>(&GetTransform());
    auto flyTo = [rect](Vector2 place, float seconds) {
        auto get = [rect] { return rect->AnchoredPosition(); };
        return engine::TweenTo(
                   get, [rect](engine::Vector3 at) { rect->SetAnchoredPosition(at.XY()); }, place, seconds)
            .SetClock(engine::TweenClock::Interface)
            .SetOwner(&rect->GetObject());
    };
    Vector2 scatter{engine::LooksRandom().Range(-spawnRange, spawnRange), engine::LooksRandom().Range(-spawnRange, spawnRange)};
    engine::Tween scattering = flyTo(rect->AnchoredPosition().XY() + scatter, flyTime0).SetEase(Ease::OutCubic);
    co_await engine::RealSeconds(hoverTime);

    scattering.Kill();  // the second flight takes over from here
    flyTo(des, flyTime1).SetEase(Ease::InQuad).OnComplete([object = &GetObject(), checkUnlock] {
        engine::Destroy(object);
        if (checkUnlock) UIManager::Instance()->CheckUnlocks();  // only now, as the next new feature would open under the icon
    });
}

}  // namespace Vantorel
