// The one way from the game's rules up to the screens.
//
// The panel manager installs itself here. Without it, opening gives nothing, no panel is open, and requests are ignored: the
// turn never waits for a screen that does not exist.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// Every panel by its name. The rules know no more of them.
struct PanelIds {
    /// Widgets of the battle's scene that answer as panels do: the pause menu, the bar of the level's progress, the toys that are left.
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

/// What a panel is opened with; each panel has a record of its own, see PanelInfos.h.
struct BaseInfo {
    virtual ~BaseInfo() = default;
};

/// What the rules ask of an open panel.
enum class PanelRequest {
    Refresh,        ///< read the state anew: buttons, energy, lists
    Idle,           ///< back to the idle look
    Hide,           ///< ends what it asks the player, without an answer
    HideAll,        ///< hide the whole battle display
    CloseAdButton,  ///< the settlement panel's advert button
    GenerateLevels, ///< rebuild the level buttons
    SwitchToHome,
    CheckBadges,
    PlayCoin,       ///< the purse bumps
    ClearBuffs,     ///< empties the row of the run's buffs
    StartBattle,    ///< a new battle: what belonged to the old one goes
};

class PanelPort {
public:
    virtual ~PanelPort() = default;

    static PanelPort& Get();
    /// Null: back to the port that answers none.
    static void Install(PanelPort* port);

    /// False when there is no such panel: whoever holds work for it takes that back.
    [[nodiscard]] virtual bool OpenUI(std::string_view /*id*/, std::shared_ptr<BaseInfo> /*info*/ = nullptr) { return false; }
    /// Passes by what is not open.
    virtual void CloseUI(std::string_view /*id*/) {}
    /// Closes all that lies over the battle's display, the pause menu included: a new battle begins.
    virtual void ClearBattleUI() {}
    /// The game has this panel: a feature opens only when its screen exists.
    virtual bool HasPanel(std::string_view /*id*/) { return false; }
    virtual bool HasUIIns(std::string_view /*id*/) { return false; }
    /// Open, and its root is visible.
    virtual bool IsActive(std::string_view /*id*/) { return false; }
    /// The settlement panel is open and offers to revive.
    virtual bool HasReviveOffer() { return false; }
    /// A short floating hint; with `translate` the content is a text key.
    virtual void OpenFlyHint(std::string_view /*content*/, bool /*translate*/, float /*time*/) {}
    /// A hint on the field's ground, by its key: until the player has done what it says.
    virtual void AddBackgroundHint(std::string_view /*key*/) {}
    /// Opens the screen that a task link names.
    virtual void GoToPanel(std::string_view /*link*/) {}
    virtual void Tell(std::string_view /*id*/, PanelRequest /*request*/) {}
    /// Where flying coins end, in the world. Without a display: the top left corner of the field.
    virtual engine::Vector3 CoinTarget() { return {-3.5f, 6.5f}; }
};

}  // namespace Vantorel
