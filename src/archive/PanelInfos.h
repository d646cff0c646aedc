// The data that panels are opened with (`PanelPort::OpenUI`). Some panels define theirs in their own headers instead.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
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
    std::string content, confirmText, cancelText;  ///< keys of the texts, which the panel shows in the selected language
    std::function<void()> onConfirm, onCancel;
};

/// Data for the panel "ChooseRecordPanel". It asks the player whether he wants to continue with the player record on this device or with the one on
/// the server, if each has progress that the other one lacks.
struct ChooseRecordInfo : BaseInfo {
    struct Side {
        std::string level;
        int coins = 0;
        int playedAt = 0;  ///< when this player record was last saved, in UTC seconds
        std::function<void()> take;  ///< called when the player chooses this player record; the game then continues with it
    };
    Side here, server;
};

/// Data for the panel "RewardPanel", which shows the rewards that the player has just got.
struct RewardInfo : BaseInfo {
    std::vector<ItemBuffGroup> rewards;
    bool isChest = false;
    int chestType = 0;  ///< kind of the opened chest if `isChest`: 0 normal, 1 rare
};
/// Shows the player what he has just got, without giving it to him. `chest`: the kind of the chest that contained it; nothing if there was none.
inline void ShowReward(ItemBuffGroup goods, std::optional<Rarity> chest = {}) {
    auto info = std::make_shared<RewardInfo>();
    info->rewards.push_back(std::move(goods));
    info->isChest = chest.has_value();
    info->chestType = chest == Rarity::Rare ? 1 : 0;
    static_cast<void>(PanelPort::Get().OpenUI(PanelIds::REWARD_PANEL, std::move(info)));
}

/// What the panel "AccountPanel" shows: the result of a battle (`Victory`, `Fail`), or the offer to revive the character after a defeat. An endless
/// run always ends with `Victory`.
enum class GameAccountMode { Victory, Fail, Revive };
struct GameAccountInfo : BaseInfo {
    explicit GameAccountInfo(GameAccountMode shown) : mode(shown) {}
    GameAccountMode mode;
};

/// Data for the panel "ChoosePanel", the map of the main-line levels. After a victory the map also opens the popup of the next level.
struct ChoosePanelInfo : BaseInfo {
    explicit ChoosePanelInfo(bool isAfterVictory) : showProgress(isAfterVictory) {}
    bool showProgress;
};

/// The two sign-in calendars that the panel "SigninPanel" can show. They give rewards for days on which the player has signed in.
enum class SigninMode { SevenDaysSignin, ActivitySignin };
struct SigninInfo : BaseInfo {
    explicit SigninInfo(SigninMode shown) : mode(shown) {}
    SigninMode mode;
};

/// A newly unlocked feature, as the panel "ChipUnboxPanel" announces it.
struct UnlockSystemData {
    engine::AssetRef<engine::Sprite> Icon;
    std::string NameKey;
    engine::Vector2 FlyTarget;  ///< where the icon flies: the screen position of the tab that leads to the feature
};
/// Data for the panel "ChipUnboxPanel", which shows one chip that the player has just got, or one feature that has just been unlocked.
struct ChipUnboxInfo : BaseInfo {
    std::optional<ChipData> chipData;
    int chestType = 2;  ///< kind of the chest that contained the chip: 0 normal, 1 rare, 2 if there was no chest
    std::optional<UnlockSystemData> unlock;
};

/// Data for the panel "GameTishiPanel", which shows a banner over the field for some seconds.
struct GameTishiInfo : BaseInfo {
    GameTishiInfo(TishiType shown, float time, engine::Sprite* face = nullptr) : type(shown), seconds(time), boss(face) {}
    TishiType type;
    float seconds;
    engine::Sprite* boss;  ///< picture of the boss that the banner announces; null: the banner keeps its picture
    bool isStrong = false;
};

}  // namespace Vantorel
