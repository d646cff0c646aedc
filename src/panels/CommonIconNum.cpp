#include "panels/CommonIconNum.h"

#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(CommonIconNum)

void CommonIconNum::Init(engine::Sprite* sprite, int count) {
    icon->SetSprite(sprite);
    num->SetText("x" + std::to_string(count));
}

void CommonIconNum::Init(ItemType type, int count) {
    const ItemConfig* item = DataManager::resource().GetConfig(type);
    Init(item ? item->Icon.Get() : nullptr, count);
}

}  // namespace Vantorel
