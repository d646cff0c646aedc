// Names of the badges, the red dots on buttons where something waits for the player. Badges form a tree. `RedDotManager` shows a badge by its path in
// the tree (the constants that end in `Path`), which also shows the badges of all its ancestors. A widget follows one badge by its key, the last
// segment of that badge's path (the constants that end in `Key`). A number or a name replaces each placeholder such as `{0}`:
//
//     button.SetRedKey(fmt::format(RedDotConst::SkinKey, engine::NameOf(skin)));
#pragma once

namespace Vantorel {

struct RedDotConst {
    static constexpr const char *Signin = "Signin", *ActivitySignin = "ActivitySignin", *FirstGiftPack = "FirstGiftPack", *OfflinePay = "OfflinePay";

    static constexpr const char *RogueBuffKey = "RogueBuff{0}", *RogueBuffPath = "RogueSwitch/RogueBuff{0}";
    static constexpr const char *SkinKey = "Skin{0}", *SkinPath = "SkinTab/Skin/Skin{0}";
    static constexpr const char *ChipKey = "Chip{0}", *ChipPath = "SkinTab/Chip/Chip{0}";
    static constexpr const char *CircuitNodeKey = "CircuitNode{0}", *CircuitNodePath = "SkinTab/Circuit/CircuitNode{0}";

    static constexpr const char *AchievementKey = "AchievementItem{0}", *AchievementPath = "EventTab/Achievement/AchievementItem{0}";
    static constexpr const char *DailyTaskTabKey = "DailyTaskTab{0}", *DailyTaskEntryKey = "DailyTaskItem{0}",
                                *DailyTaskItemPath = "DailyTask/DailyTaskTab{0}/DailyTaskItem{1}";
    static constexpr const char *RookieTaskTabKey = "RookieTaskTab{0}", *RookieTaskEntryKey = "RookieTaskItem{0}",
                                *RookieTaskItemPath = "RookieTask/RookieTaskTab{0}/RookieTaskItem{1}";
    static constexpr const char *RookieTaskBox = "RookieTask/RookieTaskBox", *RookieTaskStageRewardKey = "RookieTaskStageReward",
                                *RookieTaskStageRewardPath = "RookieTask/RookieTaskStageReward";

    static constexpr const char *ChestAdKey = "ChestAd{0}", *ChestAdPath = "ShopTab/ChestAd{0}";
    static constexpr const char *ChestKey = "Chest{0}", *ChestPath = "ShopTab/Chests/Chest{0}";
    static constexpr const char* Chests = "Chests";  ///< shown if the player can open any chest without paying or watching an advert

    // Names of badges that never appear, because `RedDotManager` doesn't set them.
    static constexpr const char *AbilityKey = "Ability{0}", *AbilityPath = "Talent/Ability{0}";
    static constexpr const char *CharacterBuffKey = "CharacterBuff{0}", *CharacterBuffPath = "Talent/CharacterBuff{0}";
};

}  // namespace Vantorel
