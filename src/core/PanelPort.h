// The interface by which code below the screens opens panels and sends them requests.
//
// `ScenePanelPort` in src/ui/game implements it and installs itself. Without it, as in tests of the rules, no panel can be opened and
// requests are ignored, so a battle never waits for a panel that does not exist.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// The names of all panels.
struct PanelIds {
    /// Widgets of the battle's scene that can be addressed like panels: the pause menu, the bar of the level's progress, the remaining
    /// bricks.
    static constexpr const char *GAME_SETTLEMENT = "GameSettlement", *PROGRESS_SLIDER = "ProgressSlider", *REMAIN_GRID = "RemainGrid";
    static constexpr const char *ACCOUNT_PANEL = "AccountPanel", *CHOOSE_PANEL = "ChoosePanel", *GAME_TISHI_PANEL = "GameTishiPanel",
                                *MAIN_PANEL = "MainPanel", *GAME_PANEL = "GamePanel", *PAUSE_PANEL = "PausePanel", *SETUP_PANEL = "SetupPanel",
                                *CHOOSE_SKILL_PANEL = "ChooseSkillPanel", *COMBO_COMPONENT = "ComboComponent", *CHECK_BOX = "CheckBox",
                                *TAB_PANEL = "TabPanel", *SHOP_PANEL = "ShopPanel", *RANK_PANEL = "RankPanel", *TALENT_PANEL = "TalentPanel",
                                *SKIN_PANEL = "SkinPanel", *SIGNIN_PANEL = "SigninPanel", *FLY_HINT = "FlyHint", *PRIVACY_PANEL = "PrivacyPanel",
                                *REWARD_PANEL = "RewardPanel", *MASK_PANEL = "MaskPanel", *VITALITY_PANEL = "VitalityPanel", *GM_PANEL = "GmPanel",
                                *GIFT_PACK_PANEL = "GiftPackPanel", *ACTIVATED_ENTRY_PANEL = "ActivatedEntryPanel", *SKIN_TAB_PANEL = "SkinTabPanel",
                                *CHIP_PANEL = "ChipPanel", *CHIP_EQUIP_PANEL = "ChipEquipPanel", *PLAY_PANEL = "PlayPanel",
                                *FUBEN_PANEL = "FubenPanel", *OFFLINE_PANEL = "OfflinePanel", *OFFLINE_FAST_PANEL = "OfflineFastPanel",
                                *PRIVACY_SHOP_PANEL = "PrivacyShopPanel", *AGE_PANEL = "AgePanel", *ACHIEVEMENT_PANEL = "AchievementPanel",
                                *BUFF_PANEL = "BuffPanel", *ROOKIE_TASK_PANEL = "RookieTaskPanel", *CIRCUIT_PANEL = "CircuitPanel",
                                *CIRCUIT_POPOUT_PANEL = "CircuitPopout", *DAILY_TASK_PANEL = "DailyTaskPanel", *MAP_SELECT_PANEL = "MapSelectPanel",
                                *PURCHASE_TAN_KUANG = "PurchaseTanKuang", *CHIP_UNBOX_PANEL = "ChipUnboxPanel",
                                *SELECT_SKILL_PANEL = "SelectSkillPanel", *SKIP_GUIDE_PANEL = "SkipGuidePanel",
                                *CHOOSE_RECORD_PANEL = "ChooseRecordPanel";
};

/// Base of the data that panels are opened with. Each panel has its own type, see PanelInfos.h.
struct BaseInfo {
    virtual ~BaseInfo() = default;
};

/// Requests to an open panel, sent with `PanelPort::Tell`. Each panel only knows some of them and ignores the others.
enum class PanelRequest {
    Refresh,         ///< show the current state: buttons, energy, lists
    Idle,            ///< show what belongs between two turns of a battle
    Hide,            ///< close a panel that offers a choice, without an answer of the player
    HideAll,         ///< hide the whole battle display
    CloseAdButton,   ///< hide the button that offers an advert, after a battle
    GenerateLevels,  ///< rebuild the buttons of the levels on the map
    SwitchToHome,
    CheckBadges,
    PlayCoin,     ///< animate the number of coins
    ClearBuffs,   ///< empty the row that shows the player's buffs
    StartBattle,  ///< remove what is left of the last battle, because a new one begins
};

class PanelPort {
public:
    virtual ~PanelPort() = default;

    static PanelPort& Get();
    /// Sets the port that `Get` returns. Null restores the default port, which has no panels.
    static void Install(PanelPort* port);

    /// Opens a panel. Returns false if that is not possible: the caller must then go on without the panel's answer.
    [[nodiscard]] virtual bool OpenUI(std::string_view /*id*/, std::shared_ptr<BaseInfo> /*info*/ = nullptr) { return false; }
    /// Closes a panel. A no-op if it isn't open.
    virtual void CloseUI(std::string_view /*id*/) {}
    /// Closes everything that covers the battle's display, the pause menu included. For the start of a new battle.
    virtual void ClearBattleUI() {}
    /// Whether the game has a panel with this id, open or not.
    virtual bool HasPanel(std::string_view /*id*/) { return false; }
    /// Whether the panel is open.
    virtual bool HasUIIns(std::string_view /*id*/) { return false; }
    /// Whether the panel is open and visible.
    virtual bool IsActive(std::string_view /*id*/) { return false; }
    /// Whether `AccountPanel` is open and offers to revive.
    virtual bool HasReviveOffer() { return false; }
    /// Shows a short floating hint for `time` seconds. `translate`: the content is a text key.
    virtual void OpenFlyHint(std::string_view /*content*/, bool /*translate*/, float /*time*/) {}
    /// Shows a hint on the ground of the field. `key`: its entry in `GuideConfig`.
    virtual void AddBackgroundHint(std::string_view /*key*/) {}
    /// Opens the screen that a task leads to (`TaskEntry::Link`).
    virtual void GoToPanel(std::string_view /*link*/) {}
    /// Sends a request to a panel. A no-op if it isn't open.
    virtual void Tell(std::string_view /*id*/, PanelRequest /*request*/) {}
    /// Returns the position in the world where flying coins end. Without a display, that is the top left corner of the field.
    virtual engine::Vector3 CoinTarget() { return {-3.5f, 6.5f}; }
};

}  // namespace Vantorel
