// An icon that first moves a little in a random direction and then flies to its target. See `UIManager::SpawnIcons`.
#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UImage.h"

namespace Vantorel {

class FlyIcon final : public engine::Component {
public:
    /// The icon first moves in a random direction, for `flyTime0` seconds. After `hoverTime` seconds it already turns to its target, which it reaches
    /// `flyTime1` seconds later. `spawnRange`: greatest distance of the first movement in x and in y, in canvas units.
    static constexpr float flyTime0 = 0.8f, hoverTime = 0.6f, flyTime1 = 0.4f, spawnRange = 230;

    engine::Ref<Lumora::UImage> icon;

    /// Lets the icon fly to `des`, an anchored position. `checkUnlock`: the flight also calls `UIManager::CheckUnlocks`.
    void Init(engine::Vector2 des, engine::AssetRef<engine::Sprite> sprite, bool checkUnlock);

    FIELDS(icon)

private:
    engine::Routine Fly(engine::Vector2 des, bool checkUnlock);
};

}  // namespace Vantorel
