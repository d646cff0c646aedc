// What the game's rules open panels with.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/PanelPort.h"
#include "core/tables/ItemBuffGroup.h"

namespace Vantorel {

/// "CheckBox": a question with two answers.
struct CheckBoxInfo : BaseInfo {
    std::string content, confirmText, cancelText;
    std::function<void()> onConfirm, onCancel;
};

/// "RewardPanel": what the player has just got.
struct RewardInfo : BaseInfo {
    std::vector<ItemBuffGroup> rewards;
    bool isChest = false;
    int chestType = 0;  ///< 0 normal, 1 rare
};

}  // namespace Vantorel
