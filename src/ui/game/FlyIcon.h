// An icon that first moves a little in a random direction and then flies to its target. See `UIManager::SpawnIcons`.
#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UImage.h"

namespace Vantorel {

class FlyIcon final : public engine::Component {
public:
    /// In seconds: the first movement, the delay until the flight takes over from it, the flight. `spawnRange`: canvas units to each side.
    static constexpr float flyTime0 = 0.8f, hoverTime = 0.6f, flyTime1 = 0.4f, spawnRange = 230;

    engine::Ref<Lumora::UImage> icon;

    /// `des`: the target, as an anchored position. With `checkUnlock` the start of the flight calls `UIManager::CheckUnlocks`.
    void Init(engine::Vector2 des, engine::AssetRef<engine::Sprite> sprite, bool checkUnlock);

    FIELDS(icon)

private:
    engine::Routine Fly(engine::Vector2 des, bool checkUnlock);
};

}  // namespace Vantorel
