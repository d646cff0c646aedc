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

/// The buttons of the panel "CheckBox": one for a notice, two for a question.
enum class CheckMode { Ok, OkAndCancel };
/// Data for the panel "CheckBox", which asks the player a question or shows a notice.
struct CheckBoxInfo : BaseInfo {
    CheckMode mode = CheckMode::OkAndCancel;
    std::string content, confirmText, cancelText;  ///< text keys, not the texts themselves
    std::function<void()> onConfirm, onCancel;
};

/// Data for the panel "ChooseRecordPanel". The player chooses which player record to keep, after two devices have continued from the same one.
struct ChooseRecordInfo : BaseInfo {
    struct Side {
        std::string level;
        int coins = 0;
        int playedAt = 0;  ///< UTC seconds of the last save
        std::function<void()> take;  ///< called if the player chooses this record
    };
    Side here, server;
};

/// Data for the panel "RewardPanel", which shows the rewards that the player has just got.
struct RewardInfo : BaseInfo {
    std::vector<ItemBuffGroup> rewards;
    bool isChest = false;
    int chestType = 0;  ///< kind of the opened chest: 0 normal, 1 rare
};

/// What the panel "AccountPanel" shows: the result of a battle, or the offer to revive after a defeat.
enum class GameAccountMode { Victory, Fail, Revive };
struct GameAccountInfo : BaseInfo {
    explicit GameAccountInfo(GameAccountMode shown) : mode(shown) {}
    GameAccountMode mode;
};

/// Data for the panel "ChoosePanel", the map of the levels. After a victory the map shows the way to the next level.
struct ChoosePanelInfo : BaseInfo {
    explicit ChoosePanelInfo(bool isAfterVictory) : showProgress(isAfterVictory) {}
    bool showProgress;
};

/// Which of the two sign-in calendars the panel "SigninPanel" shows.
enum class SigninMode { SevenDaysSignin, ActivitySignin };
struct SigninInfo : BaseInfo {
    explicit SigninInfo(SigninMode shown) : mode(shown) {}
    SigninMode mode;
};

/// A feature that has just been unlocked, as the panel "ChipUnboxPanel" shows it.
struct UnlockSystemData {
    engine::AssetRef<engine::Sprite> Icon;
    std::string NameKey;
    engine::Vector2 FlyTarget;  ///< position of the feature's button on the screen; the icon flies there
};
/// Data for the panel "ChipUnboxPanel", which shows a new chip or a feature that has just been unlocked.
struct ChipUnboxInfo : BaseInfo {
    std::optional<ChipData> chipData;
    int chestType = 1;  ///< kind of the chest that contained the chip: 0 normal, 1 rare
    std::optional<UnlockSystemData> unlock;
};

/// Data for the panel "GameTishiPanel", a banner that is shown over the field for some seconds.
struct GameTishiInfo : BaseInfo {
    GameTishiInfo(TishiType shown, float time) : type(shown), seconds(time) {}
    TishiType type;
    float seconds;
    bool isStrong = false;
};

}  // namespace Vantorel
