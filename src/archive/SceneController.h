// Starts the game, knows the selected level, and changes scenes. It survives every change of scene, and also regenerates stamina and starts the
// uploads of the player record.
//
// It must be the first object of the intro scene: it loads the tables, which everything that reads the player record needs.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "archive/LevelCatalogue.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class SceneController : public PersistentSingleton<SceneController> {
public:
    // --- Levels of the current plan: the set of levels that this player plays, see LevelCatalogue.h ---
    /// Returns the folder of the player's level plan. The first call chooses the plan.
    static const std::string& LoadPath();
    static const std::vector<LevelNumber>& GetLevels(LevelType type);
    static LevelType CurrentLevelType();
    static int CurrentLevelIndex();
    /// Returns the selected level; an empty one, with an error in the log, if the index is out of range.
    static const LevelNumber& CurrentLevel();
    /// Returns the level that was selected before the last call of `NextLevel`.
    static const LevelNumber& LastLevel();
    static int LastLevelIndex();
    /// Selects the next level of the same type; after the last one, the first.
    static void NextLevel();
    static void SelectLevel(int index);
    static void SelectLevel(LevelType type, int index);
    /// Returns type and index of the level with this `LevelNumber::name`; nothing if the player's level plan has no such level.
    static std::optional<std::pair<LevelType, int>> FindLevel(std::string_view name);
    /// Reads the lists of levels again from the files of the player's level plan.
    static void ReloadLevels();
    /// Changes to the level plan in the folder `path`, for this start of the game and all later ones.
    static void SwitchPlan(const std::string& path);
    /// Changes to the level plan in the folder `path` until the game ends. The next start uses the player's own plan again.
    static void TryPlan(const std::string& path);
    /// Returns the list of all level plans.
    static const SubLevel::PlanSelectConfig& Plans();

    // --- Numbers on screens, see core/data/DisplayTexts.h ---
    /// Returns a number in its short form: "9999", "12.3K", "1.2M".
    static std::string FixNumberToInt(float number);
    /// Returns the number that screens show for hit points or damage, which is larger than the rules' own by a constant factor.
    static float FixedHpNum(float hitPoints);
    static std::string FixedHp(float hitPoints) { return FixNumberToInt(FixedHpNum(hitPoints)); }

    // --- Scenes ---
    /// Fades to white, loads the scene, and fades back. Ignored while an earlier call still fades out or loads.
    static void LoadSceneForName(std::string_view scene, float fadeSeconds);
    static bool IsChangingScene() { return Instance() && Instance()->isChangingScene_; }
    /// Callback that a battle sets. Called one frame after the battle's scene was loaded, while the screen is still white.
    inline static std::function<void()> onBattleScene;
    /// Loads a scene in the background. It appears when `ActivePreloadedScene` is called.
    void PreloadScene(std::string_view scene);
    void ActivePreloadedScene();

    // For developers.
    /// Makes the player record that of a new player, and resets the settings of this device.
    static void ResetSave();
    /// Unlocks everything in the player record, see `PlayerData::UnlockAll`.
    static void UnlockSave();

    bool agree = false;                       ///< whether the player agreed to the privacy terms before the login was complete
    TabType launchTab = TabType::Home;        ///< the tab that the home opens with
    SkinTabType skinTab = SkinTabType::Skin;  ///< the tab that the character's screen opens with
    bool revertVit = true;                    ///< whether stamina regenerates

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppPaused(bool isPaused) override;
    void OnAppQuits() override;

protected:
    void OnFirstAwake() override;

private:
    void InitSave();
    void RegenerateStamina();
    engine::Routine LoadScene(std::string scene, float fadeSeconds);
    engine::Routine OnlineTimer();

    bool isChangingScene_ = false;
    std::shared_ptr<engine::SceneLoad> preloaded_;
};

}  // namespace Vantorel
