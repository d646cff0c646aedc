// The data that panels are opened with (`PanelPort::OpenUI`), one type for each panel that needs some. The panel's name stands above its type.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "archive/ChipArchive.h"
#include "archive/tables/ItemBuffGroup.h"
#include "core/PanelPort.h"
#include "core/data/SpecialEvent.h"
#include "engine/render/Sprite.h"

namespace Vantorel {

/// "CheckBox": a question with two answers, or a notice.
enum class CheckMode { Ok, OkAndCancel };
struct CheckBoxInfo : BaseInfo {
    CheckMode mode = CheckMode::OkAndCancel;
    std::string content, confirmText, cancelText;  ///< keys of texts
    std::function<void()> onConfirm, onCancel;
};

/// "ChooseRecordPanel": the player chooses which record to keep, after two devices have continued from the same one.
struct ChooseRecordInfo : BaseInfo {
    struct Side {
        std::string level;
        int coins = 0;
        int playedAt = 0;  ///< UTC seconds of the last save
        std::function<void()> take;  ///< keeps this record
    };
    Side here, server;
};

/// "RewardPanel": what the player has just got.
struct RewardInfo : BaseInfo {
    std::vector<ItemBuffGroup> rewards;
    bool isChest = false;
    int chestType = 0;  ///< 0 normal, 1 rare
};

/// "AccountPanel": the result of a battle, or the offer to revive after a defeat.
enum class GameAccountMode { Victory, Fail, Revive };
struct GameAccountInfo : BaseInfo {
    explicit GameAccountInfo(GameAccountMode shown) : mode(shown) {}
    GameAccountMode mode;
};

/// "ChoosePanel": the map of the levels. After a victory it shows the way to the next one.
struct ChoosePanelInfo : BaseInfo {
    explicit ChoosePanelInfo(bool isAfterVictory) : showProgress(isAfterVictory) {}
    bool showProgress;
};

/// "SigninPanel": which of the two calendars.
enum class SigninMode { SevenDaysSignin, ActivitySignin };
struct SigninInfo : BaseInfo {
    explicit SigninInfo(SigninMode shown) : mode(shown) {}
    SigninMode mode;
};

/// "ChipUnboxPanel": shows a new chip, or a feature that has just been unlocked.
struct UnlockSystemData {
    engine::AssetRef<engine::Sprite> Icon;
    std::string NameKey;
    engine::Vector2 FlyTarget;  ///< position of the feature's button on the screen; the icon flies there
};
struct ChipUnboxInfo : BaseInfo {
    std::optional<ChipData> chipData;
    int chestType = 1;  ///< in which it lay, as in `RewardInfo`
    std::optional<UnlockSystemData> unlock;
};

/// "GameTishiPanel": a banner over the field.
struct GameTishiInfo : BaseInfo {
    GameTishiInfo(TishiType shown, float time) : type(shown), seconds(time) {}
    TishiType type;
    float seconds;
    bool isStrong = false;
};

}  // namespace Vantorel
