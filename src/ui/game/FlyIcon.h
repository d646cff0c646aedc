// An icon that scatters a little and then flies to where it belongs. See `UIManager::SpawnIcons`.
#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UImage.h"

namespace Vantorel {

class FlyIcon final : public engine::Component {
public:
    static constexpr float flyTime0 = 0.8f, hoverTime = 0.6f, flyTime1 = 0.4f, spawnRange = 230;

    engine::Ref<Lumora::UImage> icon;

    /// `des`: the anchored position of its landing. With `checkUnlock` the home looks for what is new when it sets off.
    void Init(engine::Vector2 des, engine::AssetRef<engine::Sprite> sprite, bool checkUnlock);

    FIELDS(icon)

private:
    engine::Routine Fly(engine::Vector2 des, bool checkUnlock);
};

}  // namespace Vantorel
