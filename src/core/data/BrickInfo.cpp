#include "core/data/BrickInfo.h"

#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"

namespace Vantorel {

void BrickInfo::CaltFinalHp(int layerHp, int levelCount) {
    const BrickData* data = DataManager::brickTable().GetData(brickType);
    if (!data) return;
    int growth = data->BaseHelath + data->LayerHelath * (layerHp - 1) + data->LevelHelath * (levelCount - 1);
    finalHp = hpOffset * static_cast<float>(growth) + static_cast<float>(DataManager::global().extraHealth);
}

}  // namespace Vantorel
