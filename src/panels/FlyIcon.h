// An icon that first moves a little in a random direction and then flies to its target. See `UIManager::SpawnIcons`.
#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

class FlyIcon final : public engine::Component {
public:
    /// The icon begins to move in a random direction, by at most `spawnRange` canvas units in x and in y. That would take `flyTime0` seconds, but
    /// after `hoverTime` seconds the icon turns and flies to its target instead, in `flyTime1` seconds.
    static constexpr float flyTime0 = 0.8f, hoverTime = 0.6f, flyTime1 = 0.4f, spawnRange = 230;

    engine::Ref<Lumora::UImage> icon;

    /// Lets the icon fly to `des`, an anchored position, where it is destroyed. If `checkUnlock` is true, calls `UIManager::CheckUnlocks` then.
    void Init(engine::Vector2 des, engine::AssetRef<engine::Sprite> sprite, bool checkUnlock);

    FIELDS(icon)

private:
    engine::Routine Fly(engine::Vector2 des, bool checkUnlock);
};

}  // namespace Vantorel
