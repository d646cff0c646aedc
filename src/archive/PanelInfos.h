// What the game's rules open panels with.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"
#include "core/PanelPort.h"
#include "core/data/SpecialEvent.h"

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

/// "AccountPanel": the result of a battle, or the offer to go on.
enum class GameAccountMode { Victory, Fail, Revive };
struct GameAccountInfo : BaseInfo {
    explicit GameAccountInfo(GameAccountMode shown) : mode(shown) {}
    GameAccountMode mode;
};

/// "GameTishiPanel": a banner over the field.
struct GameTishiInfo : BaseInfo {
    GameTishiInfo(TishiType shown, float time) : type(shown), seconds(time) {}
    TishiType type;
    float seconds;
};

}  // namespace Vantorel
