// The interface by which the rules of the game, which don't know the panel classes, open panels and send them requests.
//
// `ScenePanelPort` in src/panels implements the interface and installs itself. Without an implementation, as in tests of the rules, no panel can be
// opened and requests are ignored. So a battle never waits for a panel that does not exist.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// The ids of all panels.
struct PanelIds {
    /// Ids of three widgets in the battle's scene that `PanelPort` treats like panels: the pause menu, the progress bar of the level, and the list of
    /// bricks that the player still has to destroy.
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

/// Base of the data that a panel gets when it is opened. Each panel that needs data has a type of its own, in PanelInfos.h or in the panel's header.
struct BaseInfo {
    virtual ~BaseInfo() = default;
};

/// Requests to an open panel, sent with `PanelPort::Tell`. Each panel handles only some of them and ignores the others.
enum class PanelRequest {
    Refresh,  ///< update the panel, because the data that it shows may have changed
    Idle,  ///< show the buttons that the player needs between two shots
    Hide,  ///< hide what the panel shows now. The choice of a buff skips this pick, and shows the next one if the player has more picks left
    HideAll,  ///< hide all buttons and displays of the battle screen, for example during an animation; `Idle` shows them again
    CloseAdButton,  ///< hide the button that offers an advert in the result panel of a battle
    GenerateLevels,  ///< create the level buttons of the map anew
    SwitchToHome,
    CheckBadges,
    PlayCoin,  ///< animate the displayed number of coins
    ClearBuffs,  ///< remove all buffs from the row that shows the player's buffs
    StartBattle,  ///< not used
};

class PanelPort {
public:
    virtual ~PanelPort() = default;

    static PanelPort& Get();
    /// Sets the port that `Get` returns, without taking ownership. Null restores the default port, which has no panels.
    static void Install(PanelPort* port);

    /// Opens a panel. Returns false if it can't open or has nothing to show. The caller must then go on without waiting for the panel.
    [[nodiscard]] virtual bool OpenUI(std::string_view /*id*/, std::shared_ptr<BaseInfo> /*info*/ = nullptr) { return false; }
    /// Closes a panel. A no-op if it isn't open.
    virtual void CloseUI(std::string_view /*id*/) {}
    /// Closes the pause menu and all panels above the battle's own panel. Called when a battle starts.
    virtual void ClearBattleUI() {}
    /// Whether the game has a panel with this id, open or not.
    virtual bool HasPanel(std::string_view /*id*/) { return false; }
    /// Whether the panel is open, even if it is hidden. For the pause menu and the other widgets in the battle's scene use `IsActive`, because
    /// they always count as open.
    virtual bool HasUIIns(std::string_view /*id*/) { return false; }
    /// Whether the panel is open and visible.
    virtual bool IsActive(std::string_view /*id*/) { return false; }
    /// Whether a panel is open that offers to revive the defeated character.
    virtual bool HasReviveOffer() { return false; }
    /// Shows a short text that floats over the screen for at least `time` seconds. If `translate` is true, `content` is the key of the text.
    virtual void OpenFlyHint(std::string_view /*content*/, bool /*translate*/, float /*time*/) {}
    /// Shows a hint on the field of the battle. `key`: the hint's key in `GuideConfig::bgHintSettings`. A no-op if there is no such key.
    virtual void AddBackgroundHint(std::string_view /*key*/) {}
    /// Leads the player to the panel with the id `link`: closes the panels that cover it, and opens those through which he would get there.
    virtual void GoToPanel(std::string_view /*link*/) {}
    /// Sends a request to a panel. A no-op if the panel isn't open. Exception: `PanelRequest::CheckBadges` always updates the shop's badges,
    /// whatever the id.
    virtual void Tell(std::string_view /*id*/, PanelRequest /*request*/) {}
    /// Returns the world position to which collected coins fly: the display of the player's coins or, without a UI, the top left corner of the field.
    virtual engine::Vector3 CoinTarget() { return {-3.5f, 6.5f}; }
};

}  // namespace Vantorel
